/*
 * Opens the reward screens, mostly as tabs of one SupportCenterScene. A page made by hub captures
 * its tab and, once the player is ready, passes it to openHub, which creates the screen.
 */
#include "gallery/GamePage.h"

#include "game/core/Openable.h"
#include "scene/reward/SupportCenterScene.h"

using namespace engine;

namespace {

void openHub(RewardTab::Id tab)
{
    auto screen = createNode<SupportCenterScene>();
    // The tab is chosen before the screen slides in, so it comes into view with that tab already
    // selected.
    screen->choose(tab);
    screen->slideIn();
}

std::function<void(Layer&)> hub(RewardTab::Id tab)
{
    return [tab](Layer& stage) { asPlayer(stage, [tab](Node&) { openHub(tab); }); };
}

Page login("Welfare: daily gift", hub(RewardTab::Login));
Page comrades("Welfare: comrades", [](Layer& stage) { asAdmiral(stage, [](Node&) { openHub(RewardTab::Comrades); }); });
Page activity("Welfare: activity", hub(RewardTab::Activation));
Page lotto("Welfare: lottery", hub(RewardTab::Lotto));
Page growthPlan("Welfare: growth plan", hub(RewardTab::GrowthPlan));
Page energy("Welfare: energy", hub(RewardTab::Energy));
Page code("Welfare: code", hub(RewardTab::GiftCode));
Page limited("Welfare: limited gifts", hub(RewardTab::Limited));
Page daily("Daily rewards", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("DailyScene"); }); });

} // namespace
