/*
 * Orders reputation of the chosen kind and books it once the server replies. The day's count for
 * the task is then set one above the player's mark, and the listeners are told before the toast
 * shows the gain. A failed order changes nothing here.
 */
#include "game/main/ReputationHandler.h"

#include "client/ActionEvent.h"
#include "common/Prices.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "common/TaskSid.h"
#include "engine/base/Log.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

#include <iterator>

namespace {

constexpr int actionClaim = 1000;

} // namespace

void ReputationHandler::sendReputation()
{
    engine::logInfo("sendReputation=%d", m_kind);
    order(ServerPort::task, command(TaskRequest::ClaimReputation).number16(TaskSid::reputation).byte(m_kind), actionClaim);
}

void ReputationHandler::recharge() { openScreen("RechargeBorder"); }

void ReputationHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // Kind 0 and kinds beyond the table both use entry 0, which keeps the index in range.
    const bool isForGems = m_kind > 0 && m_kind < static_cast<int>(std::size(Prices::fame));
    Global::player->setDayTaskCount(TaskSid::reputation, Global::player->getCombTaskMark(TaskSid::reputation) + 1);
    fire(Player::eventScores, this);
    toast("reputation_prompt_success", Prices::fame[isForGems ? m_kind : 0].reputation);
}
