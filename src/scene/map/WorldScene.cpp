#include "scene/map/WorldScene.h"

#include "client/ClientHelpers.h"
#include "client/TcpConnectProducer.h"
#include "common/ServerPort.h"
#include "decor/TransMaker.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/OnTop.h"
#include "engine/base/Log.h"
#include "engine/draw/ColorLayer.h"
#include "game/alliance/Alliance.h"
#include "game/boss/WorldBossHandler.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/guide/GuideDisplay.h"
#include "game/guide/GuideManager.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/map/IslandBlock.h"
#include "game/port/IslandPushes.h"
#include "game/settings/OptionHandler.h"
#include "game/shop/IslandMoveHandle.h"
#include "sample/island/StayEvent.h"
#include "sample/role/Player.h"
#include "scene/main/MainScene.h"
#include "scene/main/ShortcutList.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr int actionBlock = 3001;
constexpr Point viewPlace { 0, 185 };
constexpr int viewPriority = -118;
constexpr Color4 deepSea { 27, 90, 120, 255 };

constexpr int blockWidth = 9;
constexpr int blockHeight = 13;
constexpr int quietTime = 200; // a question is sent only if the view hasn't moved on for so many milliseconds
constexpr float askAgain = 0.25f;
// The map ignores changes of unknown cells that are more than this many columns or rows from the middle of the view: it
// asks for them when the player gets there.
constexpr int nearby = 7;

constexpr int ringDelay = 100; // milliseconds until the busy ring shows on the map
constexpr int usualRingDelay = 1000;

// The block of cells that a request asks for, so that its answer can be told from others.
struct AskedBlock : Integer {
    explicit AskedBlock(std::array<int, 3> block)
        : Integer(actionBlock)
        , block(block)
    {
    }
    std::array<int, 3> block;
};

} // namespace

bool WorldScene::init()
{
    if (!Layer::init())
        return false;
    m_map = Node::create();
    m_map->setContentSize(columns * cellWidth, rows * cellHeight);
    m_mapView = ScrollView::create(TransMaker::transSize(640, 660), m_map);
    m_mapView->setPosition(viewPlace);
    m_mapView->setTouchPriority(viewPriority);
    m_mapView->setInsetRatio(0);
    m_mapView->setBounceable(false);
    m_mapView->setDecelerationRate(0.75f);
    Size view = m_mapView->getViewSize();
    addChild(ColorLayer::create(deepSea));
    addChild(m_mapView, 1, scrollViewTag);
    m_rowsAround = static_cast<int>(std::ceil(view.height / 2 / cellHeight));
    m_columnsAround = static_cast<int>(std::ceil(view.width / 2 / cellWidth));

    makeBorder(); // also loads the pictures that the rest of the map needs
    m_clouds = CloudLayer::create();
    m_clouds->touchRect = { viewPlace, view };
    m_clouds->windVelocity = { 16, 5 }; // fast enough that no cloud hides an island for long
    if (!GuideDisplay::isLeading()) // the first clouds would hide what the tutorial shows
        m_clouds->resetAndAddInitClouds();
    addChild(m_clouds, 1000, 1001);

    m_sea.emplace(*m_map);
    m_cells.emplace(
        *m_map, *m_mapView, MenuItem::Handler(this, &WorldScene::choiceIsland), MenuItem::Handler(this, &WorldScene::choiceWater));
    m_fleets.emplace(*m_map);
    m_mapView->setDelegate(this);
    mainTown();
    return true;
}

// Asks for all islands anew after another scene was shown, since the map hears no news then.
void WorldScene::onEnter()
{
    GameScreen::onEnter();
    if (std::exchange(m_wasAway, false))
        flushWorldScene();
}

void WorldScene::onExit()
{
    m_wasAway = true;
    GameScreen::onExit();
}

void WorldScene::setVisible(bool visible)
{
    Layer::setVisible(visible);
    if (m_mapView)
        m_mapView->setTouchEnabled(visible);
}

Point WorldScene::centreOf(int cell)
{
    return { (static_cast<float>(getColByindex(cell)) + 0.5f) * cellWidth,
        (static_cast<float>(rows - getRowByindex(cell)) - 0.5f) * cellHeight };
}

void WorldScene::focus(int column, int row)
{
    Point middle = centreOf(indexOf(std::clamp(column, 0, columns - 1), std::clamp(row, 0, rows - 1)));
    Size view = m_mapView->getViewSize();
    Point least = m_mapView->getMinContainerOffset();
    m_mapView->setContentOffset(
        { std::clamp(view.width / 2 - middle.x, least.x, 0.f), std::clamp(view.height / 2 - middle.y, least.y, 0.f) });
}

int WorldScene::getCentre() const
{
    Point middle = m_mapView->getVisibleContent().centre();
    int column = static_cast<int>(middle.x) / cellWidth;
    int row = static_cast<int>(m_map->getContentSize().height - middle.y) / cellHeight;
    return indexOf(std::clamp(column, 0, columns - 1), std::clamp(row, 0, rows - 1));
}

// Calls `visit` for each cell in view until it returns false. False if a call has returned false.
template <class Visit> bool WorldScene::eachCellInSight(Visit visit) const
{
    auto firstOf = [](int centre, int around, int count) { return std::clamp(centre - around, 0, count - 2 * around - 1); };
    int top = firstOf(getRowByindex(m_centerIndex), m_rowsAround, rows);
    int left = firstOf(getColByindex(m_centerIndex), m_columnsAround, columns);
    for (int row = top; row <= top + 2 * m_rowsAround; ++row)
        for (int column = left; column <= left + 2 * m_columnsAround; ++column)
            if (!visit(indexOf(column, row)))
                return false;
    return true;
}

void WorldScene::showSceneByLocation(int cell)
{
    int row = std::min(getRowByindex(cell), rows - 1 - m_rowsAround);
    int column = std::min(getColByindex(cell), columns - 1 - m_columnsAround);
    m_centerIndex = indexOf(column, row);
    if (!eachCellInSight([this](int seen) { return m_islandCache.contains(seen); }))
        return getIslandInfoIfNeeded(
            indexOf(std::max(column - blockWidth / 2, 0), std::max(row - blockHeight / 2, 0)), blockWidth, blockHeight);
    bool isTutorial = !GuideManager::checkGuide();
    if (isTutorial)
        addGuideIsland();
    m_cells->collate(m_centerIndex);
    eachCellInSight([this](int seen) {
        if (!m_cells->hasIsland(seen))
            m_cells->draw(seen, islandOn(seen));
        return true;
    });
    if (MenuItem* island = isTutorial ? m_cells->getIsland(guideIslandCell()) : nullptr)
        GuideTarget::name("guide_island", *island);
}

// The cell of the island to which the tutorial sends the first fleet.
int WorldScene::guideIslandCell()
{
    int home = Global::player->getIsLandIndex();
    return indexOf(getColByindex(home) + 1, getRowByindex(home) - 1);
}

void WorldScene::addGuideIsland()
{
    auto known = m_islandCache.find(guideIslandCell());
    if (known == m_islandCache.end())
        return;
    if (Ref<PreviewIsland> island = GuideManager::createGuideIsland()) {
        island->setIndex(known->first);
        known->second = island;
    }
}

// Asks nothing while the player scrolls fast, since he would be elsewhere when the answer comes.
void WorldScene::getIslandInfoIfNeeded(int start, int width, int height)
{
    if (!Global::isConnected()) // the next login makes the map ask
        return;
    std::int64_t now = client::currentTimeMillis();
    std::int64_t last = std::exchange(m_lastRequestTime, now);
    if (last != 0 && now - last < quietTime) {
        unschedule(&WorldScene::askInQuiet);
        return scheduleOnce(&WorldScene::askInQuiet, askAgain);
    }
    std::array<int, 3> block { start, width, height };
    if (!m_requestedBlocks.insert(block).second)
        return;
    client::IoBuffer request = islandBlockRequest(start, width, height);
    AnimationLayer::instance()->setDelayTime(ringDelay);
    Global::handle->access(Global::connect.get(), ServerPort::map, &request, this, make<AskedBlock>(block));
    AnimationLayer::instance()->setDelayTime(usualRingDelay);
}

void WorldScene::askInQuiet()
{
    if (!isVisible()) // the map asks anew when it is shown again
        return;
    m_lastRequestTime = 0; // lets `updateScene` ask at once
    updateScene();
}

// Asks once more by itself if the answer was lost and no cell in view is known: an empty map makes nobody scroll.
void WorldScene::askOnceMore()
{
    constexpr float pause = 3;
    const bool isEmpty = eachCellInSight([this](int seen) { return !m_islandCache.contains(seen); });
    if (isEmpty && !std::exchange(m_hasAskedOnceMore, true))
        scheduleOnce(&WorldScene::askInQuiet, pause);
}

void WorldScene::takeBlock(client::ActionEvent& event)
{
    m_hasAskedOnceMore = false;
    client::IoBuffer* answer = event.reply();
    for (int i = answer->limitCount(answer->readUnsignedByte(), 8); i > 0 && !answer->hasFailed(); --i)
        if (Ref<PreviewIsland> island = PreviewIsland::bytesReadPreviewIsland(answer); island && !answer->hasFailed())
            m_islandCache[island->getIndex()] = island;
    // Notes cells that the answer leaves out as open water, or the map would ask for them again and again.
    if (auto* asked = as<AskedBlock>(event.action())) {
        auto [start, width, height] = asked->block;
        for (int row = getRowByindex(start); row < std::min(getRowByindex(start) + height, rows); ++row)
            for (int column = getColByindex(start); column < std::min(getColByindex(start) + width, columns); ++column)
                m_islandCache.try_emplace(indexOf(column, row));
    }
    if (!answer->hasFailed())
        m_fleets->updateTheMovingLinesWithData(answer);
    showSceneByLocation(m_centerIndex);
}

void WorldScene::takeIsland(client::IoBuffer& buffer)
{
    Ref<PreviewIsland> island = PreviewIsland::bytesReadPreviewIsland(&buffer);
    if (!island || buffer.hasFailed())
        return;
    if (m_miniMap->isChangedBy(*island))
        quietly(MiniMap::askForBosses);
    int cell = island->getIndex();
    bool isNear = std::abs(getRowByindex(cell) - getRowByindex(m_centerIndex)) <= nearby
        && std::abs(getColByindex(cell) - getColByindex(m_centerIndex)) <= nearby;
    if (!isNear && !m_islandCache.contains(cell))
        return;
    Ref<PreviewIsland> before = std::exchange(m_islandCache[cell], island);
    m_cells->removeIsland(cell);
    showSceneByLocation(m_centerIndex);
    if (!before)
        return;
    if (before->getType() != island->getType() || before->getIsPlayer() != island->getIsPlayer())
        Global::globalListenerList->changeI(this, eventCellLeft, cell);
    else if (before->getState() != island->getState())
        Global::globalListenerList->changeII(this, IslandPushes::eventProtection, cell, island->getState());
}

void WorldScene::forgetIslands()
{
    m_islandCache.clear();
    m_requestedBlocks.clear(); // questions on a lost connection are never answered
    m_hasAskedOnceMore = false;
    m_cells->clearIsland();
}

void WorldScene::reload(int cell)
{
    forgetIslands();
    focus(getColByindex(cell), getRowByindex(cell));
    updateScene();
    showCoordinates(cell);
    scrollOver(m_mapView.get());
}

void WorldScene::flushWorldScene() { reload(m_centerIndex); }

// Loads the islands in view anew, since the colours of players' names have changed. A hidden map does so when it is
// shown.
void WorldScene::flushNames()
{
    if (!isVisible())
        return;
    forgetIslands();
    updateScene();
}

PreviewIsland* WorldScene::islandOn(int cell) const
{
    auto found = m_islandCache.find(cell);
    return found == m_islandCache.end() ? nullptr : found->second.get();
}

void WorldScene::action(client::ActionEvent& event)
{
    bool isBlock = event.actionId() == actionBlock;
    if (isBlock)
        m_requestedBlocks.clear();
    if (!event.reply()) {
        if (isBlock)
            askOnceMore();
        return tellFailure(event);
    }
    if (isBlock)
        takeBlock(event);
    else
        showTapped(event);
}

void WorldScene::showAlly(const std::string& name, bool isAlly)
{
    for (const auto& [cell, island] : m_islandCache) {
        if (!island || !island->getIsPlayer() || island->getName() != name)
            continue;
        island->setIsAlly(isAlly);
        m_cells->showAlly(cell, isAlly);
    }
}

void WorldScene::change(Object* source, int code)
{
    switch (code) {
    case LoginHandle::eventLoaded:
        forgetIslands();
        m_fleets->clear(); // some may have come home meanwhile; the others are told again with the islands
        updateScene();
        if (m_miniMap->isOpen())
            quietly(MiniMap::askForBosses);
        return flushLocationArrow(); // the player's home may have moved
    case OptionHandler::eventTitles:
        return flushWorldScene();
    case MainScene::eventWorldShown:
        m_miniMap->close();
        return flushLocationArrow();
    case OptionHandler::eventArrow:
        return flushLocationArrow();
    case MovingLine::eventArrived:
        return m_fleets->remove(as<MovingLine>(source));
    case Alliance::eventJoined:
    case Alliance::eventLeft:
    case Alliance::eventDismissed:
    case Alliance::eventWars:
        return flushNames();
    case Alliance::eventMemberAdded:
    case Alliance::eventMemberRemoved:
        return showAlly(textOf(source), code == Alliance::eventMemberAdded);
    }
}

void WorldScene::changeI(Object*, int code, int value)
{
    switch (code) {
    case eventJump:
        return jumpTo(value);
    case Alliance::eventEnemyAdded:
    case Alliance::eventEnemyRemoved:
        // The player declares enemies on another screen. If he looks at the map, somebody else has declared this one, and the view stays
        // where it is.
        if (!isMainScreenCovered())
            return flushNames();
        [[fallthrough]];
    case IslandMoveHandle::eventMoved:
    case PlayerPushes::eventRenamed:
        reload(value);
        return iconBlink(value);
    case ShortcutList::eventFolded:
        return m_searchButton->setVisible(value == 0 || getContentSize().height > 960);
    }
}

void WorldScene::changeII(Object*, int code, int cell, int state)
{
    if (code != IslandPushes::eventProtection)
        return;
    if (PreviewIsland* island = islandOn(cell))
        island->setState(state);
    m_cells->showProtection(cell, state == 1);
}

void WorldScene::changeO(Object* source, int code, Object* object)
{
    auto* buffer = as<client::IoBuffer>(object);
    switch (code) {
    case IslandPushes::eventIsland:
        if (buffer)
            takeIsland(*buffer);
        return;
    case IslandPushes::eventFleets:
        if (buffer)
            m_fleets->updateTheMovingLinesWithData(buffer);
        return;
    case PlayerEvent::eventAdded:
    case PlayerEvent::eventRemoved:
        if (auto* stay = as<StayEvent>(object); stay && (code == PlayerEvent::eventRemoved || !stay->isCoverEvent()))
            m_cells->showOwnFleet(stay->getTargetIndex(), code == PlayerEvent::eventAdded);
        return;
    case WorldBossHandler::eventBosses:
        if (auto* bosses = as<Array>(object))
            m_miniMap->showBosses(*bosses, as<Integer>(source) && as<Integer>(source)->value != 0);
        return;
    }
}
