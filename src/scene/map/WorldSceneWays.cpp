// The ways to move about the world map: scrolling, jumps, typed coordinates, the small map and the arrow to the
// player's home.

#include "decor/TransMaker.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Settings.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"
#include "scene/PanelKey.h"
#include "scene/map/CollectScene.h"
#include "scene/map/HomeArrow.h"
#include "scene/map/WorldScene.h"
#include "scene/map/WorldSearchScene.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of world_scene_border.ccbi
constexpr int menu = 1;
constexpr int miniMapButton = 3;
constexpr int labelX = 4;
constexpr int labelY = 5;
constexpr int miniMapPanel = 11;

// Tag of a label in the layout and the translation key of its text. makeBorder goes through the
// whole table, so another caption needs only an entry here.
constexpr struct {
    int label;
    const char* text;
} captions[] = { { 6, "world_scene_location" }, { 7, "world_scene_collect" }, { 8, "mini_map" }, { 9, "world_scene_search" } };

constexpr Color3 captionColor { 147, 205, 221 };
constexpr Size inputSize { 90, 56 };
constexpr int inputFont = 30;
// Serves iconBlink twice: as the tag by which it finds an earlier mark, and as the z order of the
// mark within m_map.
constexpr int markTag = 3007;

} // namespace

// Builds the controls that stay in place while the map scrolls. The layout is read first because
// the steps after it look up its nodes, and the coordinates are written last because they need
// both labels and both fields.
void WorldScene::makeBorder()
{
    // Passing this lets the reader get the buttons' handlers from onResolveCCBCCMenuItemSelector.
    m_border = LayoutReader::read("world_scene_border.ccbi", this).root;
    addChild(m_border, 9999);
    for (auto [tag, text] : captions) {
        auto* label = m_border->getChildByTag<Label>(tag);
        label->setString(Global::translate(text));
        label->setColor(captionColor);
    }
    // The small map works on nodes of the layout, so it can't be made any earlier. A cell chosen
    // on it goes through jumpTo like the other jumps.
    m_miniMap.emplace(*m_border->getChildByTag(miniMapPanel), *m_border->getChildByPath<MenuItem>({ menu, miniMapButton }),
        [this](int cell) { jumpTo(cell); });
    m_border->getChildByTag(miniMapPanel)->addChild(PanelKey::create([this] {
        // toggleMiniMap would open a closed map, so the key may act only while the map is open.
        if (m_miniMap->isOpen())
            toggleMiniMap();
    }));

    auto picture = [](const char* frame) { return Sprite::createWithSpriteFrameName(frame); };
    m_searchButton = MenuItemSprite::create(
        picture("worldSearch1.png"), picture("worldSearch2.png"), nullptr, { this, &WorldScene::openWorldSearchScene });
    m_searchButton->setAnchorPoint(0.5f, 0.5f);
    m_searchButton->setPosition(596, 270); // above the tabs of the main screen
    m_border->getChildByTag(menu)->addChild(m_searchButton, 99, 123);

    // The pairs hold pointers to the members, since the loop stores the new fields in them.
    for (auto [field, place] : { std::pair(&m_inputBoxX, Point { 318, 870 }), { &m_inputBoxY, { 430, 870 } } }) {
        *field = CoordinateField::create(inputSize, inputFont);
        (*field)->setPosition(TransMaker::transPoint(place, 1));
        (*field)->setVisible(false); // the Tab key leads only to visible fields
        addChild(*field, 10000);
    }
    showCoordinates(Global::player->getIsLandIndex());
}

MenuItem::Handler WorldScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The names must match those in the layout. inputX and inputY need lambdas because they share
    // one method and differ only in the field they pass.
    return handlerNamed(name,
        { { "mainTown", { this, &WorldScene::mainTown } }, { "collect", { this, &WorldScene::collect } },
            { "minimap", { this, &WorldScene::toggleMiniMap } }, { "searchIsland", { this, &WorldScene::searchIsland } },
            { "inputX", [this](Object*) { typeCoordinate(*m_inputBoxX); } },
            { "inputY", [this](Object*) { typeCoordinate(*m_inputBoxY); } } });
}

// Writes to the labels and the fields alike, so whichever of them is visible is up to date. Column
// 11 and row 4 appear as 12 and 5.
void WorldScene::showCoordinates(int cell)
{
    for (auto [label, field, number] :
        { std::tuple(labelX, &m_inputBoxX, getColByindex(cell) + 1), std::tuple(labelY, &m_inputBoxY, getRowByindex(cell) + 1) }) {
        setLabel(*m_border, label, std::to_string(number));
        (*field)->follow(number);
    }
}

// From now on both fields replace the labels, since the Tab key leads from one field to the other.
void WorldScene::typeCoordinate(CoordinateField& field)
{
    for (auto [label, box] : { std::pair(labelX, m_inputBoxX), { labelY, m_inputBoxY } }) {
        m_border->getChildByTag(label)->setVisible(false);
        box->setVisible(true);
    }
    field.openIME();
}

// The common path for the small map, the way home and typed coordinates. The banner is told of the
// jump before the view moves.
void WorldScene::jumpTo(int cell)
{
    m_banner.expectJump();
    focus(getColByindex(cell), getRowByindex(cell));
    // Near the map's edge the view can't be centred on the cell, so the coordinates are taken from
    // the cell itself and not from the centre.
    showCoordinates(cell);
    iconBlink(cell);
    updateScene();
    // Called by hand so that the banner also leaves after a jump, 0.6 seconds later.
    scrollOver(m_mapView.get());
}

void WorldScene::toggleMiniMap()
{
    if (MenuItem::isSecondTap) // the first of two quick taps has just opened the map, or closed it
        return;
    m_miniMap->toggle();
    // Comes after the toggle, because the arrow is hidden while the small map is open.
    flushLocationArrow();
    // The banner's height depends on whether the small map is open, so one shown before the toggle
    // would be in the wrong place.
    m_banner.remove();
}

void WorldScene::mainTown() { jumpTo(Global::player->getIsLandIndex()); }

void WorldScene::searchIsland()
{
    int column = m_inputBoxX->getLast(); // the tap on the button has closed the keyboard, so the numbers typed last count
    int row = m_inputBoxY->getLast();
    // The player counts from 1, so 0 in either field is no place on the map, and it would become
    // -1 below. Typed 12 and 5 lead to column 11 and row 4.
    if (column == 0 || row == 0)
        return showDialog("islandMoveInputError");
    jumpTo(indexOf(column - 1, row - 1));
}

void WorldScene::collect()
{
    auto places = CollectScene::create();
    getParent()->addChild(places, ZOrder::pages);
    NodeTranslator::transUp(places.get());
}

void WorldScene::openWorldSearchScene() { WorldSearchScene::create()->show(*getParent(), ZOrder::pages - 1); }

void WorldScene::iconBlink(int cell)
{
    // Removes the mark of an earlier jump, so that quick jumps don't leave several on the map.
    m_map->removeChildByTag(markTag);
    auto mark = Sprite::createWithSpriteFrameName("positionMark.png");
    mark->setPosition(centreOf(cell) + Point { 0, 30 });
    // Down 10 and up again takes 1.2 seconds and ends where it began, so it can be repeated. Two
    // rounds keep the mark for 2.4 seconds.
    ActionRef bounce = sequence(moveBy(0.6f, { 0, -10 }), moveBy(0.6f, { 0, 10 }));
    mark->runAction(sequence(repeat(bounce, 2), removeSelf()));
    m_map->addChild(mark, markTag, markTag);
}

// Brings all that depends on the view up to date. Coordinates, banner and small map share one
// reading of the centre, so they agree with each other.
void WorldScene::scrollViewDidScroll(Scroller*)
{
    flashBackground();
    int centre = getCentre();
    showCoordinates(centre);
    m_banner.show(*this, Global::translate("show_location", getColByindex(centre) + 1, getRowByindex(centre) + 1),
        TransMaker::transPoint(320, m_miniMap->isOpen() ? 400 : 810, 1));
    flushLocationArrow();
    m_miniMap->showView(centre);
    updateScene();
}

// At an edge of the map, the clouds follow a drag only along that edge; in a corner, not at all.
void WorldScene::flashBackground()
{
    Rect shown = m_mapView->getVisibleContent();
    Size size = m_map->getContentSize();
    // Touching the left or right edge counts as the side, touching the bottom or top as the end. A
    // view that touches only the left edge therefore gives Vertical, and one that touches the
    // bottom as well gives None.
    bool isAtSide = shown.left() <= 0 || shown.right() >= size.width;
    bool isAtEnd = shown.bottom() <= 0 || shown.top() >= size.height;
    m_clouds->setDirectionType(isAtSide && isAtEnd ? CloudLayer::None
            : isAtEnd                              ? CloudLayer::Horizontal
            : isAtSide                             ? CloudLayer::Vertical
                                                   : CloudLayer::Both);
    m_sea->cover(shown);
}

void WorldScene::scrollOver(Scroller*)
{
    // Drops a wait that is still running, so the banner leaves 0.6 seconds after the last stop and
    // not after the first.
    unschedule(&WorldScene::scrollStop);
    scheduleOnce(&WorldScene::scrollStop, 0.6f);
}

void WorldScene::createLocationArrow()
{
    // The arrow belongs to the map's parent, where flushLocationArrow finds it again by its tag.
    // Without a parent no arrow is made.
    if (getParent())
        getParent()->addChild(HomeArrow::create({ this, &WorldScene::mainTown }), ZOrder::pages - 1, HomeArrow::tag);
}

void WorldScene::setLocationArrowVisible(bool visible)
{
    // Kept in a member because the arrow may not exist yet, and because later scrolls and toggles
    // need the wish again.
    m_locationArrowVisible = visible;
    flushLocationArrow();
}

void WorldScene::flushLocationArrow()
{
    auto* arrow = getParent() ? getParent()->getChildByTag<HomeArrow>(HomeArrow::tag) : nullptr;
    if (!arrow)
        return;
    int centre = getCentre();
    int home = Global::player->getIsLandIndex();
    // The differences run from the home to the centre. With the centre at column 10, row 8 and the
    // home at column 4, row 9, they are 6 and -1; both are 0 when the home is in the middle.
    Point way { static_cast<float>(getColByindex(centre) - getColByindex(home)),
        static_cast<float>(getRowByindex(centre) - getRowByindex(home)) };
    // The arrow needs three things to show: the wish set by setLocationArrowVisible, a closed
    // small map, and the player's setting, which counts as on as long as it isn't stored.
    arrow->point(way, m_mapView->getViewSize(),
        m_locationArrowVisible && !m_miniMap->isOpen() && Settings::instance().getBool("location_setting", true));
}
