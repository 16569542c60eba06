#pragma once

#include "engine/base/Callback.h"

#include <memory>
#include <string>

namespace engine {

struct HttpResponse {
    bool succeeded = false; // answered, with a status in the two hundreds
    int status = 0; // 0: no answer
    std::string body;
    std::string error; // why there is none
    std::string requestBody;
};

// Asks HTTP servers in the background and answers on the main thread. Who waits for an answer is held until
// it has come.
class HttpClient {
public:
    using Answer = Callback<const HttpResponse&>;
    static constexpr std::size_t longestAnswer = 16 << 20; // a longer one counts as none

    static HttpClient& instance();

    // In seconds, for the requests that follow: to connect, and then to answer.
    void setTimeouts(int connect, int read);
    // The body is a form, encoded by the caller.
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
