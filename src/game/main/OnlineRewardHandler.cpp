/*
 * Asks for the online reward and applies the answer: a message names the prize, the player gets
 * the time from the reply, and an event tells the outcome. Listeners hear eventRefused both when
 * no reply came and when the reply says no.
 */
#include "game/main/OnlineRewardHandler.h"

#include "client/ActionEvent.h"
#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/ServerPort.h"
#include "game/reward/RewardLook.h"
#include "sample/role/Player.h"
#include "scene/PromptDialogLayer.h"

using namespace engine;

void OnlineRewardHandler::collect()
{
    constexpr int command = 48;
    client::IoBuffer payload;
    payload.writeByte(command);
    payload.writeBoolean(false);
    order(ServerPort::player, payload, command);
}

void OnlineRewardHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply) {
        PromptDialogLayer::tell(Global::translate(event.errorMessage()));
        return Global::globalListenerList->change(this, eventRefused);
    }
    bool isGranted = reply->readBoolean();
    if (isGranted) {
        // The sid is read in its own statement, ahead of the count, since C++ leaves the order of
        // a call's arguments open.
        std::string name = RewardLook::ofSid(reply->readUnsignedShort()).name;
        PromptManager::instance()->addMsgInstance(Global::translate("onlineRewards_3", name, reply->readUnsignedByte()));
    }
    // Set before the notice and the event, so that listeners find the new time.
    Global::player->setPlayerGetRewardsTime(client::timeIn(reply->readInt()));
    Global::onlineRewardsNotice(Global::player.get());
    Global::globalListenerList->change(nullptr, isGranted ? eventTaken : eventRefused);
}
