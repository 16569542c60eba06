/*
 * Maps the flag of a daily task to a function that opens a screen or fires a request event. A
 * parameter such as the page to start on travels as an Integer object. A flag that isn't in the
 * map does nothing.
 */
#include "scene/reward/DailyTaskWays.h"

#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/main/MainRequests.h"
#include "scene/task/GatedWays.h"
#include "scene/task/TaskScene.h"

#include <map>

using namespace engine;

namespace {

void openOrders()
{
    // The variable holds the object until openScreen returns, as get() hands over a bare pointer.
    auto page = make<Integer>(TaskScene::Daily);
    openScreen("TaskScene", page.get());
}

void openConvoys()
{
    constexpr int row = 3; // the convoys' row in the list of missions
    openScreen("ActivityScene", make<Integer>(row).get());
}

// These turn a constant into a plain function without arguments, the type that ways stores.
template <int event> void request() { fire(event); }
template <GatedWay way> void go() { open(way); }

const std::map<int, void (*)()> ways {
    { 1, [] { openScreen("StoryScene"); } },
    { 2, openOrders },
    { 3, [] { openScreen("ReputationScene"); } },
    { 4, request<MainRequests::eventWorld> },
    { 5, openConvoys },
    { 6, go<GatedWay::Commander> },
    { 7, go<GatedWay::Arena> },
    { 8, [] { openForMember("GroupGrowScene"); } },
    { 9, [] { openForMember("AllianceChallenge"); } },
    { 10, request<MainRequests::eventBuildings> },
    { 11, go<GatedWay::Research> },
    { 12, go<GatedWay::CommanderSkills> },
};

} // namespace

void gotoTaskScene(int flag)
{
    if (auto way = ways.find(flag); way != ways.end())
        way->second();
}
