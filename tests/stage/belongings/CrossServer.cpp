/*
 * Lists the player's progress in two contests across servers, the fight for the crown and the
 * ladder. Each has its own Owned object; the crown's data hang on the player, the ladder's on its
 * own instance.
 */
#include "client/ClientHelpers.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"
#include "stage/Belongings.h"

static Owned crown([](Player& player, Belongings& all) {
    const KingOfServerDataStruct& king = *player.getKingOfServerData();
    all["points for the crown"] = king.getAwardProcess();
    all["crown's chests"] = king.getAwardState();
    all["free aircraft"] = king.getIsFreeSupport();
    // Only a time that still lies ahead is listed: with 1000 as the end, it's there at 999 and
    // gone at 1000. So it doesn't matter whether a past time is kept or cleared.
    if (king.getNextChallengeTime() > client::currentRectifiedTimeSeconds())
        all["next fight for the crown ends"] = king.getNextChallengeTime();
});

static Owned ladder([](Player&, Belongings& all) {
    const auto& ladder = CrossServerChallenge::instance();
    all["ladder points"] = ladder.getIntegrate();
    all["ladder tokens"] = ladder.getToken();
    all["ladder rank"] = ladder.getRank();
    all["ladder fights"] = ladder.getCurrentChallengeCount();
    all["ladder fights at most"] = ladder.getChallengeCountLimit();
    all["ladder refreshes"] = ladder.getFlushCount();
    // Opponents are known by name, so a new set of them changes which entries exist.
    for (const auto& opponent : ladder.getTheChallengerAIArray())
        all["ladder opponent " + opponent->name + " beaten"] = opponent->isBeaten;
    for (const auto& good : ladder.getIntegratePropArray())
        all["ladder good " + std::to_string(good->propSid) + " bought"] = good->bought;
    for (const auto& fleet : ladder.getFleetDic())
        all["ladder fleet " + std::to_string(fleet->getIndex()) + " of " + std::to_string(fleet->getSid())] = fleet->getNum();
});
