
/*
 * Keeps the device's scheduled notices in step with the game's state. The scheduling functions
 * other than pushReinforcements() first ask for the player's option with isOn(), then work out a
 * time and pass it to announce(), where a time of 0 or less cancels the notice instead. Notices
 * are found again by their ids alone, so the ranges in NoticeId must not overlap. noticeAll()
 * applies a changed option, which must already be stored when it is called to switch notices on.
 */
#include "client/ClientHelpers.h"
#include "common/DailyGifts.h"
#include "common/EnergyRules.h"
#include "common/MapGrid.h"
#include "common/PlayerOption.h"
#include "common/ServiceSid.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/Notice.h"
#include "kit/timeKit.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/island/PreviewIsland.h"
#include "sample/island/StayEvent.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "sample/technology/Technology.h"

using namespace engine;

namespace {

// The device keeps one notice for each id.
enum NoticeId {
    EnergyFull = 1001,
    Lunch = 1003,
    Dinner = 1004,
    OnlineReward = 1007,
    ProtectionEnds = 1008,
    ReinforcementsArrive = 1010,
    // Sites have to stay below 8000, or these ids would reach those of the orders.
    BuildingDone = 2000, // 2000 + the building's site
    // Site 3 and place 2 give 10000 + 3 * 20 + 2 = 10062. Site 4500 would reach the fleets' ids.
    ProductDone = 10000, // 10000 + site * ordersASite + the order's place in the queue
    HoldsFull = 100000 // a fleet's notice has the id 100000 + the id of its AttackEvent
};
// Also the distance between the ids of two sites. Places run from 0 to 19: place 20 of site 3
// would be 10080, which is place 0 of site 4.
constexpr int ordersASite = 20;

constexpr int protectionWarning = 1800; // seconds before the protection ends

// Schedules the notice, or cancels it if its time has passed, since the player needs no reminder then.
void announce(const Notice& news)
{
    if (news.noticeTime > 0)
        notice(news);
    else
        cancelNotice(news.id);
}

int idOf(const Building& building) { return BuildingDone + building.getIndex(); }
// unsigned, as an event's id can be any int
int idOf(const AttackEvent& fleet) { return static_cast<int>(static_cast<unsigned>(fleet.getId()) + HoldsFull); }
int idOfOrder(const Building& building, int place) { return ProductDone + building.getIndex() * ordersASite + place; }

// Cancels the notices of all places in the queue, which may have been longer when they were scheduled.
void cancelOrderNotices(const Building& building)
{
    logInfo("notices %d to %d dropped", idOfOrder(building, 0), idOfOrder(building, ordersASite - 1));
    for (int place = 0; place < ordersASite; ++place)
        cancelNotice(idOfOrder(building, place));
}

// False for a null player and for one without an island, so callers may use both once this has
// returned true.
bool isOn(const Player* player, int option) { return player && player->getIsland() && player->getIsland()->optCheck(option); }

// An order's sid belongs to a technology in a research building and to a prop in others. A sid
// without a sample gives an empty name.
std::string productName(const Building& building, int sid)
{
    if (building.getType() == Building::Research) {
        auto* technology = TechnologyFactory::instance()->getSample<Technology>(sid);
        return technology ? technology->getName() : "";
    }
    auto* prop = PropFactory::instance()->getSample<Prop>(sid);
    return prop ? prop->getName() : "";
}

bool staysUntilFull(const StayEvent& stay)
{
    // A fleet set to return at 80 percent leaves with room in its holds; one set to 100 stays
    // until they are full.
    const bool leavesBefore = stay.isAutoReturn() && stay.getAutoReturnPercent() < 100;
    return stay.getIslandSid() > 0 && !stay.isCoverEvent() && !stay.isAtGems() && stay.getResIncr() > 0 && !leavesBefore;
}

std::string holdsFullText(const Player& player, const StayEvent& stay)
{
    auto* island = IslandFactory::instance()->getSample<PreviewIsland>(stay.getIslandSid());
    int cell = stay.getTargetIndex();
    // Column 4 and row 7 are shown as (5,8). Without a sample of the island the level is shown as
    // 0.
    return player.getName() + "," + stay.getTargetName() + " Lv." + std::to_string(island ? island->getLevel() : 0)
        + formatText("(%d,%d)", MapGrid::getColByindex(cell) + 1, MapGrid::getRowByindex(cell) + 1) + Global::translate("fleet_stay_full");
}

// Notices for finished buildings concern those under construction; notices for finished orders concern all buildings.
void changeBuildingNotices(Island& island, bool on)
{
    if (on)
        Global::buildNotice(island.getBuildingProcessArray());
    for (const Ref<Building>& building : island.getBuildingArray()) {
        if (on) {
            Global::produceNotice(building.get());
            continue;
        }
        // Cancelling does not look at the option, so it still works after the option has been
        // switched off.
        Global::cancelBuildNotice(building.get());
        if (as<Produce>(building))
            cancelOrderNotices(*building);
    }
}

} // namespace

void Global::buildNotice(const std::vector<Ref<Building>>& buildings)
{
    if (!isOn(player.get(), PlayerOption::FinishedWork))
        return;
    for (const Ref<Building>& building : buildings)
        announce({ idOf(*building), building->getBuildCompleteTime(), // the time is 0 if nobody works on the building
            translate("build_finish", player->getName(), translate(building->getName())) });
}

void Global::produceNotice(Building* building)
{
    auto* maker = as<Produce>(building);
    if (!maker || !isOn(player.get(), PlayerOption::FinishedWork))
        return;
    // The loop below only reaches places still in use, so notices of a formerly longer queue have
    // to go first.
    cancelOrderNotices(*building);
    const char* text = building->getType() == Building::Research ? "produce_finish1" : "produce_finish";
    int place = 0;
    int due = 0;
    for (const Ref<Product>& order : maker->getProduceQueue()) {
        // Orders are made one after another: the first brings its own finishTime, and later ones
        // count from the due time before them. After an order due at 5000, two orders of 600 s are
        // due at 5600 and 6200. While due is still 0, the next order's own finishTime is taken.
        due = due == 0 ? order->finishTime : client::timeIn(order->produceTime, due);
        announce({ idOfOrder(*building, place++), due, translate(text, player->getName(), translate(productName(*building, order->sid))) });
    }
}

void Global::cancelBuildNotice(Building* building) { cancelNotice(idOf(*building)); }

// The following orders move up, so all notices of the building are scheduled anew.
void Global::cancelProduceNotice(Building* building, int) { produceNotice(building); }

void Global::energyNotice(Player* player)
{
    if (!isOn(player, PlayerOption::FullEnergy))
        return;
    // In 64 bits, so that neither the difference nor the product below overflows an int. With 40
    // of 100 points, the time for 60 points counts from getEnergyTime(). At or above the maximum
    // the notice is cancelled.
    std::int64_t missing = std::int64_t(Player::getMaxEnergy()) - player->getEnergy();
    if (missing > 0)
        announce(
            { EnergyFull, client::timeIn(missing * EnergyRules::secondsForPoint, player->getEnergyTime()), translate("energy_notice") });
    else
        cancelNotice(EnergyFull);
}

void Global::onlineRewardsNotice(Player* player)
{
    if (isOn(player, PlayerOption::OnlineRewards))
        announce({ OnlineReward, player->getPlayerGetRewardsTime(), translate("onlineRewards_notice") });
}

void Global::protectNotice(Player* player)
{
    if (!isOn(player, PlayerOption::ProtectionEnds))
        return;
    Service* protection = player->getService(ServiceSid::neutralFlag);
    // An end at 10000 gives a notice at 8200. Without the service the time is 0, which cancels the
    // notice.
    announce({ ProtectionEnds, protection ? protection->getEndTime() - protectionWarning : 0, translate("protect_state_disappear") });
}

void Global::pushReinforcements(Player* player)
{
    // No option is asked for here. Cancelling first covers the case that no reinforcements are
    // coming, when nothing new is scheduled.
    cancelNotice(ReinforcementsArrive);
    if (player->getIsReinforcements())
        announce({ ReinforcementsArrive, player->getReinforcementsTime(), translate("push_reinforcements", player->getName()) });
}

void Global::fleetStaysNotice(Player* player)
{
    if (!isOn(player, PlayerOption::FullFleets))
        return;
    for (const Ref<AttackEvent>& event : player->getIsland()->getActionFleet()) {
        cancelNotice(idOf(*event)); // the fleet may have been called home
        auto* stay = as<StayEvent>(event);
        if (!stay || !staysUntilFull(*stay))
            continue;
        // Dividing by 60 gives the gain in a second. A limit of 6000 and an increase of 120 take
        // 6000 / 2 = 3000 s; after a stay of 1000 s, 2000 s are left.
        auto secondsToFull = static_cast<long>(stay->getCarrayLimit() / (stay->getResIncr() / 60) - stay->getEventTime());
        if (secondsToFull > 0)
            announce({ idOf(*stay), client::timeIn(secondsToFull), holdsFullText(*player, *stay) });
    }
}

void Global::canceFleetStaysNotice(Player* player)
{
    for (const Ref<AttackEvent>& event : player->getIsland()->getActionFleet())
        if (event->getType() == PlayerEvent::Stay)
            cancelNotice(idOf(*event));
}

void Global::noticeAll(int kind, bool on)
{
    if (!player || !player->getIsland())
        return;
    // Switching on calls the function, which checks the option itself and does nothing while that
    // is off. Switching off cancels by id.
    auto change = [on](void (*schedule)(Player*), NoticeId id) { on ? schedule(player.get()) : cancelNotice(id); };
    switch (kind) {
    case PlayerOption::FinishedWork:
        changeBuildingNotices(*player->getIsland(), on);
        break;
    case PlayerOption::FullEnergy:
        change(&energyNotice, EnergyFull);
        break;
    case PlayerOption::OnlineRewards:
        change(&onlineRewardsNotice, OnlineReward);
        break;
    case PlayerOption::ProtectionEnds:
        change(&protectNotice, ProtectionEnds);
        break;
    case PlayerOption::FullFleets:
        on ? fleetStaysNotice(player.get()) : canceFleetStaysNotice(player.get());
        break;
    // Meals has no case here: noticeEnergyReward() reads that option itself and cancels both
    // notices if it is off.
    default:
        break;
    }
}

void Global::noticeEnergyReward()
{
    // Meals are served by the clock on the main screen, which is the server's.
    struct Meal {
        int id;
        int hour;
        const char* text;
    };
    for (const Meal& meal : { Meal { Lunch, DailyGifts::lunch, "noticeAtLunch" }, Meal { Dinner, DailyGifts::dinner, "noticeAtDinner" } }) {
        if (!isOn(player.get(), PlayerOption::Meals)) {
            cancelNotice(meal.id);
            continue;
        }
        // Seconds until today's meal. For one at 12:00 this is 43200 - 39600 = 3600 at 11:00. At
        // 13:00 it is -3600, and adding a day gives 82800. At 12:00 sharp the result 0 moves to
        // tomorrow as well.
        const int served = meal.hour * secondsAnHour - getSystemTime() % secondsADay;
        announce({ meal.id, client::timeIn(served > 0 ? served : served + secondsADay), translate(meal.text) });
    }
}
