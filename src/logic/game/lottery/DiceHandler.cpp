/*
 * Orders one throw or ten on the dice board and reads the answer. The board's activity gets its
 * new square and count first; then the result goes to the callback, or its awards are shown as
 * pictures if there is none.
 */
#include "game/lottery/DiceHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/DiceActivity.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

bool DiceHandler::sendDiceActivitySingleDiceData() { return send(RaceRequest::ThrowOnce); }
bool DiceHandler::sendDiceActivityTenDiceData() { return send(RaceRequest::ThrowTen); }

bool DiceHandler::send(int number) { return order(ServerPort::race, command(number)); }

void DiceHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        tellFailure(event);
        return m_answer({});
    }
    client::IoBuffer& reply = *event.reply();
    Result result;
    result.awards = AwardObj::bytesReadAwards(&reply);
    if (event.actionId() == RaceRequest::ThrowOnce)
        result.steps = { reply.readByte() };
    // Both replies contain the square, but the step of a single throw stands before it and those
    // of ten throws after it, so these reads can't change places.
    const int square = reply.readUnsignedByte();
    if (event.actionId() == RaceRequest::ThrowTen)
        for (int i = reply.limitCount(reply.readUnsignedByte(), 1); i > 0; --i)
            result.steps.push_back(reply.readUnsignedByte());
    if (auto* board = ActivityManager::find<DiceActivity>()) {
        board->setCurrentIndex(square);
        board->setCurrentCnt(reply.readShort());
    }
    if (!m_answer)
        return AwardPane::showPictures(result.awards); // the board's screen is closed
    m_answer(result);
}
