/*
 * Runs a paged screen whose first page depends on whether a period is being played: the points if
 * so, the degrees if not. The pages come from makePage, which also stores a reference to each, so
 * that choose and showPeriod can talk to them afterwards. Both a timer and the change codes lead
 * to flushMarks and showPeriod, so the screen follows the manager whether or not an event arrives.
 */
#include "scene/channel/GreatChannelScene.h"

#include "classLoad/ClassLoader.h"
#include "game/battle/FightManager.h"
#include "game/channel/GreatChannelManager.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"
#include "scene/battle/FightScene.h"
#include "scene/channel/GreatDegreesPage.h"
#include "scene/channel/GreatPointsPage.h"
#include "scene/channel/GreatRankingPage.h"
#include "scene/channel/GreatTopListPage.h"

using namespace engine;

namespace {
Delegating<GreatChannelScene> greatChannelScene("GreatChannelScene");
} // namespace

bool GreatChannelScene::init()
{
    if (!PagedScreen::init("greatChannel_title", { "greate_channel_challenge", "greate_channel_rank", "greate_channel_rankTop" }))
        return false;
    choose(FirstPage);
    flushMarks();
    schedule(&GreatChannelScene::tick, 1);
    return true;
}

// Forgets the fleets that the player has chosen, so that the next visit begins without them.
void GreatChannelScene::onExit()
{
    if (Global::player)
        Global::player->getGreatMultFleetIso().clear();
    PagedScreen::onExit();
}

Ref<Node> GreatChannelScene::makePage(Page page)
{
    switch (page) {
    case FirstPage:
        m_isPlaying = GreatChannelManager::instance().isPlaying();
        m_points = m_isPlaying ? Ref<Node>(GreatPointsPage::create()) : Ref<Node>(GreatDegreesPage::create());
        return m_points;
    case SecondPage:
        return m_ranking = GreatRankingPage::create();
    default:
        return m_topList = GreatTopListPage::create();
    }
}

// Forgets the rankings when the player turns to one of them, since they change with each fight.
void GreatChannelScene::choose(Page page)
{
    if (page != FirstPage)
        GreatChannelManager::instance().clearRankData();
    // Has to come before the calls below: m_ranking and m_topList are set in makePage alone, and
    // the ranking asks for nothing while it is hidden.
    PagedScreen::choose(page);
    if (page == SecondPage)
        m_ranking->showNews();
    if (page == ThirdPage)
        m_topList->load();
}

void GreatChannelScene::showPeriod()
{
    // The old page has to go first, because makePage overwrites m_points, the reference by which
    // it is reached.
    m_points->removeFromParent();
    setPage(FirstPage, makePage(FirstPage));
    // Keeps the new page hidden while the player looks at another one.
    m_points->setVisible(getPage() == FirstPage);
}

void GreatChannelScene::flushMarks()
{
    GreatChannelManager& channel = GreatChannelManager::instance();
    showMark(FirstPage, channel.isChestWaiting());
    showMark(SecondPage, channel.getRankAwardState());
}

// A period or a waiting time can end while the screen is open.
void GreatChannelScene::tick()
{
    flushMarks();
    // makePage stores the new state in m_isPlaying, so one switch rebuilds the page once, not each
    // second.
    if (m_isPlaying != GreatChannelManager::instance().isPlaying())
        showPeriod();
}

void GreatChannelScene::change(Object*, int code)
{
    switch (code) {
    case FightScene::eventPointsLeft:
        removeFromParent();
        return;
    case GreatChannelManager::eventPeriod:
        showPeriod();
        return flushMarks();
    case GreatChannelManager::eventPoints:
    case GreatChannelManager::eventRanking:
    case FightScene::eventStarsChanged:
    case LoginHandle::eventPlayerReplaced:
        flushMarks();
    }
}
