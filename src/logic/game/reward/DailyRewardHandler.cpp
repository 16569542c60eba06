/*
 * Orders daily rewards and lottery draws from the server and, when the answers come, updates the
 * player's data and shows the prizes. The number of a command comes back in action as the event's
 * id, and action passes the reply to the function that knows that command's layout. These
 * functions read the buffer front to back, so their reads must keep the order in which the server
 * wrote the values. Player data changes before the event fires, because screens that hear it look
 * at the data again. renewTasks stands apart: its answer isn't read here.
 */
#include "game/reward/DailyRewardHandler.h"

#include "client/ClientHelpers.h"
#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/main/PlayerPushes.h"
#include "game/reward/DailyRewards.h"
#include "sample/role/LimitAward.h"
#include "sample/role/Player.h"

using namespace engine;

void DailyRewardHandler::getLoginAward(int day) { order(ServerPort::player, command(PlayerRequest::ClaimLoginAward).number16(day)); }

void DailyRewardHandler::openBox(int box) { order(ServerPort::player, command(PlayerRequest::OpenDayBox).byte(box)); }

void DailyRewardHandler::getLimitAward(int index)
{
    // limitedAwardTaken reads no index from the reply, so the claimed one is kept here until the
    // answer comes.
    m_limitedAward = index;
    order(ServerPort::activity, command(ActivityRequest::ClaimLimitedAward).number(index));
}

void DailyRewardHandler::getFreeLotto() { order(ServerPort::player, command(PlayerRequest::DrawFree)); }
void DailyRewardHandler::sureGetLowLotto()
{
    // The byte is 1 with at least one bronze ticket in hand and 0 with none, so three tickets
    // still send 1.
    order(ServerPort::player, command(PlayerRequest::DrawLow).byte(Global::player->getPropNum(ItemSid::bronzeTicket) > 0));
}
void DailyRewardHandler::sureGetHighLotto()
{
    order(ServerPort::player, command(PlayerRequest::DrawHigh).byte(Global::player->getPropNum(ItemSid::goldenTicket) > 0));
}
void DailyRewardHandler::charge() { order(ServerPort::player, command(PlayerRequest::ClaimMeal)); }

void DailyRewardHandler::renewTasks(bool isLookedAt)
{
    constexpr int asked = 0;
    Player& player = *Global::player;
    const int end = player.getPlayerActivationTime();
    // With a day that ends at second 500, a call at 499 returns and a call at 500 asks. The
    // connection has to be checked before the time is cleared: a call made offline would otherwise
    // leave 0 behind, and later calls would hold back until the player looks at the tasks.
    if (end > client::currentTimeSeconds() || (end == asked && !isLookedAt) || !Global::isConnected())
        return;
    player.setPlayerActivationTime(asked); // stays 0 until the server sends when the new day ends
    auto handler = make<DailyRewardHandler>();
    handler->askQuietly(ServerPort::player, command(PlayerRequest::BeginDay));
}

void DailyRewardHandler::action(client::ActionEvent& event)
{
    const int command = event.actionId();
    // Stands before the check for a missing reply, so that a failed renewTasks shows no message to
    // a player who asked for nothing.
    if (command == PlayerRequest::BeginDay)
        return;
    if (!event.reply())
        return tellFailure(event);
    switch (command) {
    case PlayerRequest::ClaimLoginAward:
        return loginAwardTaken(*event.reply());
    case PlayerRequest::OpenDayBox:
        return boxOpened(*event.reply());
    case ActivityRequest::ClaimLimitedAward:
        return limitedAwardTaken(*event.reply());
    case PlayerRequest::ClaimMeal:
        return energyTaken();
    case PlayerRequest::DrawFree:
        // The reply to a free draw has the count and the waiting time ahead of the prizes. Both
        // must be read before control falls through to drawn, which expects the buffer to stand at
        // the first prize.
        Global::player->setFreeLottoCount(event.reply()->readUnsignedByte());
        Global::player->setFreeLottoTime(client::timeIn(event.reply()->readInt()));
        [[fallthrough]];
    default:
        return drawn(*event.reply());
    }
}

// The reply tells how much reputation the player has got.
void DailyRewardHandler::loginAwardTaken(client::IoBuffer& reply)
{
    // ofLogin fills in reputation from what the player's data says now; the loop below replaces it
    // with the amount that the server reports.
    std::vector<AwardObj> awards = DailyRewards::ofLogin(reply.readUnsignedShort());
    int reputation = reply.readUnsignedShort();
    for (AwardObj& award : awards)
        if (award.getType() == AwardObj::Honour)
            award.setNum(reputation);
    // A count that goes from 0 to 1 makes DailyRewards::hasLoginAward false.
    Global::player->setDailyReawrdCount(Global::player->getDailyReawrdCount() + 1);
    AwardPane::showPictures(awards);
    fire(PlayerPushes::eventLimitedAwards);
}

void DailyRewardHandler::boxOpened(client::IoBuffer& reply)
{
    // Bytes of one entry: 1 for the type, 8 for the amount and 2 for the sid, 11 in all. The sum
    // must change together with the reads in the loop.
    constexpr int record = 1 + 8 + 2;
    std::vector<AwardObj> awards;
    for (int i = reply.limitCount(reply.readUnsignedByte(), record); i > 0; --i) {
        reply.readByte(); // the type, which the sid tells as well
        std::int64_t amount = reply.readLongLong();
        awards.emplace_back(AwardObj::Item, amount, reply.readUnsignedShort());
    }
    // Without prizes only the dialog appears: the count behind the entries stays unread, the
    // player's data stays as it was and no event fires.
    if (awards.empty())
        return showDialog("daily_reward_recevie");
    Global::player->setPlayerActivationCount(reply.readByte());
    AwardPane::showPictures(awards);
    fire(PlayerPushes::eventLimitedAwards);
}

void DailyRewardHandler::limitedAwardTaken(client::IoBuffer& reply)
{
    std::erase_if(Global::player->getLimitAward(), [this](const Ref<LimitAward>& award) { return award->getIndex() == m_limitedAward; });
    AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
    fire(PlayerPushes::eventLimitedAwards);
}

void DailyRewardHandler::drawn(client::IoBuffer& reply)
{
    AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
    fire(eventDrawn);
}

void DailyRewardHandler::energyTaken()
{
    toast("support_center_charge_success", Global::player->getEnergyValue());
    // Cleared before the event, so that a screen that asks DailyRewards::hasEnergy in response
    // gets false.
    Global::player->setIsCanGetEnergy(false);
    fire(PlayerPushes::eventEnergyGift);
}
