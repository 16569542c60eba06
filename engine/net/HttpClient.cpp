/*
 * Runs HTTP posts on one background thread with curl's multi interface. post packs everything a
 * request needs into a Request and queues it under a mutex; the worker's loop takes it over,
 * starts it, lets curl move the data and finishes it when curl reports the end. From then on the
 * Request belongs to a closure that calls back on the main thread. Only the queue, the stop flag
 * and curl's wakeup are used across threads while the loop runs.
 */
#include "engine/net/HttpClient.h"

#include "engine/base/MainThread.h"

#include <curl/curl.h>

#include <atomic>
#include <list>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

namespace {

struct Request {
    std::string url;
    std::string body;
    int connectTimeout = 0;
    int readTimeout = 0;
    HttpClient::Answer answer;
    Ref<Object> owner; // keeps the object to call back alive

    CURL* handle = nullptr;
    HttpResponse response;
    char error[CURL_ERROR_SIZE] = "";
};

// Returning fewer bytes than were offered makes curl fail with CURLE_WRITE_ERROR, which finish
// reports as a too long answer.
std::size_t receive(char* bytes, std::size_t size, std::size_t count, void* request)
{
    std::string& body = static_cast<Request*>(request)->response.body;
    if (body.size() + size * count > HttpClient::longestAnswer)
        return 0; // tells curl to end the request
    body.append(bytes, size * count);
    return size * count;
}

} // namespace

// The thread that runs all requests at the same time.
struct HttpClient::Worker {
    Worker()
        : handles(curl_multi_init())
        , thread([this] { run(); })
    {
    }
    ~Worker()
    {
        // The flag is set before the wakeup, so the loop sees it at once instead of after its
        // wait. The thread has to end before the handles it uses are cleaned up.
        stopping = true;
        curl_multi_wakeup(handles);
        thread.join();
        curl_multi_cleanup(handles);
    }

    void add(std::unique_ptr<Request> request)
    {
        {
            std::lock_guard lock(mutex);
            waiting.push_back(std::move(request));
        }
        curl_multi_wakeup(handles);
    }

    void run();
    void start(std::unique_ptr<Request> request);
    void finish(CURL* handle, CURLcode result);

    CURLM* handles;
    std::mutex mutex;
    std::vector<std::unique_ptr<Request>> waiting;
    std::list<std::unique_ptr<Request>> running; // only the worker's own thread uses this list
    std::atomic<bool> stopping { false };
    // Declared last, so that the members above are ready when the thread starts to use them.
    std::thread thread;
};

void HttpClient::Worker::start(std::unique_ptr<Request> request)
{
    CURL* handle = request->handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_URL, request->url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    if (request->url.starts_with("http://127.")) // a proxy that the environment names can't reach servers on this device
        curl_easy_setopt(handle, CURLOPT_PROXY, "");
    // Keeps curl from using signals for its timeouts, which doesn't work well with several
    // threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L); // when the program ends, it doesn't wait for a slow name server
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, static_cast<long>(request->connectTimeout));
    // This limit covers the whole request, including the connection: with 5 and 5 seconds, one
    // that connects after 1 second has 9 left.
    curl_easy_setopt(handle, CURLOPT_TIMEOUT, static_cast<long>(request->connectTimeout + request->readTimeout));
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, request->error);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, request.get());
    // The size is given so that curl doesn't look for a terminating zero. curl doesn't copy the
    // body, so the Request must stay at its address; moving the unique_ptr into the list doesn't
    // change that.
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, static_cast<long>(request->body.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request->body.data());
    curl_multi_add_handle(handles, handle);
    running.push_back(std::move(request));
}

void HttpClient::Worker::finish(CURL* handle, CURLcode result)
{
    auto found = std::find_if(running.begin(), running.end(), [handle](const auto& request) { return request->handle == handle; });
    // Shared ownership lets the closure below be copied, which a unique_ptr in it would prevent.
    std::shared_ptr<Request> request = std::move(*found);
    running.erase(found);
    long status = 0;
    // The status has to be read before the cleanup frees the handle.
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    curl_multi_remove_handle(handles, handle);
    curl_easy_cleanup(handle);

    HttpResponse& response = request->response;
    // A request that breaks off after a 200 still gets status 0, though its body may hold the part
    // that came.
    response.status = result == CURLE_OK ? static_cast<int>(status) : 0;
    response.succeeded = response.status >= 200 && response.status < 300;
    response.requestBody = request->body;
    if (result == CURLE_WRITE_ERROR)
        response.error = "the answer is too long";
    else if (result != CURLE_OK)
        response.error = *request->error ? request->error : curl_easy_strerror(result);
    // The request is moved, not copied, so that the objects to call back can only be deleted on the main thread.
    runOnMainThread([request = std::move(request)] { request->answer(request->response); });
}

void HttpClient::Worker::run()
{
    while (!stopping) {
        std::vector<std::unique_ptr<Request>> fresh;
        {
            std::lock_guard lock(mutex);
            // The lock covers only the swap, so post never waits while requests are being started.
            fresh.swap(waiting);
        }
        for (auto& request : fresh)
            start(std::move(request));
        int active = 0;
        curl_multi_perform(handles, &active);
        int left = 0;
        while (CURLMsg* message = curl_multi_info_read(handles, &left))
            if (message->msg == CURLMSG_DONE)
                finish(message->easy_handle, message->data.result);
        // Sleeps until a socket is ready, a curl timeout is due, a wakeup comes or a second has
        // passed. A wakeup sent before this call still ends it at once, so a request queued in the
        // meantime isn't delayed.
        curl_multi_poll(handles, nullptr, 0, 1000, nullptr);
    }
    // Requests still running at the end are dropped without a call back. Their handles have to
    // leave the multi handle before it is cleaned up.
    for (const auto& request : running) {
        curl_multi_remove_handle(handles, request->handle);
        curl_easy_cleanup(request->handle);
    }
}

HttpClient& HttpClient::instance()
{
    static HttpClient client;
    return client;
}

HttpClient::HttpClient()
{
    // Has to come before the worker, which makes curl handles and starts a thread.
    curl_global_init(CURL_GLOBAL_DEFAULT);
    m_worker = std::make_unique<Worker>();
}

// Defined here because the unique_ptr needs the complete Worker to delete it.
HttpClient::~HttpClient() = default;

void HttpClient::setTimeouts(int connect, int read)
{
    // post copies these values into each request, so requests already queued keep theirs and the
    // worker needs no lock for them.
    m_connectTimeout = connect;
    m_readTimeout = read;
}

void HttpClient::post(const std::string& url, const std::string& body, Answer answer)
{
    // Taken before the answer is moved into the request.
    Ref<Object> owner(answer.target());
    m_worker->add(std::make_unique<Request>(Request { url, body, m_connectTimeout, m_readTimeout, std::move(answer), owner }));
}

} // namespace engine
