#include "server/Area.h"
#include "server/RealmState.h"
#include "server/activities/Bags.h"
#include "server/activities/FirstRanks.h"
#include "server/activities/FirstWeeks.h"
#include "server/activities/GemDays.h"
#include "server/activities/GiantShip.h"
#include "server/activities/GrowthPlan.h"
#include "server/activities/Invitations.h"
#include "server/activities/OldChart.h"
#include "server/activities/PointsRace.h"
#include "server/activities/Questionnaire.h"
#include "server/activities/Recruits.h"
#include "server/activities/SailingEra.h"
#include "server/activities/SeaDays.h"
#include "server/activities/StepByStep.h"
#include "server/activities/TreasureIsland.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancewar/HegemonyState.h"
#include "server/alliancewar/WarChestState.h"
#include "server/arena/ArenaState.h"
#include "server/boss/LeviathanState.h"
#include "server/boss/SeaBosses.h"
#include "server/card/Card.h"
#include "server/channel/ChannelState.h"
#include "server/chat/ChatState.h"
#include "server/comrades/ComradesState.h"
#include "server/crossserver/CrownState.h"
#include "server/crossserver/LadderState.h"
#include "server/escort/EscortState.h"
#include "server/friends/FriendsState.h"
#include "server/heads/HeadsState.h"
#include "server/lottery/LotteryState.h"
#include "server/marquee/MarqueeState.h"
#include "server/masters/GameMasters.h"
#include "server/officers/OfficersState.h"
#include "server/quartermaster/QuartermasterState.h"
#include "server/ranking/RankingState.h"
#include "server/spies/SpiesState.h"
#include "server/titles/TitlesState.h"
#include "server/tournament/TournamentState.h"
#include "server/welfare/WelfareState.h"

#include <algorithm>
#include <limits>

namespace practice {

// In alphabetical order, which is also the order in which areas begin for a player.
const std::vector<const Area*> areas {
    &allianceArea,
    &allianceBattleArea,
    &allianceIslandsArea,
    &arenaArea,
    &bagsArea,
    &calendarArea,
    &cardArea,
    &chatArea,
    &comradesArea,
    &crownArea,
    &escortArea,
    &firstRanksArea,
    &firstWeeksArea,
    &friendsArea,
    &gameMastersArea,
    &gemDaysArea,
    &giantShipArea,
    &greatChannelArea,
    &growthPlanArea,
    &headsArea,
    &hegemonyArea,
    &invitationsArea,
    &ladderArea,
    &leviathansArea,
    &lotteryArea,
    &marqueeArea,
    &officersArea,
    &oldChartArea,
    &pointsRaceArea,
    &quartermasterArea,
    &questionnaireArea,
    &rankingArea,
    &recruitsArea,
    &sailingEraArea,
    &seaBossesArea,
    &seaDaysArea,
    &spiesArea,
    &stepByStepArea,
    &titlesArea,
    &tournamentArea,
    &treasureIslandArea,
    &warChestArea,
    &welfareArea,
};

void Renaming::follow(std::string& name) const
{
    if (name == before)
        name = player.name;
}

template <class Owner> void beginAreas(Owner& owner, int now)
{
    if (owner.clock == 0)
        owner.clock = now;
    if constexpr (std::is_same_v<Owner, PlayerState>)
        beginAreas(*owner.realm, now); // first the player's realm, since his own areas rely on it
    for (const Area* area : areas)
        if (owner.begunAreas.insert(area->name).second && area->part<Owner>().begin)
            area->part<Owner>().begin(owner, now);
}

template <class Owner> void advanceAreas(Owner& owner, int now)
{
    for (const Area* area : areas)
        if (auto* advance = area->part<Owner>().advance)
            advance(owner, now);
}

template <class Owner> int nextDueOfAreas(const Owner& owner)
{
    int next = std::numeric_limits<int>::max();
    for (const Area* area : areas)
        if (auto* nextDue = area->part<Owner>().nextDue)
            if (int due = nextDue(owner); due > owner.clock)
                next = std::min(next, due);
    return next;
}

template void beginAreas(PlayerState&, int);
template void beginAreas(RealmState&, int);
template void advanceAreas(PlayerState&, int);
template void advanceAreas(RealmState&, int);
template int nextDueOfAreas(const PlayerState&);
template int nextDueOfAreas(const RealmState&);

} // namespace practice
