/*
 * Sends one order for the reinforcements and reads the answer into the player; success and refusal
 * both end with eventAnswered.
 */
#include "game/main/ReinforcementsHandler.h"

#include "client/ActionEvent.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "sample/role/Player.h"
#include "scene/PromptDialogLayer.h"

using namespace engine;

void ReinforcementsHandler::getReward()
{
    client::IoBuffer payload;
    payload.writeByte(56);
    order(1010, payload, eventAnswered);
}

void ReinforcementsHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        PromptDialogLayer::tell(Global::translate(event.errorMessage()));
        // A refusal fires the same event as a success, so whoever waits for the answer hears of
        // both.
        return Global::globalListenerList->change(this, eventAnswered);
    }
    Player& player = *Global::player;
    player.readReinforcements(event.reply());
    Global::pushReinforcements(&player);
    // Judged by what the answer has just written into the player, so the reading must come first.
    if (!player.getIsReinforcements())
        Global::globalListenerList->change(this, eventNoMore);
    PromptManager::instance()->addMsgInstance(Global::translate("success_to_receive"));
    Global::globalListenerList->change(this, eventAnswered);
}
