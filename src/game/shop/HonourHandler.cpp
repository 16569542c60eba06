/*
 * Orders the exchange of coins and tells the player how it went.
 */
#include "game/shop/HonourHandler.h"

#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/ServerPort.h"
#include "scene/PromptDialogLayer.h"

void HonourHandler::exchangeGem(int coins)
{
    constexpr int exchange = 90;
    client::IoBuffer payload;
    // The number goes out twice: as the payload's first byte and as the action id.
    payload.writeByte(exchange);
    payload.writeInt(coins);
    order(ServerPort::player, payload, exchange);
}

// The new amounts come by push.
void HonourHandler::action(client::ActionEvent& event)
{
    // That there is a reply means success; its content isn't read.
    if (event.reply())
        PromptManager::instance()->addMsgInstance(Global::translate("exchange_success_tip"));
    else
        PromptDialogLayer::tell(Global::translate(event.errorMessage()));
}
