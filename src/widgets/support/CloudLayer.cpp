/*
 * Refills the sky up to cloudCount and shifts all clouds at once by moving the one node that holds
 * them. Each update() drops clouds that are too far away, adds new ones outside the screen and,
 * after a drag, lets the field glide to a stop. The touch methods change only m_drag and the
 * field's position, while the clouds drift by their own updates. New places are chosen in the
 * screen's coordinates and then converted to the field's.
 */
#include "support/CloudLayer.h"

#include "engine/base/Format.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "kit/random_kit.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr int touchPriority = -123;
constexpr int cloudZOrder = 20;
constexpr float dragFactor = 1.6f;
constexpr float damping = 0.75f;
constexpr int attempts = 10;

int randomSign() { return randomBelow(2) ? -1 : 1; }

} // namespace

bool CloudLayer::init()
{
    if (!Layer::init())
        return false;
    m_visible = Director::instance().getVisibleSize();
    m_centre = { std::trunc(m_visible.width / 2), std::trunc(m_visible.height / 2) };
    m_rangeX = static_cast<int>(2 * m_visible.width);
    m_rangeY = static_cast<int>(2 * m_visible.height);
    touchRect = { {}, m_visible };
    m_field = Node::create();
    addChild(m_field);
    scheduleUpdate();
    setTouchSwallowing(false);
    takeTouches(touchPriority);
    return true;
}

void CloudLayer::resetAndAddInitClouds()
{
    for (const Ref<CloudNode>& cloud : m_clouds) {
        // The pictures hang in m_field, so removing the cloud's node alone would leave them on the
        // screen.
        cloud->myReleaseTheVars();
        cloud->removeFromParent();
    }
    m_clouds.clear();
    for (int i = 0; i < cloudCount; ++i)
        addOneCloudAtRandom(false);
}

void CloudLayer::update(float)
{
    removeCloudsTooFarAwayFromScreenCenter();
    for (auto missing = cloudCount - static_cast<int>(m_clouds.size()); missing > 0; --missing)
        addOneCloudAtRandom(true);
    if (!m_drag.coasts)
        return;
    // Each frame keeps three quarters of the last step: 16 points become 12, then 9, then 6.75, so
    // the glide adds up to about three times the last step.
    m_drag.lastStep = m_drag.lastStep * damping;
    moveTheLayerWithDeltaPos(m_drag.lastStep);
}

void CloudLayer::removeCloudsTooFarAwayFromScreenCenter()
{
    float limit = 3 * std::max(m_visible.width, m_visible.height);
    // The screen's middle in the field's coordinates, in which the clouds keep their positions.
    Point centre = m_centre - m_field->getPosition();
    std::erase_if(m_clouds, [&](const Ref<CloudNode>& cloud) {
        Point way = cloud->myGetTheCloudPos() - centre;
        if (std::abs(way.x) + std::abs(way.y) <= limit)
            return false;
        cloud->myReleaseTheVars();
        cloud->removeFromParent();
        return true;
    });
}

void CloudLayer::addOneCloudAtRandom(bool entering)
{
    const char* kind = randomBelow(100) < bigCloudPercentage ? "big" : "small";
    int variant = randomBelow(3) + 1;
    std::string cloudFrame = formatText("%sCloud%d.png", kind, variant);
    std::string shadowFrame = withShadows ? formatText("%sShadowCloud%d.png", kind, variant) : "";

    auto cloud = CloudNode::create();
    m_field->addChild(cloud, cloudZOrder);
    cloud->myInitWithCloudSpriteFrameName_CloudShadowSpriteFrameName_ParentNode(cloudFrame, shadowFrame, m_field.get());
    cloud->setSpeed(windVelocity * randomBetween(0.8f, 1.1f));
    m_clouds.push_back(cloud);
    float height = 0.33f * m_visible.height * randomBetween(0.6f, 1.1f);
    // Comes before the placing below, which uses the offset for the shadow.
    cloud->setShadowOffset({ 0, -height });
    Ref<SpriteFrame> frame = SpriteFrameCache::instance().find(cloudFrame);
    cloud->mySetTheCloudPosition(myGetOneCloudRandomPosition(frame ? frame->getSize() : Size {}, entering));
    cloud->beginUpdate();
}

// Gives a cloud of this size a middle that keeps it outside the screen. On a screen of 960 by 640,
// a cloud of 200 by 100 has the limits 580 and 370: with dx = 300 it would be in view, so dy is
// 371 to 1280, up or down. From dx = 580 on, dy may be 1 to 1280.
Point CloudLayer::enteringPlace(Size size) const
{
    auto limitX = static_cast<int>(m_visible.width / 2 + size.width / 2);
    auto limitY = static_cast<int>(m_visible.height / 2 + size.height / 2);
    int signX = randomSign();
    int dx = signX * (m_rangeX - randomBelow(m_rangeX));
    int signY = randomSign();
    if (std::abs(dx) >= limitX)
        limitY = 0; // the cloud is beside the screen, so its height doesn't matter
    int dy = signY * (m_rangeY - randomBelow(m_rangeY - limitY));
    return m_centre + Point { static_cast<float>(dx), static_cast<float>(dy) };
}

// Checks the height at which the cloud's path crosses the right edge. On 960 by 640, the line is
// at 576: from (-40, 200) with a wind of (50, 10), the cloud climbs 1000 * 10 / 50 = 200 to 400
// and passes. The random factor on a cloud's speed doesn't alter this slope.
bool CloudLayer::staysBelowSkyLine(Point place) const
{
    if (!skyLimited)
        return true;
    float skyLine = 0.9f * m_visible.height;
    // Without a sideways wind, the cloud never reaches the right edge: then only its own height counts.
    float rise = windVelocity.x == 0 ? 0 : (m_visible.width - place.x) * windVelocity.y / windVelocity.x;
    return skyLine - (rise + place.y) >= 0;
}

Point CloudLayer::myGetOneCloudRandomPosition(Size size, bool entering)
{
    Point place;
    // If no attempt passes, the last place is used, so that the loop ends with any wind.
    for (int attempt = 0; attempt < attempts; ++attempt) {
        if (entering) {
            place = enteringPlace(size);
        } else {
            place.x = m_centre.x + static_cast<float>(randomBelow(2 * m_rangeX) - m_rangeX);
            place.y = m_centre.y + static_cast<float>(randomBelow(2 * m_rangeY) - m_rangeY);
        }
        if (staysBelowSkyLine(place))
            break;
    }
    return place - m_field->getPosition();
}

void CloudLayer::moveTheLayerWithDeltaPos(Point step)
{
    if (m_direction == None)
        return;
    if (m_direction == Horizontal)
        step.y = 0;
    if (m_direction == Vertical)
        step.x = 0;
    m_field->setPosition(m_field->getPosition() + step);
}

bool CloudLayer::ccTouchBegan(Touch& touch)
{
    Point point = toNode(touch.getLocation());
    if (!touchRect.contains(point))
        return false;
    if (m_drag.touch < 0) {
        m_drag.touch = touch.getId();
        m_drag.lastPoint = point;
        m_drag.lastStep = {};
        m_drag.coasts = false;
        // True if an earlier finger is still down: the new one may then drag at once. Otherwise, a
        // second finger that comes before the first has moved blocks dragging until all are
        // lifted, unless alwaysDrag is set.
        m_drag.hasBegun = m_drag.touchCount > 0;
    } else if (!m_drag.hasBegun) {
        m_drag.hasSeveralFingers = true;
    }
    ++m_drag.touchCount;
    return true;
}

void CloudLayer::ccTouchMoved(Touch& touch)
{
    bool drags = !m_drag.hasSeveralFingers && touch.getId() == m_drag.touch && (m_drag.touchCount < 2 || m_drag.hasBegun);
    if (!alwaysDrag && !drags)
        return;
    m_drag.hasBegun = true;
    Point point = toNode(touch.getLocation());
    m_drag.lastStep = (point - m_drag.lastPoint) * dragFactor;
    if (touchRect.contains(point))
        moveTheLayerWithDeltaPos(m_drag.lastStep);
    // Follows the finger outside touchRect too, so that the clouds don't jump when it comes back.
    m_drag.lastPoint = point;
}

void CloudLayer::release(const Touch& touch, bool coasts)
{
    m_drag.touchCount = std::max(m_drag.touchCount - 1, 0);
    if (m_drag.touchCount == 0)
        m_drag.hasSeveralFingers = false;
    if (touch.getId() == m_drag.touch)
        m_drag.touch = -1;
    m_drag.coasts = coasts;
}

void CloudLayer::ccTouchEnded(Touch& touch) { release(touch, true); }

void CloudLayer::ccTouchCancelled(Touch& touch) { release(touch, false); }

void CloudLayer::onExit()
{
    m_drag = {}; // off the stage, the layer isn't told when touches end
    Layer::onExit();
}
