#pragma once

#include "engine/base/Callback.h"

#include <memory>
#include <string>

namespace engine {

struct HttpResponse {
    bool succeeded = false; // the server has answered with a status from 200 to 299
    int status = 0; // the HTTP status; 0 if no whole answer has come
    std::string body;
    std::string error; // why no whole answer has come
    std::string requestBody;
};

// Sends HTTP requests in the background and calls back on the main thread. The object to call back is kept alive until
// then.
class HttpClient {
public:
    using Answer = Callback<const HttpResponse&>;
    static constexpr std::size_t longestAnswer = 16 << 20; // bytes; a request with a longer answer fails

    static HttpClient& instance();

    // Sets for all later requests how many seconds they wait for a connection, and then for the answer.
    void setTimeouts(int connect, int read);
    // Sends the body as a form. The caller has to encode it.
    void post(const std::string& url, const std::string& body, Answer answer);

private:
    HttpClient();
    ~HttpClient();
    struct Worker;
    std::unique_ptr<Worker> m_worker;
    int m_connectTimeout = 5;
    int m_readTimeout = 5;
};

} // namespace engine
