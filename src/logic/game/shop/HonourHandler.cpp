#include "game/shop/HonourHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

void HonourHandler::exchangeGem(int coins) { order(ServerPort::player, command(PlayerRequest::ExchangeCoins).number(coins)); }

// Only tells the player that it worked: the new amounts of gems and coins come by push.
void HonourHandler::action(client::ActionEvent& event)
{
    if (event.reply())
        toast("exchange_success_tip");
    else
        tellFailure(event);
}
