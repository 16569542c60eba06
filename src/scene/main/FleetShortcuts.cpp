/*
 * Picks one fleet from the island's list for each of three buttons. show gives choose a copy of
 * the list, which choose thins out before it takes the best entry; present then draws that fleet,
 * and setPresent starts or stops the timer and reports a change of visibility. Since each tick
 * runs show again, both the choice and the text stay current. The two derived buttons go the same
 * way with their own choose and present.
 */
#include "scene/main/FleetShortcuts.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {

// Icons of fleetActionShortcutNode.ccbi
constexpr int sailsOut = 2;
constexpr int sailsHome = 50;
constexpr int stays = 51;
constexpr int sailsToProtect = 52;
constexpr int protects = 53;

bool isStay(const AttackEvent& event) { return event.getType() == PlayerEvent::Stay; }
int progress(const AttackEvent& event) { return event.schedule(client::currentTimeSeconds()); }

// The player's fleets with full holds come first, then fleets at sea (attacks before returns, those with the largest part of
// their way behind them first), then those that gather.
auto rankOfOwn(const AttackEvent& event)
{
    int done = progress(event);
    int kind = isStay(event) ? (done >= 100 ? 0 : 2) : 1;
    // The smallest tuple wins. An attack with 70 percent of its way done gives (1, false, -70,
    // false) and comes before one with 30 percent, (1, false, -30, false); a return has true in
    // second place and so follows both. At equal progress a fleet that does not protect comes
    // first.
    return std::tuple(kind, kind == 1 && event.getType() == PlayerEvent::Return, -done, event.isCoverEvent());
}

} // namespace

// A fleet that stays is not own in this sense, even if it is the player's, so callers have to test
// for stays separately.
bool FleetActionNode::isOwn(const AttackEvent& event)
{
    return !isStay(event) && event.getSourceIndex() == Global::player->getIsLandIndex();
}

void FleetActionNode::show()
{
    Events events = Global::player->getIsland()->getActionFleet();
    Ref<AttackEvent> event = choose(events);
    if (event)
        present(*event);
    setPresent(event != nullptr);
}

void FleetActionNode::setPresent(bool isPresent)
{
    if (isPresent)
        startTimer();
    else
        stopTimer();
    // show runs on each tick, so without this return the event would be fired again every time.
    if (isPresent == isVisible())
        return;
    setVisible(isPresent);
    fire(isPresent ? eventShown : eventHidden, this);
}

bool FleetActionNode::isConcernedBy(int event) const { return event == PlayerEvent::eventAdded; }

void FleetActionNode::changeO(Object*, int code, Object*)
{
    if (code == PlayerEvent::eventAdded || code == PlayerEvent::eventRemoved)
        show();
}

Ref<AttackEvent> FleetActionNode::choose(Events& events) const
{
    const std::string& name = Global::player->getName();
    // Leaves the fleets that stay and the own ones at sea; whatever has the player's name as its
    // target is dropped in either case.
    std::erase_if(
        events, [&](const Ref<AttackEvent>& event) { return event->getTargetName() == name || !(isStay(*event) || isOwn(*event)); });
    if (events.empty())
        return nullptr;
    return *std::ranges::min_element(events, {}, [](const Ref<AttackEvent>& event) { return rankOfOwn(*event); });
}

void FleetActionNode::present(const AttackEvent& event)
{
    bool isCover = event.isCoverEvent();
    int shown = isStay(event)                    ? (isCover ? protects : stays)
        : event.getType() == PlayerEvent::Return ? sailsHome
        : isCover                                ? sailsToProtect
                                                 : sailsOut;
    // One node shows different fleets in turn, so each icon is set every time and the former one
    // disappears.
    for (int icon : { sailsOut, sailsHome, stays, sailsToProtect, protects })
        setShown(icon, icon == shown);
    if (shown == protects) // the protection of an island has no end that could be shown
        return setText("");
    setText(isStay(event) ? std::to_string(progress(event)) + "%" : str_kit::getTimeString(event.getEventTime()));
}

Ref<AttackEvent> AttackedShortcutNode::choose(Events& events) const
{
    // Leaves the fleets on their way that neither protect nor come from the player's island.
    std::erase_if(events,
        [](const Ref<AttackEvent>& event) { return event->getType() != PlayerEvent::Travel || event->isCoverEvent() || isOwn(*event); });
    if (events.empty())
        return nullptr;
    return *std::ranges::min_element(events, {}, [](const Ref<AttackEvent>& event) { return event->getEventTime(); });
}

void AttackedShortcutNode::present(const AttackEvent& event) { setText(str_kit::getTimeString(event.getEventTime())); }

// present draws nothing for this button, so only whether a fleet is found has an effect, not which
// one.
Ref<AttackEvent> CoverShortcutNode::choose(Events& events) const
{
    const std::string& name = Global::player->getName();
    std::erase_if(events, [&](const Ref<AttackEvent>& event) {
        // isOwn is false for a fleet that stays, so the player's own ones among those are dropped
        // by the owner's name.
        return !event->isCoverEvent() || event->getType() == PlayerEvent::Return || event->getOwnerName() == name || isOwn(*event);
    });
    if (events.empty())
        return nullptr;
    // Fleets that protect the island already come before those on their way, the latest first.
    return *std::ranges::min_element(
        events, {}, [](const Ref<AttackEvent>& event) { return std::pair(!isStay(*event), isStay(*event) ? event->getEventTime() : 0); });
}
