/*
 * Holds the three pages of the tournament and marks those that have news. makePage keeps the
 * fleets and the finals in members, because later calls go to them; both are null until their page
 * is made. tournamentFleets gives the general fleet page the functions through which it reads and
 * saves the fleets of this war. Events that can change a mark lead to showMarks, which works out
 * all three afresh from the tournament's state.
 */
#include "scene/crossserver/CrossServerWarScene.h"

#include "classLoad/ClassLoader.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/crossserver/CrossServerTournamentHandler.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "game/login/LoginHandle.h"
#include "scene/EndScreen.h"
#include "scene/crossserver/CrossServerWarQualifyingNode.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

Delegating<CrossServerWarScene> crossServerWarScene("CrossServerWarScene");

CrossServerTournament& tournament() { return CrossServerTournament::instance(); }

// Attack is 0 and defence is 1 in the captions, in the fleets that are read and in those that are
// saved. Changing the order in one place alone would swap the fleets. The last function returns an
// empty text for a player who is enrolled and still in, as there is nothing to explain.
FleetSettingGeneralNode::War tournamentFleets()
{
    enum Formation { Attack, Defence };
    return { "crossServerWar_title", "crossServerWar_apply_info", "crossServerWar_",
        { { "attackFleet", "crossServerWar_info_4" }, { "defenseFleet", "crossServerWar_info_5" } },
        [] {
            return FleetSettingGeneralNode::Fleets { tournament().getFleetSetting(true), tournament().getFleetSetting(false) };
        },
        [](const FleetSettingGeneralNode::Fleets& fleets) {
            make<CrossServerTournamentHandler>()->saveFleets(fleets[Attack], fleets[Defence]);
        },
        [] { return tournament().hasAttackFleet(); }, [] { return tournament().getTimeLeftForSavingFleet(); },
        [] { return tournament().getLowestLevel(); },
        [] { return !tournament().hasAttackFleet() ? "crossServerWar_signUpClosed"
                 : tournament().isOut()            ? "crossServerWar_out"
                                                   : ""; } };
}

} // namespace

bool CrossServerWarScene::init()
{
    if (!PagedScreen::init("crossServerWar_title", { "crossServerWar_options1", "crossServerWar_options2", "crossServerWar_options3" }))
        return false;
    // A time below 0 means that enrolment is over. A player who is enrolled already, or comes too
    // late, starts at the finals.
    bool canEnrol = !tournament().hasAttackFleet() && tournament().getTimeLeftForSavingFleet() >= 0;
    choose(canEnrol ? FirstPage : ThirdPage);
    return true;
}

void CrossServerWarScene::onEnter()
{
    PagedScreen::onEnter();
    // Also checked at once, so that a tournament that has ended does not stay on screen until the
    // timer runs.
    closeWhenOver();
    schedule(&CrossServerWarScene::closeWhenOver, 1);
}

Ref<Node> CrossServerWarScene::makePage(Page page)
{
    if (page == FirstPage)
        return m_fleets = FleetSettingGeneralNode::create(tournamentFleets());
    if (page == ThirdPage)
        return m_finals = CrossServerWarFinalsNode::create(pageSizeWithMargins());
    auto qualifying = CrossServerWarQualifyingNode::create(pageSize());
    qualifying->setPosition(listLeft, 12);
    return qualifying;
}

void CrossServerWarScene::choose(Page page)
{
    // The base has to come first: it leads to makePage, which sets m_finals, and showMarks needs
    // the new page as the current one.
    PagedScreen::choose(page);
    if (page == ThirdPage)
        m_finals->showCurrentRound();
    showMarks();
}

// Marks the pages that have something new. The first two lose the mark when the player looks at them, the third when no
// reward waits any more.
void CrossServerWarScene::showMarks()
{
    bool canEnrol = !tournament().hasAttackFleet() && tournament().getTimeLeftForSavingFleet() > 0;
    // One look keeps the mark off for as long as the player can enrol. When he no longer can, this
    // falls back to false, so the next enrolment is marked again.
    m_hasSeenFleets = canEnrol && (m_hasSeenFleets || getPage() == FirstPage);
    showMark(FirstPage, canEnrol && !m_hasSeenFleets);
    // Comes before the mark is set, since that reads the same state.
    if (getPage() == SecondPage && tournament().isPreliminariesIconVisible())
        make<CrossServerTournamentHandler>()->setPreliminariesIconVisible(false);
    showMark(SecondPage, tournament().hasAttackFleet() && tournament().isPreliminariesIconVisible());
    showMark(ThirdPage, tournament().isRewardWaiting());
}

void CrossServerWarScene::closeWhenOver()
{
    // The timer can run again while the screen is closing; isClosing keeps endScreen from being
    // called twice.
    if (tournament().isOver() && !isClosing())
        endScreen(*this);
}

void CrossServerWarScene::change(Object*, int code)
{
    switch (code) {
    case CrossServerTournamentPort::eventReplaced:
        // The saved fleets may be others now, so choices that are not saved yet are dropped.
        if (m_fleets)
            m_fleets->showSaved();
        [[fallthrough]];
    case CrossServerTournamentPort::eventBriefInfo:
    case CrossServerTournamentPort::eventPreliminariesReports:
    case CrossServerTournamentPort::eventMatchInfos:
    case CrossServerTournamentPort::eventRewardStatuses:
    case LoginHandle::eventPlayerReplaced:
        showMarks();
    }
}

void CrossServerWarScene::changeI(Object*, int code, int isNew)
{
    if (code == CrossServerTournamentHandler::eventRewardClaimed)
        showMarks();
    if (code != CrossServerTournamentHandler::eventFleets || !m_fleets)
        return;
    m_fleets->tellSaved(isNew != 0);
    // The choices are stored now, so the page goes back to following the saved fleets.
    m_fleets->showSaved();
    showMarks();
}
