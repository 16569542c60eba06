/*
 * Builds the scrolling sea with its squares and ship, and plays throws as a queue of leaps. play()
 * has planThrow() fill m_leaps; leap() then animates the front entry, and land() removes it and
 * calls leap() again, until the queue is empty and the arrival is reported. m_square is advanced
 * while planning, so during the animation it already holds the final square, and the ship's
 * position alone tells where it is seen.
 */
#include "scene/lottery/DiceBoard.h"

#include "animatePacker/AnimatePacker.h"
#include "decor/CCScrollMenu.h"
#include "dialogs/TipPanel.h"
#include "engine/action/Actions.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/activity/DiceActivity.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "sample/Factories.h"
#include "sample/activity/DiceActivityElement.h"

#include <algorithm>

using namespace engine;

namespace {

// The order of drawing in the sea: the dots of the ways lie lowest, the ship above everything
// else.
enum Layer { Sea, Ways, Squares, Ship = 10 };
enum ShipPart { Shadow = 1, Hull };
constexpr const char* passageAnimation = "UIResource/public/story_scene_ani.xml";

int lastSquare() { return static_cast<int>(DiceActivity::diceActivityPointArray.size()) - 1; } // index of the square with the way out

void tell(int element)
{
    const auto* sample = ActivityFactory::instance()->getSample<DiceActivityElement>(element);
    TipPanel panel(Global::translate("dice_name_" + std::to_string(element)));
    panel.picture({ {}, {}, "dice_type_" + std::to_string(element) + ".png", {} });
    panel.tell(Global::translate(sample->getDes()));
    panel.open();
}

} // namespace

bool DiceBoard::init(Size view, const std::vector<int>& elements)
{
    constexpr int quarters = 4;
    if (!Node::init())
        return false;
    setContentSize(view);
    m_sea = Node::create();
    for (int i = 0; i < quarters; ++i) {
        auto quarter = Sprite::create("luckyroulette_map.png");
        const Size size = quarter->getContentSize();
        quarter->setAnchorPoint(0, 0);
        // Each picture overlaps the one below by 1, so that no gap shows between them. At a height
        // of 500 they start at 0, 499, 998 and 1497, and the sea is 4 * 499 + 1 = 1997 high.
        quarter->setPosition(0, static_cast<float>(i) * (size.height - 1));
        m_sea->addChild(quarter, Sea);
        m_sea->setContentSize(size.width, quarters * (size.height - 1) + 1);
    }
    // The last square is left out: no way leads on from it, and it gets the passage instead of an
    // element.
    for (int square = 0; square < lastSquare(); ++square) {
        addWay(square);
        if (square < static_cast<int>(elements.size()))
            addSquare(square, elements[static_cast<std::size_t>(square)]);
    }
    m_passage = Sprite::createWithSpriteFrameName("rift.png");
    m_passage->setPosition(DiceActivity::getDiceActivityPointByStep(lastSquare()));
    m_sea->addChild(m_passage, Squares);
    m_ship = Node::create();
    auto shadow = Sprite::createWithSpriteFrameName("luckyroulette_shadow.png");
    shadow->setVisible(false);
    m_ship->addChild(shadow, 0, Shadow);
    auto hull = Sprite::createWithSpriteFrameName("shipping_0.png");
    hull->setAnchorPoint(0.5f, 0.1f);
    m_ship->addChild(hull, 1, Hull);
    m_sea->addChild(m_ship, Ship);

    m_view = ScrollView::create(view, m_sea);
    m_view->setDirection(ScrollDirection::Vertical);
    m_view->setBounceable(false);
    m_view->setInsetRatio(0);
    m_view->registerMenuRecursively(m_sea.get());
    addChild(m_view);
    // Needs both ship and view, so it comes last. setSquare() wouldn't place the ship here, since
    // m_square doesn't change.
    placeShip(m_square);
    return true;
}

void DiceBoard::onEnter()
{
    auto* packer = Singleton<AnimatePacker>::getInstance();
    packer->loadAnimations(passageAnimation);
    // onExit() frees the animations, so each entry loads them and starts afresh. Stopping the
    // former action keeps two from running at once.
    m_passage->stopAllActions();
    m_passage->runAction(repeatForever(packer->getAnimate("tear_ani")));
    Node::onEnter();
}

void DiceBoard::onExit()
{
    Node::onExit();
    Singleton<AnimatePacker>::getInstance()->freeAnimations(passageAnimation);
}

void DiceBoard::addSquare(int square, int element)
{
    const auto* sample = ActivityFactory::instance()->getSample<DiceActivityElement>(element);
    // An element without a sample leaves its square without a button. tell() relies on this, as it
    // uses the sample unchecked.
    if (!sample)
        return;
    auto item = MenuItemSprite::create(Sprite::createWithSpriteFrameName(sample->getSpriteName()));
    item->setHandler([element](Object*) { tell(element); });
    item->setPosition(DiceActivity::getDiceActivityPointByStep(square));
    auto menu = CCScrollMenu::createWithItem(item);
    m_sea->addChild(menu, Squares);
}

void DiceBoard::addWay(int square)
{
    constexpr float gap = 17, radius = 50;
    const Point from = DiceActivity::getDiceActivityPointByStep(square);
    const Point way = DiceActivity::getDiceActivityPointByStep(square + 1) - from;
    const float length = way.length();
    // The dots keep clear of both squares. With a length of 150 they lie at 50, 67, 84 and 101;
    // the next, at 118, would pass the bound of 108.5.
    for (float at = radius; at < length - radius + gap / 2; at += gap) {
        auto dot = Sprite::createWithSpriteFrameName("dice_way.png");
        dot->setPosition(from + way * (at / length));
        m_sea->addChild(dot, Ways);
    }
}

// Leaves the view where the player has scrolled to, unless the ship really moves.
void DiceBoard::setSquare(int square)
{
    if (std::exchange(m_square, square) != square)
        placeShip(square);
}

void DiceBoard::placeShip(int square)
{
    m_ship->setPosition(DiceActivity::getDiceActivityPointByStep(square));
    m_view->setContentOffset(offsetFor(m_ship->getPosition()));
}

void DiceBoard::showShip() { m_view->setContentOffset(offsetFor(m_ship->getPosition())); }

// The view's offset for a ship's place: the ship stays at the same height of the screen, except at both ends of the sea.
Point DiceBoard::offsetFor(Point ship) const
{
    constexpr float line = 0.44393f;
    // Offsets run from a negative minimum up to 0. In a view 1000 high, a ship at 1000 gives about
    // -556 and so appears at a height of 444; a ship at 300 would give +144, which is cut to 0.
    return { 0, std::clamp(m_view->getViewSize().height * line - ship.y, m_view->getMinContainerOffset().y, 0.f) };
}

void DiceBoard::play(const std::vector<int>& throws, Callback<int> thrown, Callback<> arrived)
{
    constexpr float beforeOne = 0.5f;
    m_thrown = std::move(thrown);
    m_arrived = std::move(arrived);
    // The player can't scroll while the view follows the ship; leap() allows it again when the
    // queue is empty.
    m_view->setTouchEnabled(false);
    for (int points : throws)
        planThrow(points, throws.size() == 1);
    // Several throws are reported by leap(), one at a time. A single one is reported at once, and
    // the ship sets off half a second later. An empty list goes straight to the arrival.
    if (throws.size() != 1)
        return leap();
    m_thrown(throws.front());
    scheduleOnce(&DiceBoard::leap, beforeOne);
}

void DiceBoard::planThrow(int points, bool isStepwise)
{
    constexpr float stepTime = 0.4f, leapTime = 0.6f, shortLeapTime = 0.3f;
    // Taken before m_square moves on, so it holds for both leaps of a throw that passes the last
    // square. Two short leaps last as long as one ordinary leap.
    const bool isPassing = m_square + points >= lastSquare();
    for (int left = points; left > 0;) {
        const int steps = isStepwise ? 1 : std::min(left, lastSquare() - m_square);
        const float time = isStepwise ? stepTime : isPassing ? shortLeapTime : leapTime;
        m_leaps.push_back({ m_square + steps, time, !isStepwise && left == points ? points : 0 });
        // Wraps from the last square to 0. With lastSquare() at 20, a leaping throw of 5 from
        // square 18 becomes a leap to 20 and one to 3; stepwise it goes to 19, 20, 1, 2 and 3. The
        // queue keeps the 20 unwrapped, so that the ship is seen reaching the passage.
        m_square = (m_square + steps) % lastSquare();
        left -= steps;
    }
}

void DiceBoard::leap()
{
    constexpr float height = 50;
    if (m_leaps.empty()) {
        m_view->setTouchEnabled(true);
        return m_arrived();
    }
    const Leap next = m_leaps.front();
    // The second leap of a split throw carries 0, so the throw is reported just once.
    if (next.points)
        m_thrown(next.points);
    const Point to = DiceActivity::getDiceActivityPointByStep(next.square);
    m_ship->getChildByTag(Shadow)->setVisible(true);
    auto* hull = m_ship->getChildByTag<Sprite>(Hull);
    hull->setSpriteFrame(to.x < m_ship->getPositionX() ? "shipping_1.png" : "shipping_0.png");
    // The jump moves only the hull, up and down within the ship's node, while the shadow stays on
    // the water. place({}) ends it exactly at the origin, so that small errors can't add up over
    // many leaps.
    hull->runAction(
        sequence(easeOut(moveBy(next.time / 2, { 0, height }), 2), easeIn(moveBy(next.time / 2, { 0, -height }), 2), place({})));
    m_ship->runAction(sequence(moveTo(next.time, to), call(this, &DiceBoard::land)));
    // Distance divided by time, so that the view keeps pace with the ship: 120 in 0.6 seconds
    // gives 200. Near the ends of the sea the offset may not change at all, and no move is
    // started.
    if (const float way = (offsetFor(to) - m_view->getContentOffset()).length(); way > 0)
        m_view->startMove(offsetFor(to), way / next.time);
}

void DiceBoard::land()
{
    AudioManager::instance()->playEffect("luckLotto_rotate");
    // The entry must be read before it is removed. For the last square the remainder is 0, which
    // puts the ship back at the start at once.
    placeShip(m_leaps.front().square % lastSquare());
    m_ship->getChildByTag(Shadow)->setVisible(false);
    m_leaps.pop_front();
    leap();
}
