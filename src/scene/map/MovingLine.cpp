/*
 * Draws a route as a row of sprites with a repeating arrow picture, laid along the x axis of a
 * node that is turned towards the end point. Each update shifts the picture to make the arrows
 * move, and then places the ship by the clock. The ship hangs in a holder of its own under another
 * parent, with the line's position and rotation, so distances along the route are plain x values
 * there too. On arrival the line only fires an event; the listener has to take away both line and
 * ship.
 */
#include "scene/map/MovingLine.h"

#include "client/ClientHelpers.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

#include <cmath>

using namespace engine;

namespace {
constexpr float longestSegment = 2000;

// fmod keeps the sign, so -90 stays -90 and becomes 270 here.
float withinCircle(float degrees)
{
    degrees = std::fmod(degrees, 360.f);
    return degrees < 0 ? degrees + 360 : degrees;
}
} // namespace

Ref<MovingLine> MovingLine::createWithFileName_startPos_endPos_moveXSpeed(const std::string& file, Point start, Point end, float speed)
{
    auto line = createNode<MovingLine>();
    if (!line->myInitWithFileName_startPos_endPos(file, start, end))
        return nullptr;
    line->mySetTheMoveSpeedVec({ speed, 0 });
    return line;
}

Ref<MovingLine>
MovingLine::createWithFileName_startPos_endPos_moveXSpeed_shipCurPos_shipSpeed_shipFileName_shipFrameNamePrefix_theParent_theZorder(
    const std::string& file, Point start, Point end, float speed, float shipDistance, float shipSpeed, const Ship& ship)
{
    auto line = createWithFileName_startPos_endPos_moveXSpeed(file, start, end, speed);
    if (!line)
        return nullptr;
    line->mySetTheShipCurPos(shipDistance);
    line->mySetTheShipMoveSpeed(shipSpeed);
    line->mySetAndAddTheShipWithFileName_FrameNamePrefix_theParent_theZorder(ship);
    return line;
}

bool MovingLine::myInitWithFileName_startPos_endPos(const std::string& file, Point start, Point end)
{
    Ref<Texture> texture = TextureCache::instance().add(file);
    // A picture wider than the longest segment would make the segment below 0 wide, and the count
    // would divide by it.
    if (!texture || !check(texture->getSize().width <= longestSegment, "the picture of a route is too wide"))
        return false;
    texture->setRepeating(true);
    m_arrow = texture->getSize();
    m_length = (end - start).length();
    // A whole number of pictures, so that the pattern runs on across the seams. A picture 60 wide
    // gives segments of 1980; a route of 4500 then needs three, the last 540 wide.
    float segment = std::floor(longestSegment / m_arrow.width) * m_arrow.width;
    auto count = static_cast<int>(m_length / segment) + 1;
    for (int i = 0; i < count; ++i) {
        float left = static_cast<float>(i) * segment;
        float width = i + 1 < count ? segment : m_length - left;
        auto sprite = Sprite::createWithTexture(texture, { {}, { width, m_arrow.height } });
        sprite->setPosition(left + width / 2, 0);
        addChild(sprite);
        m_segments.push_back(sprite);
    }
    m_angle = withinCircle(toDegrees(std::atan2(end.y - start.y, end.x - start.x)));
    // The engine turns clockwise for positive degrees, while atan2 counts counter-clockwise.
    setRotation(-m_angle);
    setPosition(start);
    scheduleUpdate();
    return true;
}

void MovingLine::mySetTheLineColor(Color3 color)
{
    for (const Ref<Sprite>& segment : m_segments)
        segment->setColor(color);
}

void MovingLine::mySetAndAddTheShipWithFileName_FrameNamePrefix_theParent_theZorder(const Ship& ship)
{
    if (!check(ship.parent && ship.frameCount > 0, "a route's ship needs a parent and frames"))
        return;
    SpriteFrameCache::instance().addSheet(ship.framesFile);
    float step = 360.f / static_cast<float>(ship.frameCount);
    // Rounds to the nearest picture. With 32 pictures a step is 11.25 degrees, so an angle of 50
    // gives heading 4 and leaves 5 degrees over.
    auto heading = static_cast<int>(std::floor(m_angle / step + 0.5f));
    float leftover = m_angle - static_cast<float>(heading) * step;
    // Pictures run clockwise from up, headings counter-clockwise from the right, hence a quarter
    // circle minus the heading: 8 - 4 is picture 4. At 180 degrees, 8 - 16 is -8, which becomes
    // 24.
    int frame = (ship.frameCount / 4 - heading) % ship.frameCount;
    if (frame < 0)
        frame += ship.frameCount;

    m_ship = Sprite::createWithSpriteFrameName(formatText("%s%d.png", ship.framePrefix, frame));
    m_ship->setPosition(m_shipDistance, 0);
    // Cancels the holder's rotation, so that the picture stands upright. With turnsFinely the
    // leftover remains, and the ship at 50 degrees is turned by the last 5.
    m_ship->setRotation(ship.turnsFinely ? m_angle - leftover : m_angle);
    m_shipHolder = Node::create();
    m_shipHolder->setPosition(getPosition());
    m_shipHolder->setRotation(getRotation());
    m_shipHolder->addChild(m_ship);
    ship.parent->addChild(m_shipHolder, ship.zOrder);
}

// Needed besides removing the line, since the holder belongs to the ship's parent and would stay
// on the map.
void MovingLine::removeTheShip()
{
    if (m_shipHolder)
        m_shipHolder->removeFromParent();
    m_shipHolder = nullptr;
    m_ship = nullptr;
}

void MovingLine::update(float seconds)
{
    m_scroll = m_scroll + m_scrollSpeed * seconds;
    if (m_scroll.x > m_arrow.width)
        m_scroll.x = 0;
    if (m_scroll.y > m_arrow.height)
        m_scroll.y = 0;
    // The visible part moves backwards over the picture, so the arrows seem to move forwards. Each
    // segment keeps its own size, as the last one can be shorter.
    for (const Ref<Sprite>& segment : m_segments)
        segment->setTextureRect({ m_scroll * -1, segment->getTextureRect().size });
    if (m_ship)
        moveShip();
}

void MovingLine::moveShip()
{
    const double now = static_cast<double>(client::currentTimeMillis()) / 1000;
    // Past this point endTime is greater than startTime whenever the division below runs. The
    // listener may destroy this line, so nothing may touch its members after the event.
    if (now > endTime)
        return removeSelf();
    // The share of the time is the share of the way: 25 of 100 seconds on a route of 800 points
    // puts the ship at 200. Before the start it waits at 0.
    const double share = now > startTime ? (now - startTime) / (endTime - startTime) : 0;
    m_shipDistance = static_cast<float>(m_length * share);
    m_ship->setPosition(m_shipDistance, 0);
}

void MovingLine::removeSelf() { fire(eventArrived, this); }
