/*
 * Checks the player's gems without spending them; exactly the price is enough, so 100 pays 100.
 */
#include "game/lottery/DrawPrice.h"

#include "game/core/Global.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"

bool canPayForDraw(int gems)
{
    if (Global::player->getGemNum() >= gems)
        return true;
    Cashier::instance()->popDialog(gems);
    return false;
}
