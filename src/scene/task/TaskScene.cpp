/*
 * Puts three pages of tasks behind one row of tabs and shows one of them at a time. init builds
 * all three and picks the first to show; from then on a tab only switches visibility, through
 * choicePage. Game events arrive in change, which has flush renew the pages and then the badges on
 * the tabs.
 */
#include "scene/task/TaskScene.h"

#include "classLoad/ClassLoader.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/task/TaskHandler.h"
#include "sample/role/Player.h"
#include "scene/Tabs.h"
#include "ui/BobbingMark.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<TaskScene> taskScene("TaskScene");

constexpr float headHeight = 124; // height of the title and the tabs
constexpr Point corner { listLeft, 10 };

// Nodes of taskBorder.ccbi
constexpr int titleLabel = 3;
constexpr int tabMenu = 5;
// Indexed by Page, so the rows must keep the enum's order: Daily is 1, which gives item 12 in the
// menu, label 7 and badge 9. Labels and badges are looked up from m_root, the items through
// tabMenu.
constexpr struct {
    int tab;
    int label;
    int badge;
    const char* caption;
} tabs[] = { { 11, 6, 8, "taskPage" }, { 12, 7, 9, "dailyTaskPage" }, { 33, 70, 90, "achievement" } };

} // namespace

void TaskScene::open(Object* page)
{
    if (!init())
        return;
    // init has already chosen a page by its rewards; a given Integer replaces that choice, so 2
    // opens Achievements.
    if (auto* wanted = as<Integer>(page))
        choicePage(static_cast<Page>(wanted->value));
    slideIn();
}

bool TaskScene::init()
{
    if (!SlidingScreen::init("taskBorder.ccbi"))
        return false;
    setLabel(*m_root, titleLabel, Global::translate("task"));
    for (const auto& tab : tabs) {
        setLabel(*m_root, tab.label, Global::translate(tab.caption));
        bobMark(m_root->getChildByTag(tab.badge));
    }

    // Leaves 10 points below a page and 8 between it and the head: a screen 852 high gives 852 -
    // 124 - 10 - 8 = 710.
    Size size { listWidth, getContentSize().height - headHeight - corner.y - 8 };
    m_tasks = createNode<MainTaskPage>(size);
    m_daily = createNode<DailyTaskPage>(size);
    m_achievements = createNode<AchievementPage>(size);
    for (const Ref<Node>& page : { Ref<Node>(m_tasks), Ref<Node>(m_daily), Ref<Node>(m_achievements) }) {
        page->setPosition(corner);
        addChild(page);
    }
    flush();
    // The first page with a reward wins, in the order of the tabs. With rewards in both Daily and
    // Achievements, Daily opens; with none, Tasks.
    choicePage(m_tasks->hasReward() ? Tasks : m_daily->hasReward() ? Daily : AchievementPage::hasReward() ? Achievements : Tasks);
    return true;
}

MenuItem::Handler TaskScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &TaskScene::close } }, { "choiceTaskPage", [this](Object*) { choicePage(Tasks); } },
            { "choiceDailyTaskPage", [this](Object*) { choicePage(Daily); } },
            { "choiceAchievementPage", [this](Object*) { choicePage(Achievements); } } });
}

void TaskScene::choicePage(Page page)
{
    Node* pages[] = { m_tasks.get(), m_daily.get(), m_achievements.get() };
    for (int other = Tasks; other <= Achievements; ++other) {
        pages[other]->setVisible(other == page);
        markTab(*m_root->getChildByPath<MenuItem>({ tabMenu, tabs[other].tab }), other == page);
    }
    if (page == Achievements)
        m_achievements->chooseWithReward();
}

void TaskScene::flush()
{
    // Hidden pages are renewed too, since choicePage doesn't do it when they come into sight.
    m_tasks->flush();
    m_daily->flush();
    m_achievements->flush();
    bool rewards[] = { m_tasks->hasReward(), m_daily->hasReward(), AchievementPage::hasReward() };
    for (int page = Tasks; page <= Achievements; ++page)
        m_root->getChildByTag(tabs[page].badge)->setVisible(rewards[page]);
}

void TaskScene::change(Object*, int code)
{
    if (code == TaskHandler::eventTasks || code == LoginHandle::eventPlayerReplaced || code == Player::eventVipLevel
        || code == Player::eventLevelUp)
        flush();
    if (code == PlayerPushes::eventAchievementClaimed)
        m_achievements->celebrate();
}
