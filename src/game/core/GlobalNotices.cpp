// Which notices the device shows, and when. The player switches each kind on or off.

#include "client/ClientHelpers.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/Notice.h"
#include "kit/timeKit.h"

using engine::pending;

namespace {

// A notice is cancelled by the id it was scheduled under, so both sides must use the same one.
enum NoticeId { EnergyFull = 1001, Lunch = 1003, Dinner = 1004, OnlineReward = 1007, ProtectionEnds = 1008, Reinforcements = 1010 };
// What noticeAll gets as its kind. These aren't the ids above: kind 3 goes with id 1001.
enum NoticeKind { Buildings = 2, Energy = 3, OnlineRewards = 7, Protection = 8, Fleets = 10 };

} // namespace

void Global::buildNotice(Building*) { pending("Building::getBuildCompleteTime"); }
void Global::produceNotice(Building*) { pending("Building::getProduceArray"); }
void Global::cancelBuildNotice(Building*) { pending("Building::getIndex"); }

void Global::cancelProduceNotice(Building* building, int)
{
    pending("Building::getIndex");
    produceNotice(building); // the others move up
}

void Global::energyNotice(Player*) { pending("Player::getEnergyTime"); }
void Global::onlineRewardsNotice(Player*) { pending("Player::getPlayerGetRewardsTime"); }
void Global::protectNotice(Player*) { pending("Player::getService"); }

void Global::pushReinforcements(Player*)
{
    // Cancelled first, so that no notice with an outdated time remains.
    cancelNotice(Reinforcements);
    pending("Player::getReinforcementsTime");
}

void Global::fleetStaysNotice(Player*) { pending("Island::getActionFleet"); }
void Global::canceFleetStaysNotice(Player*) { pending("Island::getActionFleet"); }

void Global::noticeAll(int kind, bool on)
{
    pending("Global::player");
    Player* player = nullptr;
    // On runs the kind's own schedule function, off cancels its one id. That fits only kinds with
    // a single notice and a function that takes the player.
    auto change = [=](void (*schedule)(Player*), NoticeId id) { on ? schedule(player) : cancelNotice(id); };
    switch (kind) {
    case Buildings:
        pending("Island::getProcessBuilding"); // each building's notice, and those of what it produces
        break;
    case Energy:
        change(&energyNotice, EnergyFull);
        break;
    case OnlineRewards:
        change(&onlineRewardsNotice, OnlineReward);
        break;
    case Protection:
        change(&protectNotice, ProtectionEnds);
        break;
    case Fleets:
        on ? fleetStaysNotice(player) : canceFleetStaysNotice(player);
        break;
    default:
        break;
    }
}

// Schedules the next lunch and the next dinner, one notice each. mktime reads the fields as local
// time, so parserTime has to give local time too.
void Global::noticeEnergyReward()
{
    pending("Island::optCheck"); // 9 off: cancel both
    struct Meal {
        int id;
        int hour;
        const char* text;
    };
    for (const Meal& meal : { Meal { Lunch, 12, "noticeAtLunch" }, Meal { Dinner, 18, "noticeAtDinner" } }) {
        // Taken anew for each meal, because the steps below overwrite its fields.
        std::tm time = timeKit::parserTime(client::currentTimeSeconds());
        // At 13:30 lunch moves to tomorrow at 12:00, while dinner stays today at 18:00. At 12:00
        // sharp lunch already counts as past. A day beyond the month's end is fine: mktime turns
        // 32 January into 1 February.
        if (time.tm_hour >= meal.hour)
            ++time.tm_mday;
        time.tm_hour = meal.hour;
        time.tm_min = time.tm_sec = 0;
        // With -1 mktime works out daylight saving for the target day; today's flag could shift
        // the notice by an hour when the clocks change overnight.
        time.tm_isdst = -1;
        // The text is translated now, so a later change of language doesn't reach a notice already
        // scheduled.
        notice({ meal.id, std::mktime(&time), translate(meal.text) });
    }
}
