/*
 * Registers pages for the campaign and its modes. Scenes are either added to the page as nodes or
 * opened by name, some with a number as argument. Most modes go through asVeteran, which raises
 * the player's level before anything is shown. The sailing era and the spoils need data filled in
 * first.
 */
#include "gallery/GamePage.h"

#include "client/IoBuffer.h"
#include "game/activity/ActivityManager.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "sample/role/Player.h"
#include "scene/activity/SailingEraScene.h"
#include "scene/campaign/CheckPointFightSetting.h"
#include "scene/campaign/CheckPointScene.h"
#include "scene/campaign/RuinsPointScene.h"
#include "scene/campaign/StoryScene.h"
#include "scene/campaign/SweepPane.h"
#include "scene/fleet/KingOfServerChallengeFightSetting.h"
#include "scene/fleet/MultFleetSetting.h"

using namespace engine;

namespace {

Page chart("Campaign chart", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(StoryScene::create()); }); });
Page chapter("Campaign chapter", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(CheckPointScene::create(1)); }); });
Page fight(
    "Campaign fight", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(CheckPointFightSetting::create(1101)); }); });

Page spoils("Campaign spoils", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        constexpr int battles = 16;
        SweepResult result;
        // indexes and awards run in parallel, so each round must add one entry to both.
        for (int point = 0; point < battles; ++point) {
            result.indexes.push_back(point);
            result.awards.push_back({ { AwardObj::Item, 2, 2021 }, { AwardObj::Item, 1, 2018 } });
        }
        SweepPane::show(result, "RuinsPoint_wipeOut");
    });
});

// Wraps `show` into a function for a Page. The level is set inside asPlayer, where the player
// exists, and before `show`, so that screens built there find level 70.
template <class Show> auto asVeteran(Show show)
{
    return [show](Layer& stage) {
        asPlayer(stage, [show](Node& page) {
            Global::player->setLevel(70);
            show(page);
        });
    };
}

Page modes("Campaign modes", asVeteran([](Node&) { openScreen("ActivityScene"); }));
// Doesn't use asVeteran, since it needs level 20 instead of 70.
Page newMode("Campaign mode, new", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        constexpr int level = 20, convoys = 3;
        Global::player->setLevel(level);
        openScreen("ActivityScene", make<Integer>(convoys).get());
    });
});
Page convoys("Campaign convoys", asVeteran([](Node&) { openScreen("EquipmentChapterScene"); }));
// The temporary Ref lives until the end of the statement, so the bare pointer holds throughout the
// call.
Page rift("Campaign rift", asVeteran([](Node&) { openScreen("TearPointScene", make<Integer>(21).get()); }));
Page ruins("Campaign ruins", asVeteran([](Node&) { openScreen("RuinsCityScene"); }));
Page ruin("Campaign ruin", asVeteran([](Node& page) { page.addChild(RuinsPointScene::create(101)); }));
Page groups("Fleet three", asVeteran([](Node& page) { page.addChild(MultFleetSetting::create(5101, MultFleetChoicer::Ruins)); }));

Page route("Sailing era", asVeteran([](Node& page) {
    constexpr int lastPoint = 10, gems = 0, salvage = 2021;
    client::IoBuffer state;
    state.writeInt(3600);
    state.writeShort(lastPoint);
    state.writeByte(MarivoPromotionsManager::Done);
    state.writeByte(4);
    // Two pairs of id and amount: 100 of gems, 5 of item 2021.
    for (int number : { gems, 100, salvage, 5 })
        state.writeInt(number);
    // The record must be read before the scene is created, because create() gets no data.
    ActivityManager::instance().readRecord(MarivoPromotionsManager::type, state);
    auto scene = SailingEraScene::create();
    scene->setPosition(15, 150);
    page.addChild(scene);
}));
// The callback does nothing, so whatever would call it ends there.
Page king("Fleet for the king",
    asVeteran([](Node& page) { page.addChild(KingOfServerChallengeFightSetting::create([](client::ActionEvent&) {})); }));

} // namespace
