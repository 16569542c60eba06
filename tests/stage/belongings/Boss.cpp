/*
 * Lists the state of the arena, the convoys, the personal boss and the great channel. Each has an
 * Owned object of its own and names of its own, so none of them needs another to have run before
 * it.
 */
#include "game/boss/PersonalBossDataManager.h"
#include "game/channel/GreatChannelManager.h"
#include "game/escort/ChargeDartDataManager.h"
#include "sample/island/Fleet.h"
#include "sample/role/Player.h"
#include "stage/Belongings.h"

static Owned arena([](Player& player, Belongings& all) {
    all["arena rank yesterday"] = player.getChallengeRankYesterday();
    all["arena award taken"] = player.getIsGetChallengeAward();
    all["arena fights"] = player.getPlayerChallengeCount();
    // The name holds both index and sid: 40 ships of sid 7 at index 1 give "arena fleet 1 of 7" =
    // 40. Another kind of ship in the same place thus changes the name and not only the number.
    for (const auto& fleet : player.getChallengeFleetArray())
        all["arena fleet " + std::to_string(fleet->getIndex()) + " of " + std::to_string(fleet->getSid())] = fleet->getNum();
});

static Owned convoys([](Player&, Belongings& all) {
    const auto& manager = ChargeDartDataManager::instance();
    all["escorts left"] = manager.getEscortsLeft();
    all["raids left"] = manager.getPlundersLeft();
    all["escort state"] = manager.getCurrentState();
    all["escort ship"] = manager.getGoodsType();
    all["escort ships drawn"] = manager.getFlushCount();
    all["convoys seen"] = static_cast<int>(manager.getChargeDartManList().size());
    // The end is listed only while a convoy is under way, so whatever time is held in other states
    // makes no difference.
    if (manager.getCurrentState() == ChargeDartDataManager::UnderWay)
        all["escort ends"] = manager.getChargeDartTime();
});

static Owned haunted([](Player&, Belongings& all) {
    const auto& manager = PersonalBossDataManager::instance();
    all["boss: which"] = manager.getBossID();
    all["boss ends"] = manager.getBossTime();
    all["bosses of friends fought"] = manager.getHelpCnt();
});

static Owned greatChannel([](Player&, Belongings& all) {
    GreatChannelManager& channel = GreatChannelManager::instance();
    all["great channel's degree"] = channel.getPointDegre();
    all["great channel's award"] = channel.getRankAwardState();
    // The sid keeps the points apart: point 12 with a task 3 gives entries ending in "point 12
    // stars", "point 12 state" and "point 12 task 3".
    for (const GreatPointInfo& point : channel.getPointArray()) {
        std::string name = "great channel's point " + std::to_string(point.pointSid);
        all[name + " stars"] = point.star;
        all[name + " state"] = point.state;
        for (auto [task, award] : point.awardState)
            all[name + " task " + std::to_string(task)] = award;
    }
});
