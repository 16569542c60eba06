/*
 * Runs a screen of three pages for bidding on islands, enrolling a fleet and reading fight
 * reports. `open` shows it to players with an alliance, and `onEnter` asks the server for the
 * war's current state. Answers and news come back as codes in `change`, which shows a toast or
 * refreshes the fleet page. That page is the general fleet screen, fitted to this war by the
 * functions that `islandFleet` hands over.
 */
#include "scene/alliancewar/AllianceWarScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/alliancewar/BiddingWarHandler.h"
#include "game/core/Tell.h"
#include "scene/EndScreen.h"
#include "scene/alliancewar/AllianceWarBetPage.h"
#include "scene/alliancewar/AllianceWarReportsPage.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

Delegating<AllianceWarScene> allianceWarScene("AllianceWarScene");

BiddingWar& war() { return BiddingWar::instance(); }

// Gives the seconds left to enrol, or -1 when the player can't. With an end at 1000, the time 940
// gives 60, 1000 still gives 0, and 1001 gives -1. So 0 counts as open.
int timeToEnrol()
{
    bool isOpen = war().getHasWonBet() && war().getNearestStage() == BiddingWar::Enrolment;
    int left = war().getNearestStageEndTime() - client::currentRectifiedTimeSeconds();
    return isOpen && left >= 0 ? left : -1;
}

void enrol(const FleetSettingGeneralNode::Fleets& fleets)
{
    // `front` needs at least one fleet in the list. The lambda holds its own copy, since the
    // player answers the question after this function has returned.
    auto sure = [fleet = fleets.front()](Object*) { make<BiddingWarHandler>()->sendSetFleetSettingInfoToServer(fleet); };
    PromptDialogLayer::ask(Global::translate("allianceWar_sureApply"), "confirm", sure);
}

FleetSettingGeneralNode::War islandFleet()
{
    return { .helpTitle = "allianceWar_fleetSetting_title",
        .help = "allianceWar_fleetSetting_des2",
        .texts = "allianceWar_",
        .formations = { { "allianceWarApply", "allianceWar_fleetSetting_des" } },
        .saved = [] { return FleetSettingGeneralNode::Fleets { war().getRegisteredFleet() }; },
        .save = enrol,
        .isEnrolled = [] { return war().getAlreadyEnrolled(); },
        .timeLeft = timeToEnrol,
        .lowestLevel = [] { return 0; },
        .isFinal = true };
}

} // namespace

void AllianceWarScene::open(Object*)
{
    if (Alliance::own() && init())
        slideIn(zOnTop());
}

bool AllianceWarScene::init()
{
    if (!PagedScreen::init("allianceWarTitle", { "allianceWarBet", "allianceWarApply", "allianceWarFightReport" }))
        return false;
    choose(FirstPage);
    return true;
}

void AllianceWarScene::onEnter()
{
    PagedScreen::onEnter();
    make<BiddingWarHandler>()->getAllianceWarBriefInfoFromServer();
}

Ref<Node> AllianceWarScene::makePage(Page page)
{
    if (page == FirstPage)
        return AllianceWarBetPage::create();
    // Kept so that `change` can reach the page. The member stays null until this page has been
    // built, hence the checks there.
    if (page == SecondPage)
        return m_fleet = FleetSettingGeneralNode::create(islandFleet());
    auto reports = AllianceWarReportsPage::create(pageSize());
    reports->setPosition(listLeft, 12);
    return reports;
}

void AllianceWarScene::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    switch (code) {
    case BiddingWarHandler::eventBid:
        return queueToast("allianceWarBetSuccess");
    case BiddingWar::eventOutbid:
        return queueToast("allianceWarIslandBetOut");
    case BiddingWarHandler::eventRegistered:
        // A registration changes the saved fleet too, so this case goes on to show it.
        queueToast("allianceWar_apply_successful");
        [[fallthrough]];
    case BiddingWar::eventFleet:
        if (m_fleet)
            m_fleet->showSaved();
        return;
    case BiddingWar::eventStage:
    case BiddingWarHandler::eventBriefInfo:
        if (m_fleet)
            m_fleet->refresh();
    }
}
