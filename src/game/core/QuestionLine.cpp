#include "game/core/QuestionLine.h"

#include "client/ClientHelpers.h"
#include "client/DataAccessHandler.h"
#include "client/TcpConnectProducer.h"
#include "client/Timer.h"
#include "game/core/Global.h"
#include "game/core/OrdersUnderWay.h"

#include <algorithm>

namespace {
constexpr int watchTimer = 1;
constexpr int watchInterval = 2500;
constexpr int patience = 4000; // with a line that gives no sign of life
} // namespace

QuestionLine& QuestionLine::instance()
{
    static auto* line = new QuestionLine; // lives as long as the process
    return *line;
}

void QuestionLine::dropOld()
{
    const std::int64_t now = client::elapsedMillis();
    std::erase_if(m_questions, [now](const Question& one) { return now - one.askedAt >= client::DataAccessHandler::replyTimeout; });
}

void QuestionLine::send(client::IoBuffer& request)
{
    dropOld();
    m_questions.push_back({ request, client::elapsedMillis() });
    Global::connect->send(request);
    if (!std::exchange(m_isWatching, true))
        client::getTimer()->add({ this, watchTimer, nullptr, watchInterval, client::TimerEvent::endless, watchInterval, false });
}

void QuestionLine::askAgain()
{
    dropOld();
    for (Question& question : std::exchange(m_questions, {}))
        Global::connect->send(question.request);
}

// An order may still be answered late, and nobody may repeat it: while one is under way, the line is left alone.
void QuestionLine::onTimer(client::TimerEvent& event)
{
    dropOld();
    if (m_questions.empty() || !Global::connect) {
        m_isWatching = false;
        return event.setCount(0);
    }
    auto unheard = std::ranges::find_if(m_questions, [](const Question& one) { return !Global::connect->hasHeardSince(one.askedAt); });
    if (unheard == m_questions.end())
        return;
    if (!std::exchange(unheard->hasPinged, true))
        Global::connect->ping();
    else if (client::elapsedMillis() - unheard->askedAt >= patience && ordersUnderWay().empty())
        Global::connect->retry();
}
