/*
 * Looks a part up in the parts of the logged-in player, or gives null without one.
 */
#include "sample/role/PlayerPart.h"

#include "game/core/Global.h"
#include "sample/role/Player.h"

PlayerPart* PlayerPart::find(std::type_index kind, engine::Ref<PlayerPart> (*create)())
{
    return Global::player ? &Global::player->getParts().get(kind, create) : nullptr;
}
