/*
 * Sends real requests through HttpClient to a small server in the same process and checks what the
 * callers get. Echo runs that server on a thread of its own, while the test's thread pumps the
 * calls that the client hands over. An Asker notes its answer in an Outcome and, when deleted, its
 * end and whether that came on the thread that made it. The Outcome must therefore outlive its
 * Askers, and its counters are atomic because a deletion could come from another thread.
 */
#include "engine/net/HttpClient.h"
#include "server/World.h"
#include "server/net/HttpService.h"
#include "stage/Pump.h"

#include <boost/asio/io_context.hpp>
#include <gtest/gtest.h>

#include <atomic>
#include <optional>
#include <thread>

using namespace engine;

namespace {

using boost::asio::ip::tcp;

// A server that answers each request with its path, a zero byte and its form.
class Echo {
public:
    // The thread is declared last, so the service is already waiting for connections when run()
    // begins; without any work run() would return at once.
    Echo()
        : m_thread([this] { m_context.run(); })
    {
    }
    // The thread uses the other members, so it has to be over before they go: stop() makes run()
    // return, and join() waits for that.
    ~Echo()
    {
        m_context.stop();
        m_thread.join();
    }
    void cutNextReply()
    {
        // The service works with the same world on its own thread, hence the lock.
        std::lock_guard lock(m_world.mutex);
        m_world.httpFaults = { practice::Fault::CutReply };
    }
    std::string address() const { return "http://127.0.0.1:" + std::to_string(m_service.port()); }

private:
    boost::asio::io_context m_context;
    practice::World m_world;
    // Port 0 lets the system choose a free one, which address() then asks for. An empty optional
    // becomes a 404, and "/endless" gets one byte more than the client accepts.
    practice::HttpService m_service { m_context, 0, m_world,
        [](const std::string& path, const std::string& form) -> std::optional<std::string> {
            if (path == "/missing")
                return {};
            if (path == "/endless")
                return std::string(HttpClient::longestAnswer + 1, 'x');
            return path + '\0' + form;
        } };
    std::thread m_thread;
};

struct Outcome {
    std::optional<HttpResponse> response;
    std::atomic<int> ended { 0 };
    std::atomic<int> endedElsewhere { 0 }; // how many Askers were deleted on another thread than the main one
};

class Asker : public Object {
public:
    explicit Asker(Outcome& outcome)
        : m_outcome(outcome)
    {
    }
    ~Asker() override
    {
        ++m_outcome.ended;
        m_outcome.endedElsewhere += std::this_thread::get_id() != m_home;
    }
    void answered(const HttpResponse& response) { m_outcome.response = response; }

private:
    Outcome& m_outcome;
    std::thread::id m_home = std::this_thread::get_id();
};

} // namespace

TEST(HttpClient, BringsBytesAsTheyAreToWhoeverWaits)
{
    Echo echo;
    Outcome outcome;
    setenv("http_proxy", "http://127.0.0.1:1", 1); // which servers on this device are asked without
    {
        // After this block only the client's handler keeps the Asker alive, so ended is still 0
        // then and becomes 1 once the client lets go.
        auto asker = make<Asker>(outcome);
        HttpClient::instance().post(echo.address() + "/centre", "port=2&type=4", { asker.get(), &Asker::answered });
    }
    EXPECT_EQ(outcome.ended, 0);
    ASSERT_TRUE(pumpUntil([&] { return outcome.ended == 1; }));
    unsetenv("http_proxy");
    ASSERT_TRUE(outcome.response);
    EXPECT_TRUE(outcome.response->succeeded);
    // A plain literal would end at the zero byte, so the length is given: 7 for the path, 1 for
    // the zero and 13 for the form.
    EXPECT_EQ(outcome.response->body, std::string("/centre\0port=2&type=4", 21));
    EXPECT_EQ(outcome.response->requestBody, "port=2&type=4");
}

TEST(HttpClient, LetsGoOfItsCallersOnTheMainThread)
{
    constexpr int requests = 300;
    Echo echo;
    Outcome outcome;
    // Each handler holds the sole reference to its Asker, so the place where the client destroys
    // the handler is the place where the Asker ends.
    for (int i = 0; i < requests; ++i)
        HttpClient::instance().post(
            echo.address(), "", [asker = make<Asker>(outcome)](const HttpResponse& response) { asker->answered(response); });
    // The loop doesn't pause, so that it often takes calls in the same moment in which the worker hands them over.
    while (outcome.ended < requests)
        runHandedOverCalls();
    EXPECT_EQ(outcome.endedElsewhere, 0);
}

TEST(HttpClient, TellsWhyThereIsNoAnswer)
{
    Echo echo;
    boost::asio::io_context context;
    // Listens but never accepts. The system still completes the connection, so nothing but the
    // timeout ends this request.
    tcp::acceptor silent(context, { boost::asio::ip::address_v4::loopback(), 0 });
    std::string silentAddress = "http://127.0.0.1:" + std::to_string(silent.local_endpoint().port());
    const std::string cutAddress = echo.address() + "/cut";
    struct {
        std::string url;
        int status;
    } const cases[] { { cutAddress, 0 }, { echo.address() + "/missing", 404 }, { echo.address() + "/endless", 0 },
        { "http://127.0.0.1:1/", 0 }, { silentAddress, 0 }, { "file:///etc/passwd", 0 }, { "", 0 } };
    for (const auto& request : cases) {
        SCOPED_TRACE(request.url);
        const int seconds = request.status == 0 ? 1 : 30; // if an answer has to come, a busy machine gets more time
        HttpClient::instance().setTimeouts(seconds, seconds);
        // The fault hits whichever reply is next, so it is set right before the request it is
        // meant for.
        if (request.url == cutAddress)
            echo.cutNextReply();
        Outcome outcome;
        auto asker = make<Asker>(outcome);
        HttpClient::instance().post(request.url, "", { asker.get(), &Asker::answered });
        ASSERT_TRUE(pumpUntil([&] { return outcome.response.has_value(); }));
        EXPECT_FALSE(outcome.response->succeeded);
        EXPECT_EQ(outcome.response->status, request.status);
        // A 404 is an answer, with a status and no error text; status 0 means that none could be
        // used and comes with a reason.
        EXPECT_EQ(outcome.response->error.empty(), request.status != 0);
    }
    // The client is shared, so the timeout of one second mustn't stay for other tests.
    HttpClient::instance().setTimeouts(5, 5);
}
