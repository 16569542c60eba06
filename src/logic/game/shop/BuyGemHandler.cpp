/*
 * Orders gems from the server and, once a reply comes, adds the same amount to the player on the
 * device; a failed order adds nothing.
 */
#include "game/shop/BuyGemHandler.h"

#include "common/ServerPort.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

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
        return tellFailure(event);
    Global::player->addGem(m_amount);
}
