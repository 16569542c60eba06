/*
 * Hands each push from the game server to the feature that listed its type. The features' tables
 * are joined into one map at the first push and stay unchanged afterwards. transmit() then reads
 * the type byte, looks it up and calls the function with the player and the rest of the buffer.
 */
#include "game/core/ForePort.h"

#include "client/IoBuffer.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/alliance/AlliancePushes.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/channel/GreatChannelManager.h"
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

// Holds addresses only, since the tables, which live in other files, may not be initialised yet
// when this array is. A new feature's table must be added here to be heard.
const ForePort::Pushes* const features[] = { &playerPushes, &islandPushes, &alliancePushes, &friendPushes, &giftPackPushes,
    &quartermasterPushes, &personalBossPushes, &hornPushes, &titlePushes, &newAllianceWarPushes, &allianceWarPushes, &greatChannelPushes };

// Called at the first push, when the tables of all files have been initialised.
ForePort::Pushes joined()
{
    ForePort::Pushes all;
    for (const ForePort::Pushes* pushes : features)
        for (const auto& [type, push] : *pushes)
            check(all.emplace(type, push).second, formatText("two features hear push %d", type).c_str());
    return all;
}

} // namespace

void ForePort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    // The local reference keeps the player alive even if the push function changes Global::player.
    Ref<Player> player = Global::player;
    if (!player)
        return;
    int type = buffer.readUnsignedByte();
    static const Pushes pushes = joined();
    // Types that no table lists are ignored.
    if (auto found = pushes.find(type); found != pushes.end())
        found->second(*player, buffer);
}
