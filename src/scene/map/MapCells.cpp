/*
 * Builds and removes the nodes of map cells and keeps them in two tables keyed by cell, one for
 * islands and one for the buttons on the water. Drawing gives a cell its water button and, where
 * there is something to show, an island whose picture goes into the island menu while its plate
 * and label go straight onto the map. The mark methods look up a drawn island and change its nodes
 * in place. Collating drops whatever lies far from the centre, and a later draw builds it again.
 */
#include "scene/map/MapCells.h"

#include "common/IslandKind.h"
#include "common/MapGrid.h"
#include "decor/TextSpriteCache.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/file/Settings.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/island/PreviewIsland.h"
#include "sample/island/StayEvent.h"
#include "sample/role/Player.h"
#include "scene/Picture.h"
#include "scene/alliance/BannerNode.h"
#include "scene/social/TittleSystemScene.h"

#include <algorithm>
#include <cstdlib>

using namespace engine;

namespace {

constexpr int itemOrder = 100;
constexpr int plateOrder = 100;
constexpr int labelOrder = 101;
constexpr int farAway = 7; // cells that lie more than so many columns or rows away are removed
constexpr int protectionTag = 20000;
constexpr int allyTag = 3005;
constexpr int flagTag = 3006;
constexpr float fadeTime = 0.5f;
constexpr float textSize = 18;

constexpr const char* levelPlate = "build_level_border.png";
constexpr const char* ownFleetPlate = "build_level_border1.png";

// Gives the lower left corner of the cell. Rows count downwards but the map's y grows upwards, so
// row 0 gets the largest y and the last row gets 0.
Point cornerOf(int cell)
{
    return { static_cast<float>(MapGrid::getColByindex(cell) * MapGrid::cellWidth),
        static_cast<float>((MapGrid::rows - 1 - MapGrid::getRowByindex(cell)) * MapGrid::cellHeight) };
}

// An island's place on the map. Islands lie a little beside the middle of their cells, or they would look like a
// chessboard.
Point placeOf(int cell, const PreviewIsland& island)
{
    constexpr int across = 25, up = 15;
    if (island.getIsPlayer() && !island.getCamouflage())
        return cornerOf(cell); // homes lie exactly in their cells, since fleets' routes begin and end there
    // The shift is computed from the cell alone, so an island keeps its place whenever it is drawn
    // again. It ranges from -12 to 12 across and from -7 to 7 up. For cell 1, chance is 10368889:
    // 10368889 % 25 - 12 = 2 and 10368889 / 25 % 15 - 7 = -2. The unsigned product may wrap, and
    // the shift by 8 bits leaves a number that fits an int without a sign.
    int chance = static_cast<int>(static_cast<unsigned>(cell) * 2654435761u >> 8);
    return cornerOf(cell) + Point { static_cast<float>(chance % across - across / 2), static_cast<float>(chance / across % up - up / 2) };
}

bool isFar(int cell, int centre)
{
    // Rows and columns are tested separately, so what stays is a square of up to 15 by 15 cells
    // around the centre.
    return std::abs(MapGrid::getRowByindex(cell) - MapGrid::getRowByindex(centre)) > farAway
        || std::abs(MapGrid::getColByindex(cell) - MapGrid::getColByindex(centre)) > farAway;
}

// The picture behind a player's name. A war between the alliances shows first, whatever else he is to the player.
const char* namePlate(const PreviewIsland& island)
{
    if (island.getIsAllDeclare())
        return "ty_122.png";
    if (island.getIsAllEnemy())
        return "ty_124.png";
    if (island.getPlayerSid() == Global::player->getId())
        return "ty2_backGround.png";
    return island.getIsAlly() ? "ty_123.png" : "ty_89.png";
}

// Shows the player's flag on an island where a fleet of his stays.
void showFlag(Node& island, bool isShown)
{
    // The old flag goes first, so repeated calls never stack two flags.
    island.removeChildByTag(flagTag);
    if (!isShown)
        return;
    auto flag = Sprite::createWithSpriteFrameName("own_flag.png");
    flag->setAnchorPoint(0.5f, 0);
    flag->setPosition(island.getContentSize().width / 2, island.getContentSize().height * 0.6f);
    island.addChild(flag, 1, flagTag);
}

bool hasOwnFleet(int cell)
{
    // Only fleets that stay count; other events with the same target are passed over.
    return std::ranges::any_of(Global::player->getIsland()->getActionFleet(),
        [cell](const Ref<AttackEvent>& event) { return as<StayEvent>(event) && event->getTargetIndex() == cell; });
}

} // namespace

MapCells::MapCells(Node& map, ScrollView& view, MenuItem::Handler tapIsland, MenuItem::Handler tapWater)
    : m_map(map)
    , m_tapIsland(std::move(tapIsland))
    , m_tapWater(std::move(tapWater))
    , m_islandMenu(CCScrollMenu::create())
    , m_waterMenu(CCScrollMenu::create())
{
    // Both menus get order 1, so the order of adding is all that sets them apart: water first,
    // islands after it.
    for (const Ref<CCScrollMenu>& menu : { m_waterMenu, m_islandMenu }) {
        menu->setContentSize(map.getContentSize());
        menu->setAnchorPoint(0, 0);
        map.addChild(menu, 1);
        view.registerMenuDelegate(menu.get());
    }
    m_islandMenu->setTag(menuTag);
}

// An island already drawn in this cell must be removed first: the new entry would replace the old
// one, whose nodes would stay on the map with nothing left to find them by.
void MapCells::draw(int cell, const PreviewIsland* island)
{
    Point corner = cornerOf(cell);
    // A reference into the table, so the assignment below stores the button. A cell that already
    // has one keeps it.
    Ref<MenuItem>& water = m_water[cell];
    if (!water) {
        water = MenuItem::create(m_tapWater);
        water->setContentSize(MapGrid::cellWidth, MapGrid::cellHeight);
        water->setAnchorPoint(0, 0);
        water->setPosition(corner);
        m_waterMenu->addChild(water, itemOrder, cell);
    }
    // A player's island is drawn even if its type is open water.
    if (!island || (island->getType() == IslandKind::openWater && !island->getIsPlayer()))
        return;
    Ref<Sprite> picture = Sprite::createWithSpriteFrameName(pictureOr(island->getStyle(), "world_island_1.png"));
    auto button = MenuItemSprite::create(picture, nullptr, nullptr, m_tapIsland);
    button->setAnchorPoint(0, 0);
    button->setPosition(placeOf(cell, *island));
    // A camouflaged player's island counts as one without a name, so it gets a level plate and is
    // placed like other islands.
    Island drawn { button, nullptr, nullptr, island->getType(), island->getIsPlayer() && !island->getCamouflage() };
    if (drawn.hasName)
        addName(drawn, cell, *island);
    else
        addLevel(drawn, cell, *island);
    m_map.addChild(drawn.plate, plateOrder);
    m_map.addChild(drawn.label, labelOrder);
    // Islands of type open water, which can only be players' here, appear at once; the others fade
    // in.
    if (island->getType() != IslandKind::openWater) {
        button->setOpacity(0);
        button->runAction(fadeIn(fadeTime));
    }
    m_islandMenu->addChild(button, itemOrder, cell);
    m_islands[cell] = drawn;
    // Must follow the entry in m_islands, because showProtection looks the island up there.
    if (island->getIsPlayer() || island->getType() == IslandKind::seaBoss)
        showProtection(cell, island->getState() == 1);
}

void MapCells::addName(Island& island, int cell, const PreviewIsland& shown)
{
    // The bare corner is right here: only players without camouflage get a name, and placeOf
    // doesn't shift their islands.
    Point place = cornerOf(cell) + Point { 83, 20 };
    island.label = TextSpriteCache::sharedSpriteCache()->getTextSprite(shown.getName(), "Helvetica", textSize);
    island.label->setPosition(place);
    Size size = island.label->getContentSize();
    auto plate = NineSlice::createWithSpriteFrameName(namePlate(shown));
    plate->setAnchorPoint(0.5f, 0.5f);
    // The plate grows with the name but is at least 20 wide: a name 60 wide gets 70, one 5 wide
    // gets 20.
    plate->setContentSize(std::max(size.width + 10, 20.f), size.height + 6);
    plate->setPosition(place);
    island.plate = plate;
    // A banner needs all three parts. As a child of the label, it disappears together with the
    // name.
    if (shown.getPictureSid() && shown.getModelSid() && shown.getColorSid()) {
        constexpr float width = 25;
        auto banner = createAllianceMinBanner({ shown.getPictureSid(), shown.getColorSid(), shown.getModelSid() }, { width, width });
        banner->setPosition(3 - width, width / 2 - 15);
        island.label->addChild(banner, 111);
    }
    Ref<Node> title = TittleSystemScene::createTittleNode(shown.getTittleSid());
    if (!title || shown.getCamouflage())
        return;
    Size picture = island.button->getContentSize();
    title->setAnchorPoint(0.5f, 0);
    title->setPosition(picture.width / 2, picture.height - 33);
    title->setVisible(Settings::instance().getBool("tittle_system_setting", true));
    island.button->addChild(title, 1);
}

void MapCells::addLevel(Island& island, int cell, const PreviewIsland& shown)
{
    // Gives the same shifted place as in draw, so that level and plate stay beside the picture.
    Point corner = placeOf(cell, shown);
    island.label = TextSpriteCache::sharedSpriteCache()->getTextSprite(std::to_string(shown.getLevel()), "Helvetica", textSize);
    island.label->setPosition(corner + Point { 83, 27 });
    const bool isOwn = !shown.getCamouflage() && hasOwnFleet(cell);
    showFlag(*island.button, isOwn);
    island.plate = Sprite::createWithSpriteFrameName(isOwn ? ownFleetPlate : levelPlate);
    island.plate->setScale(0.8f);
    island.plate->setPosition(corner + Point { 83, 28 });
    // Label and plate are children of the map, not of the button, so they need a fade of their
    // own, as long as the picture's.
    for (const Ref<Node>& node : { island.label, island.plate }) {
        node->setOpacity(0);
        node->runAction(fadeIn(fadeTime));
    }
}

void MapCells::removeIsland(int cell)
{
    auto found = m_islands.find(cell);
    if (found == m_islands.end())
        return;
    // This copy holds the three nodes after the entry is erased. Each has to be removed by itself,
    // since plate and label don't hang on the button.
    Island island = found->second;
    m_islands.erase(found);
    for (const Ref<Node>& node : { island.plate, island.label, Ref<Node>(island.button) })
        node->removeFromParent();
}

void MapCells::clearIsland()
{
    while (!m_islands.empty())
        removeIsland(m_islands.begin()->first);
}

void MapCells::collate(int centre)
{
    for (auto next = m_islands.begin(); next != m_islands.end();) {
        // Steps on before the removal, which erases the entry and would leave an iterator to it
        // invalid. Other iterators of a map survive.
        int cell = (next++)->first;
        if (isFar(cell, centre))
            removeIsland(cell);
    }
    // Each water button leaves the menu and the table together; otherwise draw would take the
    // cell's button as still present.
    std::erase_if(m_water, [centre](const auto& entry) {
        if (!isFar(entry.first, centre))
            return false;
        entry.second->removeFromParent();
        return true;
    });
}

void MapCells::addProtectedState(Node& button, int type)
{
    bool isLarge = type == IslandKind::seaBoss;
    auto dome = Sprite::createWithSpriteFrameName("island_protect.png");
    dome->setScale(isLarge ? 2 : 1.5f, isLarge ? 2.5f : 1.8f);
    dome->setPosition(75, isLarge ? 55.f : 65.f);
    button.addChild(dome, 0, protectionTag);
}

void MapCells::showProtection(int cell, bool isProtected)
{
    auto found = m_islands.find(cell);
    if (found == m_islands.end())
        return;
    Node& button = *found->second.button;
    // The dome itself, found by its tag, records the state, so repeated calls with the same value
    // change nothing.
    bool isShown = button.getChildByTag(protectionTag) != nullptr;
    if (isShown && !isProtected)
        button.removeChildByTag(protectionTag);
    else if (!isShown && isProtected)
        addProtectedState(button, found->second.type);
}

void MapCells::showOwnFleet(int cell, bool stays)
{
    auto found = m_islands.find(cell);
    // addLevel makes its plate a Sprite, whose frame can be swapped in place; name plates are made
    // as NineSlice.
    auto* plate = found == m_islands.end() ? nullptr : as<Sprite>(found->second.plate);
    if (!plate)
        return;
    plate->setSpriteFrame(stays ? ownFleetPlate : levelPlate);
    showFlag(*found->second.button, stays);
}

void MapCells::showAlly(int cell, bool isAlly)
{
    auto found = m_islands.find(cell);
    if (found == m_islands.end() || !found->second.hasName)
        return;
    Node& plate = *found->second.plate;
    // Removed even when the mark is to be shown, so that there's never more than one. Islands with
    // a level plate have been turned away above.
    plate.removeChildByTag(allyTag);
    if (!isAlly)
        return;
    auto mark = Sprite::createWithSpriteFrameName("alliance_mark.png");
    Size size = mark->getContentSize();
    mark->setPosition(1 - size.width / 2, size.height / 2 - 7);
    plate.addChild(mark, 0, allyTag);
}
