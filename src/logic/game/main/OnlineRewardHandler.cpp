/*
 * Claims the online reward, shows what was granted, and stores the reward time from the reply,
 * even if the claim was refused.
 */
#include "game/main/OnlineRewardHandler.h"

#include "client/ActionEvent.h"
#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/reward/RewardLook.h"
#include "sample/role/Player.h"

using namespace engine;

void OnlineRewardHandler::collect() { order(ServerPort::player, command(PlayerRequest::ClaimOnlineReward).byte(false)); }

void OnlineRewardHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply) {
        tellFailure(event);
        return fire(eventRefused, this);
    }
    bool isGranted = reply->readBoolean();
    if (isGranted) {
        // The name is looked up before the toast call, because the sid comes before the amount in
        // the reply and C++ doesn't fix the order in which arguments are evaluated.
        std::string name = RewardLook::ofSid(reply->readUnsignedShort()).name;
        toast("onlineRewards_3", reply->readUnsignedByte(), name);
    }
    Global::player->setPlayerGetRewardsTime(client::timeIn(reply->readInt()));
    Global::onlineRewardsNotice(Global::player.get());
    fire(isGranted ? eventTaken : eventRefused);
}
