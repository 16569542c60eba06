/*
 * Draws a moving sea inside a clipped area: clouds, scenery and water pass to the left while ships
 * drift in place. init builds the layers and schedules sail, which moves the background by the
 * time that has passed. showConvoys throws away the old ships and builds new ones from the list,
 * and a tap on one reaches the owner of the sea through the callback given to init. Notices wait
 * in a queue and pass one at a time: addNotice starts the first, and the end of each one's motion
 * calls nextNotice for the following one.
 */
#include "scene/escort/EscortSea.h"

#include "decor/CCScrollMenu.h"
#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/NineSlice.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <random>

using namespace engine;

namespace {

constexpr float horizon = 380;
constexpr float cloudHeight = 60; // height of the clouds above the horizon
constexpr float stripHeight = 48;
constexpr int shipTypes = 5;
constexpr float drifting = 14; // points that a convoy drifts to the side

// Layers from back to front. Water covers the foot of the scenery, and notices pass over the
// ships.
enum Order { Sky, Clouds, Scenery, Water, Ships, Notices };

// Lets a convoy drift to and fro, and up and down. `dice` gives each convoy its own beginning.
ActionRef drift(std::minstd_rand& dice)
{
    constexpr float seconds = 3;
    constexpr unsigned days = 100'000; // repetitions of the motion, which last longer than any convoy sails
    constexpr float rise = 7;
    std::vector<ActionRef> moves;
    // The four moves add up to zero, so a convoy is back at its place after 4 * 3 = 12 seconds and
    // doesn't wander off however often the motion is repeated.
    for (Point way : { Point { drifting, 0 }, { 0, rise }, { -drifting, 0 }, { 0, -rise } })
        moves.push_back(easeSineOut(moveBy(seconds, way)));
    ActionRef swing = sequence(moves);
    // Waits between 0 and 1.9 seconds, in steps of a tenth, so that the convoys don't swing in
    // step.
    return sequence(delay(static_cast<float>(dice() % 20) / 10), repeat(swing, days));
}

constexpr int plateTag = 100;

// How far a long name reaches out to the left of its ship
float overhangOf(const Node& ship)
{
    constexpr float star = 24;
    const Node& plate = *ship.getChildByTag(plateTag);
    // Measured in the ship's own units, before its scale, so the caller has to multiply by that. A
    // plate of 160 on a ship of 100 reaches out (160 - 100) / 2 + 24 = 54. For a short name the
    // result can be negative. Room for the star is counted even if the convoy has none.
    return (plate.getContentSize().width * plate.getScaleX() - ship.getContentSize().width) / 2 + star;
}

} // namespace

bool EscortSea::init(Size size, Tapped tapped)
{
    if (!Node::init())
        return false;
    setContentSize(size);
    m_tapped = std::move(tapped);
    // The stencil's area is what stays visible of m_clip's children. Without it, tiles and notices
    // would show beyond the sea's edges.
    auto stencil = ColorLayer::create({ 255, 255, 255, 255 }, size.width, size.height);
    m_clip = ClipNode::create(stencil);
    m_clip->setContentSize(size);
    addChild(m_clip);

    auto sky = Sprite::createWithSpriteFrameName("escort_heaven.png");
    constexpr float skyline = 262; // height of the horizon in the sky's picture
    sky->setAnchorPoint(0, 0);
    // Puts the picture at 380 - 262 = 118, so that at its natural size its horizon meets that of
    // the sea.
    sky->setPosition(0, horizon - skyline);
    // Enlarges a picture that is lower than the sea, but never shrinks one that is higher.
    sky->setScale(std::max(1.f, size.height / sky->getContentSize().height));
    m_clip->addChild(sky, Sky);
    m_scenery = Sprite::createWithSpriteFrameName("escort_scenery.png");
    m_scenery->setAnchorPoint(0, 0);
    m_scenery->setPosition(0, horizon - 4);
    m_clip->addChild(m_scenery, Scenery);
    m_chains.push_back(addChain("escort_cloud.png", horizon + cloudHeight, 0, 6.25f, 1));
    m_chains.push_back(addChain("escort_seawater.png", 0, 100, 25, horizon / 215));
    m_convoys = Node::create();
    m_clip->addChild(m_convoys, Ships);

    m_strip = ColorLayer::create({ 0, 0, 0, 128 }, size.width, stripHeight);
    m_strip->setPosition(0, size.height - stripHeight);
    m_strip->setVisible(false);
    m_clip->addChild(m_strip, Notices);
    // An interval of 0 means once per frame; sail gets the seconds since the last one.
    schedule(&EscortSea::sail, 0);
    return true;
}

EscortSea::Chain EscortSea::addChain(const char* picture, float y, float overlap, float speed, float scaleY)
{
    Chain chain { {}, 0, speed };
    for (int i = 0; i < 3; ++i) {
        auto tile = Sprite::createWithSpriteFrameName(picture);
        // The distance from one tile to the next. It comes out the same in each round, as the
        // tiles share a picture.
        chain.pitch = tile->getContentSize().width - overlap;
        tile->setAnchorPoint(0, 0);
        tile->setScaleY(scaleY);
        // A picture 500 wide with an overlap of 100 has a pitch of 400, and its tiles start at
        // -100, 300 and 700.
        tile->setPosition(chain.pitch * static_cast<float>(i) - overlap, y);
        // The overlap also chooses the layer: a chain without one is drawn among the clouds.
        m_clip->addChild(tile, overlap > 0 ? Water : Clouds);
        chain.tiles.push_back(tile);
    }
    return chain;
}

void EscortSea::sail(float seconds)
{
    constexpr float scenerySpeed = 12.5f;
    for (Chain& chain : m_chains)
        for (const Ref<Sprite>& tile : chain.tiles) {
            float x = tile->getPositionX() - chain.speed * seconds;
            float width = tile->getContentSize().width;
            // A tile that has wholly left on the left side goes to the end of the chain. With a
            // width of 500 and a pitch of 400, one at -500 jumps by 3 * 400 to 700, behind those
            // at -100 and 300. Adding to x, instead of setting a fixed place, keeps the distances
            // exact even after a long frame.
            tile->setPositionX(x <= -width ? x + chain.pitch * static_cast<float>(chain.tiles.size()) : x);
        }
    float x = m_scenery->getPositionX() - scenerySpeed * seconds;
    float width = m_scenery->getContentSize().width;
    // The scenery is a single picture and no chain, so it is set back to the right by its own
    // width after it has left.
    m_scenery->setPositionX(x <= -width ? width : x);
}

void EscortSea::showConvoys(const std::vector<Ref<ChargeDartMan>>& convoys)
{
    constexpr float nearest = 14, farthest = horizon - 17, mostBetween = 50;
    constexpr float shrinking = 0.5f; // part of a ship's size that is lost on the way to the horizon
    constexpr float smallestName = 0.88f; // smaller names couldn't be read
    constexpr int columns = 3; // keep the convoys from hiding each other
    // Ships aren't updated in place; the menu and all its items are built anew for each list.
    m_convoys->removeAllChildren();
    auto menu = CCScrollMenu::create();
    menu->setIsRevertTouchPriority(true);
    m_convoys->addChild(menu);
    const float width = getContentSize().width / columns;
    // Five convoys would get 349 / 4 = 87 points each and are held to 50, while eleven get 349 /
    // 10 = 34.9. Counting at least two avoids a division by zero for a single convoy and an
    // underflow for an empty list.
    const float between = std::min((farthest - nearest) / static_cast<float>(std::max<std::size_t>(convoys.size(), 2) - 1), mostBetween);
    // Children added later are drawn on top, hence the way from the last to the first. The index
    // is signed so that it can reach -1, where an empty list begins.
    for (int i = static_cast<int>(convoys.size()) - 1; i >= 0; --i) { // the nearest convoy lies over all others
        const float y = nearest + between * static_cast<float>(i);
        const ChargeDartMan& convoy = *convoys[static_cast<std::size_t>(i)];
        std::minstd_rand dice(static_cast<unsigned>(convoy.playerId)); // a convoy keeps its place within its column when the list is new
        // For small ids the generator's first number is a plain multiple of the id. After a few
        // more steps, neighbouring ids give places that look unrelated.
        dice.discard(3);
        Ref<Node> ship = makeConvoy(convoy);
        // Ships get smaller towards the horizon: at y = 14 the scale is about 0.98, at y = 363
        // about 0.52.
        const float scale = 1 - shrinking * y / horizon;
        ship->setScale(scale);
        // The plate is a child and shrinks with its ship, so it is enlarged in return. At a ship's
        // scale of 0.52 it gets 0.88 / 0.52 = 1.69 and appears at 0.88. This has to come before
        // overhangOf, which reads the plate's scale.
        ship->getChildByTag(plateTag)->setScale(std::max(scale, smallestName) / scale);
        // The drift to the right is taken off, so that a ship narrower than its column doesn't
        // sail out of it. For a wider ship no room is left, and it starts at the column's edge.
        float room = std::max(width - drifting - ship->getContentSize().width * ship->getScaleX(), 0.f);
        // 2 * i % 3 runs through the columns 0, 2, 1, 0, 2, 1, so convoys that follow each other
        // in depth never share a column.
        float x = width * static_cast<float>(2 * i % columns) + room * static_cast<float>(dice() % 100) / 100;
        // Moves a ship at the left edge far enough in that its name and star aren't clipped.
        ship->setPosition(std::max(x, overhangOf(*ship) * ship->getScaleX()), y);
        // Takes the next number from the same dice, after the one for x. Drawing them in another
        // order would change the places.
        ship->runAction(drift(dice));
        menu->addChild(ship);
    }
}

Ref<Node> EscortSea::makeConvoy(const ChargeDartMan& convoy)
{
    // A type outside 1 to 5 gets the nearest picture: 0 shows ship 1, and 9 shows ship 5.
    auto picture = Sprite::createWithSpriteFrameName("escort_ship_" + std::to_string(std::clamp(convoy.type, 1, shipTypes)) + ".png");
    // Keeps the id instead of the convoy, so a tap doesn't depend on a record that a new list may
    // have replaced.
    auto item = MenuItemSprite::create(picture, nullptr, nullptr, [this, id = convoy.playerId](Object*) { m_tapped(id); });
    item->setAnchorPoint(0, 0);
    bool isOwn = convoy.playerId == Global::player->getId();
    auto plate = NineSlice::createWithSpriteFrameName(isOwn ? "ty2_backGround.png" : "ty_122.png");
    auto name = Label::create(convoy.name, Global::globalDefaultFontBold, 17);
    Size size { std::max(name->getContentSize().width + 18, 40.f), 26 };
    plate->setContentSize(size);
    plate->setPosition(item->getContentSize().width / 2, item->getContentSize().height + 8);
    // Comes after the plate has been placed by the old height. A ship 100 high has its plate's
    // middle at 108 and becomes 100 + 8 + 13 = 121 high.
    item->setContentSize(
        item->getContentSize().width, item->getContentSize().height + 8 + size.height / 2); // a tap on the name counts, too
    name->setPosition(size.width / 2, size.height / 2);
    plate->addChild(name);
    if (convoy.isHigh) {
        auto star = Sprite::createWithSpriteFrameName("escort_high_icon.png");
        star->setScale(0.8f);
        star->setPosition(-10, size.height / 2);
        plate->addChild(star);
    }
    item->addChild(plate, 1, plateTag);
    return item;
}

void EscortSea::addNotice(const std::string& text)
{
    m_notices.push_back(text);
    // If a notice is passing, the end of its motion will fetch this one from the queue.
    if (!m_notice)
        nextNotice();
}

void EscortSea::nextNotice()
{
    constexpr float seconds = 15;
    // Called from the end of a motion, this removes the notice that has just passed; called from
    // addNotice, there is none.
    if (m_notice)
        m_notice->removeFromParent();
    m_notice = nullptr;
    m_strip->setVisible(!m_notices.empty());
    if (m_notices.empty())
        return;
    m_notice = Label::create(m_notices.front(), Global::globalDefaultFont, 24);
    m_notices.pop_front();
    m_notice->setAnchorPoint(0, 0.5f);
    m_notice->setPosition(getContentSize().width, stripHeight / 2);
    m_strip->addChild(m_notice);
    // Each notice takes the same 15 seconds, so a long one moves faster. In a sea 600 wide, a text
    // of 200 goes from 600 to -205, until it is wholly out of sight.
    m_notice->runAction(
        sequence(moveTo(seconds, { -m_notice->getContentSize().width - 5, stripHeight / 2 }), call(this, &EscortSea::nextNotice)));
}
