/*
 * Orders gems and adds them to the player when the server replies.
 */
#include "game/shop/BuyGemHandler.h"

#include "game/core/Global.h"
#include "game/core/ServerPort.h"
#include "sample/role/Player.h"
#include "scene/PromptDialogLayer.h"

void BuyGemHandler::buyGem()
{
    constexpr int actionBuy = 1000;
    client::IoBuffer payload;
    payload.writeShort(m_amount);
    order(ServerPort::payment, payload, actionBuy);
}

void BuyGemHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    // The amount is the order's own and isn't read from the reply, so m_amount must stay unchanged
    // until then.
    Global::player->addGem(m_amount);
}
