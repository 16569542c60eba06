/*
 * Judges a goal text against the player's present state, so that a tutorial can pass over what is
 * already done. isReached() splits the text into conditions, looks up the test for each kind in a
 * table and stops at the first that fails. The usual tests read the player and his island anew on
 * each call, so Global::player must be set before they run.
 */
#include "game/guide/GuideGoal.h"

#include "client/ClientHelpers.h"
#include "common/PortSite.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "sample/task/Task.h"

#include <algorithm>

using namespace engine;

namespace {

Player& player() { return *Global::player; }
Island& island() { return *Global::player->getIsland(); }

bool isBuilt(int site, int level)
{
    const Building* building = island().getBuildingByIndex(site);
    return building && building->getLevel() >= level;
}

// The two stocks aren't added up: 3 as props and 3 in fleets don't reach a count of 5.
bool owns(int sid, int count) { return player().getPropNum(sid) >= count || island().getFleetNumBySid(sid) >= count; }

// Whether the player owns such ships, or has ordered some in his first yard
bool hasOrdered(int sid, int count)
{
    auto* yard = dynamic_cast<Produce*>(island().getBuildingByIndex(PortSite::firstYard));
    // An order in the queue counts whatever `count` says. If the site holds no Produce building,
    // the cast gives null and only owned ships count.
    return owns(sid, count)
        || (yard && std::ranges::any_of(yard->getProduceQueue(), [sid](const auto& order) { return order->sid == sid; }));
}

bool hasSkill(int sid, int level)
{
    const Skill* skill = player().getSkill(sid);
    return skill && skill->getLevel() >= level;
}

// Also true if the player has no such task, so a missing task meets both kind 6 and kind 11.
bool isClaimed(int sid)
{
    const Task* task = player().getTaskBySid(sid);
    return !task || !task->isFinish();
}

bool hasNoFleet(int type, int)
{
    return std::ranges::none_of(island().getActionFleet(), [type](const Ref<AttackEvent>& fleet) { return fleet->getType() == type; });
}

// Whether all sailing fleets have arrived, and all fleets that stay at islands have full holds
bool areFleetsDone()
{
    int now = client::currentTimeSeconds();
    // Holds without any fleets, too.
    return std::ranges::all_of(island().getActionFleet(), [now](const Ref<AttackEvent>& fleet) {
        return fleet->getType() == PlayerEvent::Stay ? fleet->schedule(now) >= 100 : fleet->getEndTime() <= now;
    });
}

bool hasFleetOut(int, int)
{
    return std::ranges::any_of(island().getActionFleet(), [](const Ref<AttackEvent>& fleet) { return fleet->isOf(player()); });
}

} // namespace

const GuideGoal::Conditions GuideGoal::usual {
    { 1, isBuilt },
    { 2, owns },
    { 3, hasSkill },
    { 4, [](int level, int) { return player().getCommanderLevel() >= level; } },
    { 5, [](int sid, int most) { return player().getPropNum(sid) <= most; } },
    { 6, [](int sid, int) { return isClaimed(sid); } },
    { 7, [](int point, int) { return player().getCheckPointInfo()->getCurrentPoint() != point; } },
    { 8, hasNoFleet },
    { 10, [](int, int) { return areFleetsDone(); } },
    { 12, hasFleetOut },
    // Reached once the task's reward can be claimed, or has been claimed
    { 11, [](int sid, int) { return !player().getTaskBySid(sid) || !isClaimed(sid); } },
    { 13, hasOrdered },
};

bool GuideGoal::isReached(const std::string& goal, bool isPassingOver, const Conditions& conditions)
{
    constexpr int withTheOneBefore = 100;
    if (goal.empty())
        return false;
    for (const std::string& text : str_kit::split(goal, ":")) {
        std::vector<int> condition;
        str_kit::setIntArrayContent(condition, text, ",");
        // Fills missing values with 0, so "4,5" becomes 4, 5, 0 and the reads below stay in range.
        condition.resize(3);
        // Conditions after this one aren't read; those before it have held by now.
        if (condition[0] == withTheOneBefore)
            return isPassingOver;
        auto test = conditions.find(condition[0]);
        // A kind without a test counts as met.
        if (test != conditions.end() && !test->second(condition[1], condition[2]))
            return false;
    }
    return true;
}
