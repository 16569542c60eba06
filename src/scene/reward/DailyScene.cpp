/*
 * Gathers the daily rewards as pages of one screen, described by the entries of RewardTab::all.
 * init picks the page to show and gives showTabs to keepFresh; showTabs marks the pages with
 * something to take and rebuilds the captions when the limited gifts come or go.
 */
#include "scene/reward/DailyScene.h"

#include "classLoad/ClassLoader.h"
#include "game/main/MainRequests.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/reward/DailyRewards.h"
#include "scene/reward/RewardTab.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<DailyScene> dailyScene("DailyScene");

// The position of a tab is its Page number. Limited stands last, so the others keep their numbers
// when its caption is left out.
constexpr RewardTab::Id tabs[] { RewardTab::Login, RewardTab::Activation, RewardTab::Limited };

} // namespace

bool DailyScene::init()
{
    if (!PagedScreen::init("daily_scene_title"))
        return false;
    DailyRewardHandler::renewTasks(true);
    m_hasLimited = !DailyRewards::hasLimitedAward(); // the opposite of the truth, so that showTabs() places the tabs
    chooseWhatWaits();
    keepFresh(Ref<Node>(this), [this](Node&) { showTabs(); });
    return true;
}

// Shows the first page with something to take, or else the day's tasks.
void DailyScene::chooseWhatWaits()
{
    const auto* waiting = std::ranges::find_if(tabs, [](RewardTab::Id tab) { return RewardTab::all[tab].waits(); });
    choose(waiting == std::end(tabs) ? SecondPage : static_cast<Page>(waiting - std::begin(tabs)));
}

void DailyScene::change(Object*, int code)
{
    // Way 4 of gotoTaskScene fires this event to ask for the world, and the screen then closes.
    if (code == MainRequests::eventWorld)
        close();
}

void DailyScene::showTabs()
{
    if (m_hasLimited != DailyRewards::hasLimitedAward()) {
        m_hasLimited = !m_hasLimited;
        std::vector<const char*> captions;
        for (RewardTab::Id tab : tabs)
            if (RewardTab::all[tab].isOffered())
                captions.push_back(RewardTab::all[tab].caption);
        setCaptions(captions);
        // The third page has just lost its tab, so another must be chosen.
        if (!m_hasLimited && getPage() == ThirdPage)
            chooseWhatWaits();
    }
    for (Page page : { FirstPage, SecondPage, ThirdPage })
        showMark(page, RewardTab::all[tabs[page]].waits());
}

Ref<Node> DailyScene::makePage(Page page)
{
    Ref<Node> node = RewardTab::all[tabs[page]].makePage(pageSize());
    node->setPosition(listLeft, 12);
    return node;
}
