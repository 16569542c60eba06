/*
 * Sets up running activities for a player without a server. The lottery is fed through a buffer,
 * as if a message had come; the gift pack and the boss are set directly, and three fleets join
 * those of the player's island. End times are counted from the current time, so they lie ahead at
 * each call.
 */
#include "stage/BusyPlayer.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/activity/LotteryROA_Manager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

using namespace engine;

void makeBusy(Player& player)
{
    client::IoBuffer lottery;
    lottery.writeInt(7200);
    lottery.writeShort(0); // how many draws were used
    lottery.writeShort(0); // how many draws are allowed
    lottery.writeBoolean(false);
    lottery.writeBoolean(false);
    for (int cell = 0; cell < 14; ++cell)
        lottery.writeFloat(1);
    // bytesRead takes the values one after another, so their order and widths above must fit what
    // it reads.
    LotteryROA_Manager::instance().bytesRead(lottery);
    auto& pack = CheapGiftPacks_Manager::instance();
    pack.setGiftPacksSid(7);
    pack.setNottobuy(true);
    pack.setActivityTime(client::currentTimeSeconds() + 4000);
    // The boss's time is on the rectified clock, unlike the times of the pack and the fleets.
    PersonalBossDataManager::instance().setBossTime(client::currentRectifiedTimeSeconds() + 1000);
    constexpr int protects = 2;
    int home = player.getIsLandIndex();
    int id = 1;
    // With home 10, the fleets go from 11 to the player, from 10 to Isle, and from 12 to the
    // player with mission 2.
    for (auto [source, target, mission] :
        { std::tuple(home + 1, player.getName(), 1), { home, std::string("Isle"), 1 }, { home + 2, player.getName(), protects } }) {
        auto fleet = make<AttackEvent>();
        fleet->setType(PlayerEvent::Travel);
        fleet->setId(id++);
        fleet->setSourceIndex(source);
        fleet->setTargetName(target);
        fleet->setMissionKind(mission);
        fleet->setEventTime(600);
        fleet->setEndTime(client::currentTimeSeconds() + 600);
        fleet->setTotalTime(1000);
        player.getIsland()->getActionFleet().push_back(fleet);
    }
}
