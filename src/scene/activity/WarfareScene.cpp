#include "scene/activity/WarfareScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "engine/layout/LayoutReader.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/WarActivity.h"
#include "game/activity/WarfareHandler.h"
#include "game/core/Questions.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/activity/WarfareMatchPage.h"
#include "scene/activity/WarfarePlacePage.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<WarfareScene> warfareScene("WarfareScene");

int secondsTo(int time) { return time - client::currentRectifiedTimeSeconds(); }

std::string timeText()
{
    const auto* race = ActivityManager::find<WarActivity>();
    if (!race)
        return Global::translate("Promotions_End");
    if (int left = secondsTo(race->getEndTime()); left > 0)
        return Global::translate("costTime1", str_kit::getTimeString(left));
    return Global::translate("award_time", str_kit::getTimeString(std::max(secondsTo(race->getActivityEndTime()), 0)));
}

void askFor(MilitaryMatchRankList::Type ranking) { make<WarfareHandler>()->sendGetWarActivityRankListRequestToServer(ranking); }

} // namespace

bool WarfareScene::init()
{
    if (!ActivityManager::find<WarActivity>()
        || !PagedScreen::init("warfareTitle", { "warfareHome", "wrfarePersonIntegral", "warfareAllianceIntegral" }))
        return false;
    m_isRace = isFought();
    PagedScreen::choose(FirstPage);
    showMarks();
    if (!m_isRace && Global::isConnected()) // else the next login makes the screen ask
        askForPrizes();
    schedule(&WarfareScene::watch, 1);
    return true;
}

// Once the race is over, the rankings decide which prizes the player can take.
void WarfareScene::askForPrizes()
{
    for (Page page : { SecondPage, ThirdPage })
        askFor(rankingOf(page));
}

// Asks for the ranking each time that its page is chosen, since places change all the time.
void WarfareScene::choose(Page page)
{
    PagedScreen::choose(page);
    if (page != FirstPage)
        askFor(rankingOf(page));
}

MilitaryMatchRankList::Type WarfareScene::rankingOf(Page page)
{
    return page == SecondPage ? MilitaryMatchRankList::Players : MilitaryMatchRankList::Alliances;
}

void WarfareScene::showMarks()
{
    const auto* race = ActivityManager::find<WarActivity>();
    showMark(FirstPage, race && race->isStepWaiting());
    for (Page page : { SecondPage, ThirdPage })
        showMark(page, race && race->isPrizeWaiting(rankingOf(page)));
}

Ref<Node> WarfareScene::makePage(Page page)
{
    if (page == FirstPage)
        return WarfareMatchPage::create(pageSizeWithMargins());
    return WarfarePlacePage::create(rankingOf(page), pageSizeWithMargins());
}

Ref<Node> WarfareScene::createHead(const char* text, MenuItem::Handler ranking)
{
    enum { Text = 1, Time, Buttons, Caption }; // nodes of warfare_head.ccbi
    Ref<Node> head = LayoutReader::read("warfare_head.ccbi").root;
    setLabel(*head, Text, Global::translate(text));
    for (int part : { Buttons, Caption })
        head->getChildByTag(part)->setVisible(static_cast<bool>(ranking));
    head->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler(std::move(ranking));
    keepFresh(head, [](Node& shown) { setLabel(shown, Time, timeText()); });
    return head;
}

bool WarfareScene::isFought()
{
    const auto* race = ActivityManager::find<WarActivity>();
    return race && secondsTo(race->getEndTime()) > 0;
}

bool WarfareScene::isOver(bool wasFought)
{
    const auto* race = ActivityManager::find<WarActivity>();
    return !race || secondsTo(wasFought ? race->getEndTime() : race->getActivityEndTime()) < 1;
}

// Closes the screen when the fights end. If the player opens it again for his rewards, it closes when the time to claim them ends.
void WarfareScene::watch()
{
    if (isOver(m_isRace))
        close();
}

void WarfareScene::change(Object*, int code)
{
    if (code >= WarActivity::eventRankings && code <= WarActivity::eventScores)
        showMarks();
    if (code != LoginHandle::eventPlayerReplaced)
        return;
    if (!ActivityManager::find<WarActivity>())
        return close();
    if (m_isRace)
        choose(getPage()); // a new login drops the rankings, so this asks again
    else
        quietly([this] { askForPrizes(); });
}
