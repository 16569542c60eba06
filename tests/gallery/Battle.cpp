#include "gallery/GamePage.h"

#include "game/battle/FightManager.h"
#include "server/Battle.h"

using namespace engine;
using practice::BattleSide;

namespace {

BattleSide::Fleet fleet(std::initializer_list<int> sids, int count)
{
    BattleSide::Fleet ships;
    for (int sid : sids)
        ships.push_back({ static_cast<int>(ships.size()), sid, count });
    return ships;
}

// Fought as the server fights, then replayed as any reply.
void play(BattleSide enemy, int fightType, BattleSide::Fleet own, int stars)
{
    int fleets = static_cast<int>(enemy.fleets.size());
    practice::Battle battle({ "Captain Practice", 24, { std::move(own) } }, std::move(enemy), 7);
    client::IoBuffer reply;
    battle.write(reply, fightType);
    auto info = make<Dictionary>();
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    info->set("battleStarRank", make<Integer>(stars));
    info->set("defenceFleetNum", make<Integer>(fleets));
    FightManager::instance()->init(
        info, events, { make<AwardObj>(6, 1250), make<AwardObj>(5, 40000), make<AwardObj>(1, 8200), make<AwardObj>(8, 2, 2001) });
}

Page won("Battle", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        play({ "Iron Corsairs", 22, { fleet({ 10003, 10012, 10023, 10002, 10032, 10021 }, 30) } }, 3,
            fleet({ 10005, 10014, 10024, 10006, 10035, 10071 }, 34), 3);
    });
});
Page lost("Battle lost", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        play(
            { "Iron Corsairs", 40, { fleet({ 10009, 10019, 10029, 10074, 10039, 10086 }, 30) } }, 3, fleet({ 10001, 10011, 10022 }, 12), 0);
    });
});
Page fleets("Battle of fleets", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        BattleSide enemy { "Ruins guard", 30,
            { fleet({ 10002, 10003 }, 8), fleet({ 10012, 10013, 10021 }, 9), fleet({ 10032, 10031 }, 9) } };
        play(std::move(enemy), 16, fleet({ 10007, 10017, 10027, 10008, 10037, 10028 }, 30), 2);
    });
});

} // namespace
