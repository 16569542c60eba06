/*
 * Hands each pushed message to the function that a feature's table holds for its type byte. That
 * byte is consumed here, so the function starts reading at the message's own content. A type that
 * no table knows is ignored.
 */
#include "game/core/ForePort.h"

#include "client/IoBuffer.h"
#include "game/alliance/AlliancePushes.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/boss/GreatChannelManager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/chat/HornData.h"
#include "game/core/Global.h"
#include "game/main/PlayerPushes.h"
#include "game/port/IslandPushes.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "game/shop/QuartermasterSystem.h"
#include "game/social/FriendPushes.h"
#include "game/social/TittleSystemManager.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

// Searched in this order: if two tables held the same type, only the earlier one's function would
// run.
const ForePort::Pushes* const features[] = { &playerPushes, &islandPushes, &alliancePushes, &friendPushes, &giftPackPushes,
    &quartermasterPushes, &personalBossPushes, &hornPushes, &titlePushes, &newAllianceWarPushes, &allianceWarPushes, &greatChannelPushes };

} // namespace

void ForePort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    // This reference keeps the player alive even if the called function changes Global::player.
    Ref<Player> player = Global::player;
    if (!player)
        return;
    int type = buffer.readUnsignedByte();
    for (const Pushes* pushes : features)
        if (auto found = pushes->find(type); found != pushes->end())
            return found->second(*player, buffer);
}
