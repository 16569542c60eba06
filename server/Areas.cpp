/*
 * Keeps the one list of all areas and runs their hooks for a player or a realm. beginAreas lets an
 * area set up its part of an owner a single time, advanceAreas carries the owner on to a given
 * moment, and nextDueOfAreas tells when something next falls due. The same templates serve both
 * kinds of owner: area->part<Owner>() picks the hooks for that type, and a hook that is null is
 * passed over.
 */
#include "server/Area.h"
#include "server/RealmState.h"

#include <algorithm>
#include <limits>

namespace practice {

// No header declares these, since the server reaches them through the list below.
extern const Area accountArea;
extern const Area allianceArea;
extern const Area allianceBattleArea;
extern const Area allianceIslandsArea;
extern const Area arenaArea;
extern const Area bagsArea;
extern const Area buildingArea;
extern const Area calendarArea;
extern const Area campaignArea;
extern const Area cardArea;
extern const Area chatArea;
extern const Area comradesArea;
extern const Area crownArea;
extern const Area equipmentArea;
extern const Area escortArea;
extern const Area firstRanksArea;
extern const Area firstWeeksArea;
extern const Area fleetArea;
extern const Area friendsArea;
extern const Area gameMastersArea;
extern const Area gemDaysArea;
extern const Area giantShipArea;
extern const Area greatChannelArea;
extern const Area growthPlanArea;
extern const Area headsArea;
extern const Area hegemonyArea;
extern const Area invitationsArea;
extern const Area labArea;
extern const Area ladderArea;
extern const Area leviathansArea;
extern const Area loginArea;
extern const Area lotteryArea;
extern const Area mailArea;
extern const Area mainArea;
extern const Area mapArea;
extern const Area marqueeArea;
extern const Area officersArea;
extern const Area oldChartArea;
extern const Area paymentArea;
extern const Area pointsRaceArea;
extern const Area quartermasterArea;
extern const Area questionnaireArea;
extern const Area rankingArea;
extern const Area recruitsArea;
extern const Area roleArea;
extern const Area sailingEraArea;
extern const Area seaBossesArea;
extern const Area seaDaysArea;
extern const Area settingsArea;
extern const Area shopArea;
extern const Area spiesArea;
extern const Area stepByStepArea;
extern const Area taskArea;
extern const Area testArea;
extern const Area titlesArea;
extern const Area tournamentArea;
extern const Area treasureIslandArea;
extern const Area updateArea;
extern const Area warChestArea;
extern const Area welfareArea;

// In alphabetical order, which is also the order in which areas begin for a player and tell their news.
const std::vector<const Area*> areas {
    &accountArea,
    &allianceArea,
    &allianceBattleArea,
    &allianceIslandsArea,
    &arenaArea,
    &bagsArea,
    &buildingArea,
    &calendarArea,
    &campaignArea,
    &cardArea,
    &chatArea,
    &comradesArea,
    &crownArea,
    &equipmentArea,
    &escortArea,
    &firstRanksArea,
    &firstWeeksArea,
    &fleetArea,
    &friendsArea,
    &gameMastersArea,
    &gemDaysArea,
    &giantShipArea,
    &greatChannelArea,
    &growthPlanArea,
    &headsArea,
    &hegemonyArea,
    &invitationsArea,
    &labArea,
    &ladderArea,
    &leviathansArea,
    &loginArea,
    &lotteryArea,
    &mailArea,
    &mainArea,
    &mapArea,
    &marqueeArea,
    &officersArea,
    &oldChartArea,
    &paymentArea,
    &pointsRaceArea,
    &quartermasterArea,
    &questionnaireArea,
    &rankingArea,
    &recruitsArea,
    &roleArea,
    &sailingEraArea,
    &seaBossesArea,
    &seaDaysArea,
    &settingsArea,
    &shopArea,
    &spiesArea,
    &stepByStepArea,
    &taskArea,
    &testArea,
    &titlesArea,
    &tournamentArea,
    &treasureIslandArea,
    &updateArea,
    &warChestArea,
    &welfareArea,
};

// Changes exact matches only, so a caller can pass any stored name, whether or not it belongs to
// the renamed player. player.name must already hold the new name by then, with the old one in
// before.
void Renaming::follow(std::string& name) const
{
    if (name == before)
        name = player.name;
}

// Can run again for the same owner: begunAreas remembers the names of areas that have begun, so
// only areas missing there begin. An area added to the list later thus begins for existing owners
// too, and one whose name changes begins a second time.
template <class Owner> void beginAreas(Owner& owner, int now)
{
    // 0 means that the owner has no clock yet. A clock that is already set stays as it is.
    if (owner.clock == 0)
        owner.clock = now;
    // The recursion ends after one step, because the instance for RealmState leaves this branch
    // out.
    if constexpr (std::is_same_v<Owner, PlayerState>)
        beginAreas(*owner.realm, now); // first the player's realm, since his own areas rely on it
    // The name is noted even where the area has no begin for this kind of owner. If such an area
    // gains one later, it won't run for owners who have the name already.
    for (const Area* area : areas)
        if (owner.begunAreas.insert(area->name).second && area->part<Owner>().begin)
            area->part<Owner>().begin(owner, now);
}

// Leaves owner.clock alone itself and just calls the hooks in the order of the list.
template <class Owner> void advanceAreas(Owner& owner, int now)
{
    for (const Area* area : areas)
        if (auto* advance = area->part<Owner>().advance)
            advance(owner, now);
}

// Counts only times after the owner's clock. With the clock at 100 and due times of 90, 130 and
// 120, the result is 120.
template <class Owner> int nextDueOfAreas(const Owner& owner)
{
    // This value comes back unchanged when nothing lies ahead.
    int next = std::numeric_limits<int>::max();
    for (const Area* area : areas)
        if (auto* nextDue = area->part<Owner>().nextDue)
            if (int due = nextDue(owner); due > owner.clock)
                next = std::min(next, due);
    return next;
}

// The template bodies stand in this source file, so other files can link only to the instances
// named here. Another kind of owner needs its own three lines.
template void beginAreas(PlayerState&, int);
template void beginAreas(RealmState&, int);
template void advanceAreas(PlayerState&, int);
template void advanceAreas(RealmState&, int);
template int nextDueOfAreas(const PlayerState&);
template int nextDueOfAreas(const RealmState&);

} // namespace practice
