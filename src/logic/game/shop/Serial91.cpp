#include "game/shop/Serial91.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/net/HttpClient.h"

using namespace engine;

void Serial91::getSerialNum(Callback<int> done, Callback<> failed)
{
    m_done = std::move(done);
    m_failed = std::move(failed);
    m_waiting.emplace();
    // The function holds this Serial91 until the answer comes, since nobody else does.
    client::http::NBPost(
        url, "port=2&type=10", [self = Ref<Serial91>(this)](const HttpResponse& response) { self->httpRequestCompleted(response); });
}

void Serial91::httpRequestCompleted(const HttpResponse& response)
{
    m_waiting.reset();
    client::IoBuffer answer(response.body);
    int serial = answer.readInt();
    // A whole page is no answer of the game centre, but for instance a hotel's login page. Each purchase would get the same number
    // from it, and the server would deliver only the first.
    constexpr std::size_t shortestPage = 64;
    if (!response.succeeded || answer.hasFailed() || response.body.size() >= shortestPage)
        return m_failed();
    m_done(serial);
}
