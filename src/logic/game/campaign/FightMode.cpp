/*
 * Tells whether the player still has something to do in a fight mode besides the campaign. A mode
 * pairs an opening level with a function that reads the current state of the player or of a
 * manager, so nothing is cached and the answer can change between two calls. isWorkLeft asks a
 * mode's function only if the player's level opens the mode. It reads Global::player without a
 * test, so a player must exist by then.
 */
#include "game/campaign/FightMode.h"

#include "common/ArenaRules.h"
#include "common/OpeningLevels.h"
#include "game/campaign/StorySceneRules.h"
#include "game/channel/GreatChannelManager.h"
#include "game/core/Global.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/escort/ChargeDartDataManager.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/RuinsChapter.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

bool canChallenge()
{
    const Player& player = *Global::player;
    // The state of the user adds to the daily allowance: with 5 fights a day and state 2, a count
    // of 6 still allows a fight and 7 doesn't.
    return player.getChallengeTime() < 1 && player.getPlayerChallengeCount() < ArenaRules::fightsADay + player.getUser_state();
}

bool canFightKing()
{
    const KingOfServerDataStruct* king = Global::player->getKingOfServerData();
    return king && king->canBeChallenged() && king->getKingName() != Global::player->getName();
}

bool hasEquipmentToWin()
{
    const auto& records = Global::player->getEQChapterArray();
    // Fewer records than convoys means that a convoy has no record yet, which counts as work.
    // Otherwise a record must be below its own limit.
    return records.size() < EquipmentChapterSceneRules::chapterArray.size()
        || std::ranges::any_of(
            records, [](const Ref<EQChallengePoint>& point) { return point->getChallengeCount() < point->getLimitCount(); });
}

bool hasRuinsToClear()
{
    return std::ranges::any_of(RuinsChapter::ruinsChapterList,
        [](int chapter) { return Global::player->getRuinsPointInfo()->getChestMark(chapter) == RuinsPointInfo::Locked; });
}

bool canEscortOrPlunder()
{
    const ChargeDartDataManager& convoys = ChargeDartDataManager::instance();
    // A convoy under way rules out only another escort; plunders left still count as work.
    bool canEscort = convoys.getEscortsLeft() > 0 && convoys.getCurrentState() != ChargeDartDataManager::UnderWay;
    return Global::player->getLevel() >= ChargeDartRules::chargeDartLvLimit && (canEscort || convoys.getPlundersLeft() > 0);
}

bool canEnterChannel()
{
    return Global::player->getLevel() >= GreatChannelRules::greatChannelLvLimit && GreatChannelManager::instance().isRunning();
}

// Whether the player can enrol for the tournament, or read how he has fought there
bool hasTournamentNews()
{
    const CrossServerTournament& tournament = CrossServerTournament::instance();
    bool canEnrol = !tournament.hasAttackFleet() && tournament.getTimeLeftForSavingFleet() > 0;
    return tournament.isRunning() && (canEnrol || tournament.isPreliminariesIconVisible());
}

} // namespace

const FightMode FightMode::arena { OpeningLevels::arena, canChallenge };
const FightMode FightMode::king { OpeningLevels::king, canFightKing };
const FightMode FightMode::equipment { OpeningLevels::armsConvoys, hasEquipmentToWin };
const FightMode FightMode::ruins { OpeningLevels::ruins, hasRuinsToClear };
const FightMode FightMode::escort { 0, canEscortOrPlunder };
// greatChannelLvLimit is a variable that starts at 0, so a copy made here at start-up would miss a
// later value. canEnterChannel compares the level at each call instead.
const FightMode FightMode::greatChannel { 0, canEnterChannel };
const FightMode FightMode::tournament { 0, hasTournamentNews };

bool FightMode::isWorkLeft()
{
    // A new mode must be added to this list too, or its work goes unnoticed.
    return std::ranges::any_of(
        std::initializer_list<const FightMode*> { &arena, &king, &equipment, &ruins, &escort, &greatChannel, &tournament },
        [](const FightMode* mode) { return Global::player->getLevel() >= mode->level && mode->hasWork(); });
}
