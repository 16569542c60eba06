/*
 * Keeps the strip that names the main quest up to date, and leads the player from a task to the
 * place where it is done. The strip takes the first quest of its type from the player and
 * refreshes on entering and on task or login events. A tap goes through jumpScene, which looks up
 * the task's link type in a table of functions; each of these tries to open something and reports
 * whether it did. If so, a banner with the task's description slides into view over the running
 * scene.
 */
#include "scene/task/TaskManager.h"

#include "common/CampaignRules.h"
#include "common/PortSite.h"
#include "decor/BalancedLines.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/PolygonNode.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/building/BuildingChoice.h"
#include "game/building/BuildingSite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/main/MainRequests.h"
#include "game/task/TaskHandler.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/task/Task.h"
#include "scene/task/TaskScene.h"
#include "ui/BobbingMark.h"
#include "ui/BuildScrollView.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

#include <cmath>
#include <map>

using namespace engine;

namespace {

enum Part { Title = 1, Name, Mark, Ground }; // nodes of mainQuestNode.ccbi

constexpr int mainQuest = 6;
constexpr int refitSites[] = { 12, 52 };

// Opens the screen where a task is done. Returns whether anything has opened.
using Way = std::function<bool()>;

// A parameter below 0 means that the screen gets none; 0 is a real parameter, as link 7 uses it.
// The name is kept as a bare pointer, so pass a literal.
Way screen(const char* name, int parameter = -1)
{
    return [=] {
        auto which = parameter < 0 ? nullptr : make<Integer>(parameter);
        return openScreen(name, which.get());
    };
}

// Reports true whatever the event leads to, so jumpScene then shows the banner.
Way event(int code)
{
    return [=] {
        fire(code);
        return true;
    };
}

// Opens a building's screen. If nothing stands on the site yet, the port shows first, where the player sees the building
// rise afterwards.
bool openInPort(const char* name, int site, int type, bool wantsProducts = false)
{
    if (!Global::player->getIsland()->getBuildingByIndex(site))
        fire(MainRequests::eventPort);
    return openBuilding(name, site, type, wantsProducts);
}

Way building(const char* name, int site, int type, bool wantsProducts = false)
{
    return [=] { return openInPort(name, site, type, wantsProducts); };
}

// The building is chosen at each call, not when the table is built, so it follows what the player
// owns by then. If there is none, the fallback site is used; with the default of -1 nothing opens
// and the result is false.
Way best(const char* name, int type, Ref<Building> (*choose)(int type), int otherwise = -1)
{
    return [=] {
        Ref<Building> found = choose(type);
        int site = found ? found->getIndex() : otherwise;
        return site >= 0 && openInPort(name, site, type);
    };
}

// Offers to build a mine on the first free site of the island.
void offerMine(int type)
{
    const Island& island = *Global::player->getIsland();
    const int sites = static_cast<int>(Island::getIndexForBuildType().size());
    // Takes the lowest site that is empty and passes both checks. If no site does, nothing is
    // offered, yet mine still reports true, because the island has been shown.
    for (int site = 0; site < sites; ++site)
        if (!island.getBuildingByIndex(site) && island.checkIndex(site, 0) && island.checkIndexByType(site, type)) {
            // Uranium goes straight to its resource screen with the type; the other mines go to
            // the general building screen, which gets type 0.
            type == Building::Uranium ? openBuilding("ResourceScene", site, type) : openBuilding("CreateBuildingScene", site, 0);
            return;
        }
}

// Opens the player's best mine of this type. If he has none, leads him to a free site on his island.
Way mine(int type)
{
    return [=, open = best("ResourceScene", type, BuildingChoice::highest), goToIsland = event(MainRequests::eventIsland)] {
        if (!open()) {
            // The island comes first, so that the offer to build opens after it.
            goToIsland();
            offerMine(type);
        }
        return true;
    };
}

// Unlike openInPort, this does not offer to build: on an empty site it returns false and the
// player stays where he is.
bool openCommandCentre()
{
    return Global::player->getIsland()->getBuildingByIndex(PortSite::commandCentre)
        && openBuilding("CommandCenterScene", PortSite::commandCentre, Building::CommandCentre);
}

// Must stand before links, which copies it: objects in one file are initialised in order, and a
// later definition would leave an empty function in the table.
const Way refit = best("UpgradeBuildingScene", Building::RefitYard, BuildingChoice::idleFirst);

// Tells the player why the shipyard's screen appears in place of the refit yard's.
bool openConvertedYard(int site)
{
    PromptManager::instance()->addMsgInstance(Global::translate("refit_yard_converted"), PromptManager::timeToRead);
    return openBuilding("ChuanWuScene", site, Building::Shipyard);
}

// Opens the refit yard. If the player has none, he can build it, or convert the shipyard that stands in its place.
bool openRefitYard()
{
    // The first site with a building settles the matter. If refit finds a yard, its screen opens;
    // otherwise what stands here is taken for the shipyard. Site 52 is looked at only if site 12
    // is empty, and a new yard is offered on site 12 when both are.
    for (int site : refitSites)
        if (Global::player->getIsland()->getBuildingByIndex(site))
            return refit() || openConvertedYard(site);
    return openInPort("UpgradeBuildingScene", refitSites[0], Building::RefitYard);
}

// The keys are the link types of the task data. Links 13 and 23 both lead to the refit yard, but
// 13 does nothing without one, while 23 falls back on building or converting. Links 22 and 29
// differ just in the request for products.
const std::map<int, Way> links {
    { 1, screen("OptBindAccountScene") },
    { 2, event(MainRequests::eventPort) },
    { 3, event(MainRequests::eventIsland) },
    { 4, screen("IslandStateScene", 2) },
    { 5, screen("StoryScene") },
    { 6, screen("RuinsCityScene") },
    { 7, screen("IslandStateScene", 0) },
    { 8, event(MainRequests::eventShipyard) },
    { 9, event(MainRequests::eventWorld) },
    { 10, screen("PlayerInfoScene") },
    { 11, event(MainRequests::eventResearch) },
    { 12, screen("StoryScene", CampaignRules::rift) },
    { 13, refit },
    { 14, screen("LabSkillScene") },
    { 15, screen("ChallengeScene") },
    { 16, screen("EquipmentChapterScene") },
    { 17, openCommandCentre },
    { 18, building("ResourceScene", 1, Building::Money) },
    { 19, building("TechnologyScene", PortSite::research, Building::Research) },
    { 20, best("ChuanWuScene", Building::Shipyard, BuildingChoice::idleFirst, PortSite::firstYard) },
    { 21, best("GodownScene", Building::Warehouse, BuildingChoice::highest, PortSite::warehouse) },
    { 22, building("PropBuildingScene", PortSite::workshop, Building::Workshop) },
    { 23, openRefitYard },
    { 24, mine(Building::Metal) },
    { 25, mine(Building::Oil) },
    { 26, mine(Building::Silicon) },
    { 27, mine(Building::Uranium) },
    { 28, building("AdvancedBuildingScene", 13, Building::AdvancementYard) },
    { 29, building("PropBuildingScene", PortSite::workshop, Building::Workshop, true) },
};

} // namespace

Ref<TaskManager> TaskManager::create() { return createNode<TaskManager>(); }

bool TaskManager::init()
{
    if (!Node::init())
        return false;
    m_strip = LayoutReader::read("mainQuestNode.ccbi").root;
    setLabel(*m_strip, Title, Global::translate("main_quest_title"));
    auto area = BuildScrollView::createMenuItem(m_strip.get());
    area->setHandler({ this, &TaskManager::clickMainQuestNode });
    // Kept because the area for taps has to be resized along with the strip whenever the name
    // changes.
    m_area = area;
    bobMark(m_strip->getChildByTag(Mark));
    addChild(m_strip);
    GuideTarget::name("main_quest", *m_strip);
    flushMainQuestNode();
    return true;
}

void TaskManager::onEnter()
{
    GameScreen::onEnter();
    // Reads the quest again on each entry, so that the strip does not rest on what init found.
    flushMainQuestNode();
}

void TaskManager::change(Object*, int code)
{
    if (code == TaskHandler::eventTasks || code == LoginHandle::eventPlayerReplaced)
        flushMainQuestNode();
}

void TaskManager::flushMainQuestNode()
{
    std::vector<Ref<Task>> quests = Global::player->getTaskByType(mainQuest);
    // Null if there is no quest of this type. The strip is hidden then, and clickMainQuestNode
    // counts on a task being set.
    m_task = quests.empty() ? nullptr : quests.front();
    // Until the tutorial is over, only a finished quest shows: what else the player has to do, the tutorial says by itself.
    setVisible(m_task && (m_task->isFinish() || GuideManager::checkGuide()));
    if (!m_task)
        return;
    auto* name = m_strip->getChildByTag<Label>(Name);
    name->setString(Global::translate(m_task->getName()));
    constexpr float gap = 28;
    constexpr float markWidth = 26;
    Node* mark = m_strip->getChildByTag(Mark);
    mark->setVisible(m_task->isFinish());
    // The mark is placed even when hidden, because its position gives the strip's right edge. With
    // the mark at 200 the strip is 226 wide if it shows and 200 if not. The name must be set
    // before this.
    placeBehind(*mark, *name, gap);
    float width = mark->getPositionX() + (mark->isVisible() ? markWidth : 0);
    Node* ground = m_strip->getChildByTag(Ground);
    ground->setContentSize(width, ground->getContentSize().height);
    Size size { width, m_strip->getContentSize().height };
    m_strip->setContentSize(size);
    m_area->setContentSize(size);
}

void TaskManager::clickMainQuestNode()
{
    // A finished quest goes to the task page instead, as does one without a link.
    if (!m_task->isFinish() && m_task->getIsLink())
        return jumpScene(m_task->getSid());
    auto page = make<Integer>(TaskScene::Tasks);
    openScreen("TaskScene", page.get());
}

void TaskManager::jumpScene(int taskSid)
{
    // An unknown task or link type leads to the end of the table, and then nothing happens. The
    // banner waits for a true result, so it is added to the scene that runs after the way has been
    // taken.
    const auto* task = TaskFactory::instance()->getSample<Task>(taskSid);
    auto way = task ? links.find(task->getLinkType()) : links.end();
    if (way != links.end() && way->second())
        showTaskInfoNode(*task);
}

void TaskManager::showTaskInfoNode(const Task& task)
{
    constexpr float slideTime = 0.5f;
    // Weak, so that a banner already removed with its window is not kept alive; lock then gives
    // null.
    static Weak<Node> shown; // the banner shown last; it slides up into view, and down again
    auto sink = [](Node& banner) {
        // Moves the banner down by its own height and then removes its parent, the clipping
        // window, which takes the banner along.
        return sequence(
            moveTo(slideTime, { 0, -banner.getContentSize().height }), call([](Node* node) { node->getParent()->removeFromParent(); }));
    };
    float wait = 0;
    if (Ref<Node> before = shown.lock(); before && before->isRunning()) {
        // Cancels the rest of the old banner's own sequence, so that it sinks now. The new one
        // waits for the 0.5 seconds that this takes.
        before->stopAllActions();
        before->runAction(sink(*before));
        wait = slideTime;
    }
    auto label = Label::create(Global::translate(task.getDescription()), "Helvetica", 20, { 500, 0 });
    balanceLines(*label);
    Size size { 640, std::floor(label->getContentSize().height) + 36 };
    auto banner = NineSlice::createWithSpriteFrameName("scale9_ty_prompt_border.png");
    banner->setContentSize(size);
    banner->setAnchorPoint(0, 0);
    // Starts just below the window, which clips it, so it is out of sight until it rises.
    banner->setPosition(0, -size.height);
    label->setPosition(size.width / 2, size.height / 2);
    banner->addChild(label);
    auto window = ClipNode::create(PolygonNode::create({ { 0, 0 }, { size.width, 0 }, { size.width, size.height }, { 0, size.height } }));
    window->setContentSize(size);
    window->setAnchorPoint(0.5f, 0.5f);
    window->setPosition(320, 210);
    window->addChild(banner);
    Director::instance().getRunningScene()->addChild(window, ZOrder::notices);
    // Without an older banner this takes 4 seconds in all: 0.5 up, 3 at rest and 0.5 down. The
    // wait makes it 4.5. The banner's size must be set by now, since sink reads its height at
    // once.
    banner->runAction(sequence(delay(wait), moveTo(slideTime, {}), delay(3), sink(*banner)));
    shown = banner;
}
