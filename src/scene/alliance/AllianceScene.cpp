/*
 * Builds the paged screen of the player's own alliance and keeps it up to date through game
 * events. init needs an alliance, so open sends a player without one to the list of alliances
 * instead. While the screen shows, change and changeO end it when the membership ends, refresh the
 * mark for requests on the second page's button and decide when the rank is asked for again. The
 * time and power noted at the last question are static, so they outlast a single screen.
 */
#include "scene/alliance/AllianceScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "dialogs/OnTop.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/AudioManager.h"
#include "game/core/Questions.h"
#include "game/login/LoginHandle.h"
#include "scene/EndScreen.h"
#include "scene/SubPages.h"
#include "scene/alliance/AllianceInfoPage.h"
#include "scene/alliance/AllianceLog.h"
#include "scene/alliance/AllianceMembersPage.h"
#include "scene/alliance/AllianceRanking.h"
#include "scene/main/MainScene.h"

using namespace engine;

namespace {
Delegating<AllianceScene> allianceScene("AllianceScene");
constexpr int embassy = 100; // type of the building whose sound the screen plays
} // namespace

bool AllianceScene::init()
{
    // The alliance is checked first because askForRank below dereferences Alliance::own() without
    // a check.
    if (!Alliance::own()
        || !PagedScreen::init(
            "alliance_scene_title", { "alliance_scene_button_info", "alliance_scene_button_member", "alliance_scene_button_other" }))
        return false;
    choose(FirstPage);
    markRequests();
    askForRank();
    AudioManager::instance()->playBuildingAudio(embassy);
    return true;
}

void AllianceScene::open(Object*)
{
    if (!Alliance::own())
        openScreen("AllianceListScene");
    else if (init())
        slideIn(zOnTop(), [](Node*) { MainScene::hideMainScene(); });
}

void AllianceScene::close()
{
    // onExit does the same, which covers a removal that doesn't pass through close.
    MainScene::showMainScene();
    PagedScreen::close();
}

void AllianceScene::onExit()
{
    MainScene::showMainScene();
    PagedScreen::onExit();
}

Ref<Node> AllianceScene::makePage(Page page)
{
    switch (page) {
    case FirstPage:
        return AllianceInfoPage::create();
    case SecondPage:
        return AllianceMembersPage::create(pageSizeWithMargins());
    case ThirdPage:
        break;
    }
    return SubPages::create(pageSizeWithMargins(),
        { { "alliance_scene_event_title", [](Size size) { return AllianceLog::create(size); } },
            { "alliance_scene_other_alliance_title", [](Size size) { return AllianceRanking::create(size); } } });
}

// Asks the server for the alliance's rank. It changes slowly while the alliance's power stays the same, so ten minutes
// pass between two questions.
void AllianceScene::askForRank()
{
    constexpr int interval = 600;
    const Alliance& alliance = *Alliance::own();
    int now = client::currentTimeSeconds();
    // A rank of 0 or a changed power asks at once. Otherwise, after a question at second 1000, a
    // call at 1600 still returns and one at 1601 asks again.
    if (alliance.getRank() != 0 && alliance.getPower() == rankedPower && now - lastUpdataTime <= interval)
        return;
    lastUpdataTime = now;
    rankedPower = alliance.getPower();
    make<AllianceHandler>()->getMyAllianceRank();
}

void AllianceScene::markRequests() { showMark(SecondPage, AllianceMembersPage::hasRequests()); }

void AllianceScene::change(Object*, int code)
{
    // This has to come before the other events, since askForRank may not run without an alliance.
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    if (code == LoginHandle::eventPlayerReplaced)
        askForRank();
    if (code == Alliance::eventMemberAdded || code == Alliance::eventMemberRemoved)
        quietly(&AllianceScene::askForRank);
    // Forgets the time of the last question, so that the interval doesn't hold back the next call
    // of askForRank. Nothing is asked here.
    if (code == AllianceHandler::eventRankUnknown)
        lastUpdataTime = 0;
    if (code == LoginHandle::eventPlayerReplaced || code == Alliance::eventRequests)
        markRequests();
}

void AllianceScene::changeO(Object*, int code, Object*)
{
    if (code == Alliance::eventOffice)
        markRequests();
}
