/*
 * Builds the sea as one wide node inside a horizontal ScrollView and keeps what lies on it up to
 * date. init() adds the fixed parts, which are the buttons of islands and yards and the empty
 * berths, and then calls the three flush methods, which callers can use again when something
 * changes. Signs and marks are thrown away and rebuilt, while ship nodes are kept in m_ships and
 * reused. Taps go out through the two functions in m_taps, and ships show a tip instead. A ship's
 * sid ties its place, its node and its berth together.
 */
#include "scene/alliancebattle/IslandChart.h"

#include "decor/CCActionLight.h"
#include "decor/TransMaker.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/Asker.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "kit/random_kit.h"
#include "sample/Factories.h"
#include "sample/island/AllianceIsland.h"
#include "sample/prop/Ship.h"
#include "scene/Picture.h"
#include "scene/ShowTips.h"
#include "scene/alliancebattle/IslandSign.h"
#include "support/AnimatedBg.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr Size seaSize { 1820, 960 };

struct Place {
    int id;
    Point at;
};
// These points are used as they stand, unlike those of the yards and ships, which go through
// TransMaker::transPoint() first.
constexpr Place islands[] { { 15003, { 1140, 130 } }, { 15006, { 340, 130 } }, { 15002, { 10, 130 } }, { 15001, { 740, 130 } } };

struct Yard : Place {
    const char* picture;
};
constexpr Yard yards[] { { { AllianceFight::Refit, { 40, 690 } }, "sheng_ji_chang.png" },
    { { AllianceFight::Advance, { 40, 430 } }, "qiang_hua_che_jian.png" } };

// Each class of ships has a row, with the best ships on the left. Flagships have no place on the chart.
std::map<int, Point> placesOfShips()
{
    // The sids of a class follow each other, and the next class starts 10 higher: the first row
    // holds 10001 to 10009, the second 10011 to 10019. A number in between, such as 10010, gets no
    // place. Before the conversion, tier 0 lies at x 1630 and tier 8 at 1630 - 8 * 165 = 310.
    constexpr int first = 10001, classSize = 10, tiers = 9;
    constexpr float rows[] { 385, 510, 635, 765 };
    constexpr float right = 1630, step = 165;
    std::map<int, Point> places;
    int sid = first;
    for (float y : rows) {
        for (int tier = 0; tier < tiers; ++tier)
            places[sid + tier] = TransMaker::transPoint(right - step * static_cast<float>(tier), y, 2);
        sid += classSize;
    }
    return places;
}

// Lets a ship go up and down within six seconds, from a random moment of the motion on.
ActionRef bob()
{
    constexpr float height = 4, time = 3;
    // The three moves add up to zero, so the ship doesn't drift however often they repeat. With
    // 0.3, it moves by 1.2 in 0.9 seconds, by -4 in 3 seconds and by 2.8 in 2.1 seconds, which
    // makes six seconds in all. The random start keeps ships from moving in step.
    float begun = static_cast<float>(randomBelow(10)) / 10;
    return repeatForever(sequence(moveBy(time * begun, { 0, height * begun }), moveBy(time, { 0, -height }),
        moveBy(time * (1 - begun), { 0, height * (1 - begun) })));
}

Ref<Node> createCount(int count, float x)
{
    constexpr float leastWidth = 55, margin = 5;
    auto number = Label::create("x" + std::to_string(count), Global::globalDefaultFont, 22);
    number->setColor({ 255, 192, 0 });
    auto plate = NineSlice::createWithSpriteFrameName("ty_89.png");
    // The plate grows with the number but has a least width: a text 40 wide would need 50 and gets
    // 55, while one 60 wide gets 70.
    plate->setContentSize(std::max(number->getContentSize().width + 2 * margin, leastWidth), number->getContentSize().height + 3);
    number->setPosition(plate->getContentSize().width / 2, plate->getContentSize().height / 2);
    plate->addChild(number);
    plate->setPosition(x, 0);
    return plate;
}

} // namespace

bool IslandChart::init(Size size, Taps taps)
{
    if (!Node::init())
        return false;
    setContentSize(size);
    m_taps = std::move(taps);
    // The sea and the menu have to exist before the add methods run, because these put their nodes
    // there. The berths in turn have to be there before flushShips(), which shows or hides them.
    m_sea = Node::create();
    m_sea->setContentSize(TransMaker::transSize(seaSize));
    m_sea->addChild(AnimatedBg::createWithFileName_CoveredSize("animatedSeaBg.plist", m_sea->getContentSize(), true), -1);
    m_buttons = CCScrollMenu::create();
    m_buttons->setContentSize(m_sea->getContentSize());
    m_sea->addChild(m_buttons);
    addIslands();
    addYards();
    addBerths();
    auto view = ScrollView::create(size, m_sea);
    view->setDirection(ScrollDirection::Horizontal);
    view->registerMenuDelegate(m_buttons.get());
    addChild(view);
    flushIslands();
    flushShips();
    flushYards();
    return true;
}

// Adds a button that blinks when it is tapped, and then calls `tapped`.
void IslandChart::addButton(const std::string& picture, Point at, std::function<void()> tapped)
{
    constexpr float time = 0.6f;
    auto button
        = MenuItemSprite::create(Sprite::createWithSpriteFrameName(picture), nullptr, nullptr, [tapped = std::move(tapped)](Object* item) {
              AnimationLayer::instance()->increaseCountWithTime(time);
              as<Node>(item)->runAction(sequence(CCActionLight::create(time / 2, 100, 30), CCActionLight::create(time / 2, 30, 100),
                  call(Callback<Node*>([tapped](Node* shown) {
                      // The blink takes 0.6 seconds, and the player may have left in the meantime.
                      // The tap is then dropped, because `tapped` uses the chart.
                      if (!isLeft(*shown))
                          tapped();
                  }))));
          });
    button->setAnchorPoint(0, 0);
    button->setPosition(at);
    m_buttons->addChild(button);
}

// An island without a sample gets no button here and no sign in flushIslands(), so the two stay in
// line.
void IslandChart::addIslands()
{
    for (const Place& place : islands)
        if (const auto* island = IslandFactory::instance()->getSample<AllianceIsland>(place.id))
            addButton(pictureOr(island->getStyle(), "alliance_island_1.png"), place.at, [this, sid = place.id] { m_taps.island(sid); });
}

void IslandChart::addYards()
{
    for (const Yard& yard : yards)
        addButton(yard.picture, TransMaker::transPoint(yard.at, 2), [this, building = yard.id] { m_taps.yard(building); });
}

// Replaces the signs as a whole, so a changed holder needs no comparison with the old one. If
// there is no fight, the holder's name is empty and the signs show the islands' own names.
void IslandChart::flushIslands()
{
    constexpr float middle = 100, below = 12;
    if (m_signs)
        m_signs->removeFromParent();
    m_signs = Node::create();
    m_sea->addChild(m_signs, 2);
    const AllianceFight* fight = AllianceFight::own();
    for (const Place& place : islands) {
        const auto* island = IslandFactory::instance()->getSample<AllianceIsland>(place.id);
        if (!island)
            continue;
        Ref<Node> sign = createIslandSign(*island, fight ? fight->getHolder(place.id) : "");
        sign->setPosition(place.at + Point { middle, below });
        m_signs->addChild(sign);
    }
}

// Rebuilds the marks as a whole. Without a fight the new node stays empty, so old levels and
// orders vanish too. Both yards show the alliance's level, and a yard gets a bubble if its order
// is for a known ship.
void IslandChart::flushYards()
{
    constexpr Point levelAt { 110, 10 }, orderAt { 160, 150 };
    constexpr float iconWidth = 50;
    if (m_marks)
        m_marks->removeFromParent();
    m_marks = Node::create();
    m_sea->addChild(m_marks, 2);
    const AllianceFight* fight = AllianceFight::own();
    if (!fight)
        return;
    for (const Yard& yard : yards) {
        Point corner = TransMaker::transPoint(yard.at, 2);
        auto badge = Sprite::createWithSpriteFrameName("build_level_border.png");
        badge->setPosition(corner + levelAt);
        auto level = Label::create(std::to_string(Alliance::own()->getLevel()), Global::globalDefaultFontBold, 20);
        level->setPosition(badge->getContentSize().width / 2, badge->getContentSize().height / 2);
        badge->addChild(level);
        m_marks->addChild(badge);
        // The cast holds because the ids in `yards` are themselves values of
        // AllianceFight::Building.
        const Product* order = fight->getOrder(static_cast<AllianceFight::Building>(yard.id));
        const auto* ship = order ? PropFactory::instance()->getSample<Ship>(order->sid) : nullptr;
        if (!ship)
            continue;
        auto bubble = Sprite::createWithSpriteFrameName("build_produce_border.png");
        bubble->setPosition(corner + orderAt);
        auto icon = Sprite::createWithSpriteFrameName(ship->getIcon());
        // Brings icons of different sizes to the same width: one 100 wide is scaled by 0.5.
        icon->setScale(iconWidth / icon->getContentSize().width);
        icon->setPosition(bubble->getContentSize().width / 2, bubble->getContentSize().height / 2 + 4);
        bubble->addChild(icon);
        m_marks->addChild(bubble);
    }
}

void IslandChart::addBerths()
{
    constexpr Point middle { 61, 50 };
    m_berths = Node::create();
    m_sea->addChild(m_berths);
    for (const auto& [sid, at] : placesOfShips()) {
        auto berth = Sprite::createWithSpriteFrameName("alliance_berth.png");
        berth->setPosition(at + middle);
        // The sid serves as the tag, by which flushShips() finds out whether a ship lies at this
        // berth.
        m_berths->addChild(berth, 0, sid);
    }
}

// Returns null for a sid that has no sample or no place on the chart, flagships for instance;
// flushShips() then passes over it. The caller has to enter the node in m_ships.
Ref<Node> IslandChart::addShip(int sid)
{
    const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    std::map<int, Point> places = placesOfShips();
    auto at = places.find(sid);
    if (!ship || at == places.end())
        return nullptr;
    auto button = MenuItemSprite::create(Sprite::createWithSpriteFrameName(ship->getStyle()), nullptr, nullptr, nullptr);
    ShowTips::attach(*button, "alliance_ship_tip.ccbi", make<Integer>(sid));
    button->setAnchorPoint(0, 0);
    button->setPosition(at->second);
    button->runAction(bob());
    m_buttons->addChild(button);
    return button;
}

// Ships that are already on the chart keep their nodes, so that their motion goes on.
void IslandChart::flushShips()
{
    constexpr int plateTag = 3;
    const AllianceFight* fight = AllianceFight::own();
    // Starts with the old ships as gone and takes back those that are still there. If the chart
    // shows 10001 and 10002 and the alliance now has 10002 and 10003, the node of 10002 moves
    // over, 10003 gets a new one, and 10001 is left in `gone` and removed below.
    std::map<int, Ref<Node>> gone = std::exchange(m_ships, {});
    for (const Ref<Troop>& ships : fight ? fight->getShips() : std::vector<Ref<Troop>> {}) {
        // A kind whose number has dropped to zero stays in `gone`, so its node is removed and its
        // berth shows again.
        if (ships->getNum() <= 0)
            continue;
        auto known = gone.extract(ships->getSid());
        Ref<Node> ship = known ? known.mapped() : addShip(ships->getSid());
        if (!ship)
            continue;
        m_ships[ships->getSid()] = ship;
        // A reused node still carries the plate with its former count; on a new node there is
        // nothing to remove.
        ship->removeChildByTag(plateTag);
        ship->addChild(createCount(ships->getNum(), ship->getContentSize().width / 2), 1, plateTag);
    }
    for (const auto& [sid, ship] : gone)
        ship->removeFromParent();
    for (const Ref<Node>& berth : m_berths->getChildren())
        berth->setVisible(!m_ships.contains(berth->getTag()));
}
