/*
 * Runs a small sea map in a panel that slides between an open and a closed place. The constructor
 * adds the home marker and a chart that turns taps into cells, then closes the panel. Every change
 * between open and closed passes through setOpen, which also stops a running slide, so callers
 * start their own movement after it. Boss markers arrive through showBosses and are kept by cell;
 * a tap on one of them or on the chart ends in the same jump callback.
 */
#include "scene/map/MiniMap.h"

#include "common/IslandKind.h"
#include "common/MapGrid.h"
#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/boss/WorldBossHandler.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/island/PreviewIsland.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr int viewMarker = 2;
constexpr float slideTime = 0.5f;

Point openPlace() { return TransMaker::transPoint(170, 440, 1); } // where the open map lies, below the main quest
Point closedPlace() { return TransMaker::transPoint(170, 854, 1); }

// From cells to points of the panel: 300 points show 600 cells.
Point placeOf(int column, int row) { return { static_cast<float>(column) / 2, static_cast<float>(MapGrid::rows - row) / 2 }; }

// The small map itself. A tap moves the view to the tapped place, and never reaches what lies below the map.
class Chart : public Layer {
public:
    using Layer::init;
    bool init(std::function<void(int cell)> jump)
    {
        constexpr Point middle { 150, 150 };
        m_jump = std::move(jump);
        if (!Layer::init())
            return false;
        setContentSize({ 324, 324 }); // the map's size with its frame
        setPosition(middle - Point { 162, 162 });
        takeTouches(Menu::defaultTouchPriority);
        return true;
    }
    // The check of the ancestors matters because closing hides the panel, not this layer itself.
    bool ccTouchBegan(Touch& touch) override { return isVisibleWithAncestors() && isHit(touch); }
    void ccTouchEnded(Touch& touch) override
    {
        constexpr int finger = 20;
        Point way = touch.getLocation() - touch.getStartLocation();
        // A finger that has moved more than 20 points either way was dragging, not tapping, so the
        // view stays.
        if (!isHit(touch) || std::abs(way.x) > finger || std::abs(way.y) > finger)
            return;
        // Measured in the panel, where the markers lie too, and not in this layer, whose origin is
        // shifted by the frame.
        Point place = getParent()->toNode(touch.getLocation());
        int column = std::clamp(static_cast<int>(place.x * 2), 0, MapGrid::columns - 1);
        // Undoes placeOf: with 600 rows, row 200 lies at y 200, and 600 - 400 gives 200 again. The
        // clamp turns taps on the frame into cells at the edge; y 0 would otherwise give row 600.
        int row = std::clamp(MapGrid::rows - static_cast<int>(place.y * 2), 0, MapGrid::rows - 1);
        m_jump(MapGrid::indexOf(column, row));
    }

private:
    bool isHit(const Touch& touch) const { return Rect { {}, getContentSize() }.contains(toNode(touch.getLocation())); }

    std::function<void(int cell)> m_jump;
};

void showOn(Node& marker, int cell) { marker.setPosition(placeOf(MapGrid::getColByindex(cell), MapGrid::getRowByindex(cell))); }

} // namespace

MiniMap::MiniMap(Node& panel, MenuItem& button, std::function<void(int cell)> jump)
    : m_panel(panel)
    , m_button(button)
    , m_jump(std::move(jump))
{
    m_panel.getChildByTag(viewMarker)->setZOrder(9999);
    m_home = Sprite::createWithSpriteFrameName("mini_home.png");
    m_panel.addChild(m_home);
    // The negative order keeps the chart below the markers.
    m_panel.addChild(createNode<Chart>(m_jump), -1);
    close();
}

void MiniMap::setOpen(bool isOpen)
{
    m_isOpen = isOpen;
    if (isOpen)
        m_button.selected();
    else
        m_button.unselected();
    // Without this, the hide at the end of a closing slide would still run after a quick second
    // tap and hide the map just opened.
    m_panel.stopAllActions();
}

void MiniMap::toggle()
{
    setOpen(!m_isOpen);
    if (!m_isOpen) {
        m_panel.runAction(sequence(moveTo(slideTime, closedPlace()), hide()));
        return;
    }
    if (Global::isConnected()) // else the next login makes the sea ask
        askForBosses();
    // Placed at each opening, since the home island may have moved in the meantime.
    showOn(*m_home, Global::player->getIsLandIndex());
    m_panel.setVisible(true);
    m_panel.runAction(moveTo(slideTime, openPlace()));
}

void MiniMap::askForBosses()
{
    make<WorldBossHandler>()->getBossDataFromServier();
    make<WorldBossHandler>()->getNianDataFromServier();
}

bool MiniMap::isChangedBy(const PreviewIsland& island) const
{
    // The known cells are needed for a boss that has gone: the island's new type no longer tells
    // that one was there, but its marker does.
    return m_isOpen
        && (island.getType() == IslandKind::seaBoss || island.getType() == IslandKind::nian || m_bosses.contains(island.getIndex()));
}

void MiniMap::close()
{
    // Must come before the panel is placed, or a slide still running would carry it on.
    setOpen(false);
    m_panel.setVisible(false);
    m_panel.setPosition(closedPlace());
}

void MiniMap::showView(int cell) { showOn(*m_panel.getChildByTag(viewMarker), cell); }

void MiniMap::showBosses(const Array& bosses, bool areWorldBosses)
{
    // Empties m_bosses as well as the panel, or the check for known cells below would skip bosses
    // that are still there.
    if (areWorldBosses)
        for (const auto& [cell, marker] : std::exchange(m_bosses, {}))
            marker->removeFromParent();
    for (const Ref<Object>& entry : bosses) {
        auto* boss = as<WorldBossHandler::BossItem>(entry);
        int cell = boss ? MapGrid::indexOf(boss->x, boss->y) : 0;
        // Cell 0 stands in for an entry of another type, which is dropped here before its cell is
        // used. A cell that already has a marker keeps it.
        if (!boss || boss->kind != WorldBossHandler::BossItem::onMap || m_bosses.contains(cell))
            continue;
        auto* island = IslandFactory::instance()->getSample<PreviewIsland>(boss->islandSid);
        bool isNian = island && island->getType() == IslandKind::nian;
        auto marker = MenuItemSprite::create(Sprite::createWithSpriteFrameName(isNian ? "nian.png" : "mini_boss.png"), nullptr, nullptr,
            [jump = m_jump, cell](Object*) { jump(cell); });
        marker->setAnchorPoint(0.5f, 0.5f);
        marker->setPosition(placeOf(boss->x, boss->y));
        auto menu = Menu::createWithItem(marker);
        m_panel.addChild(menu, 1);
        // Keeps the menu rather than the marker inside it, so that removing the entry's node takes
        // both off the panel.
        m_bosses[cell] = menu;
    }
}
