#include "decor/RotateMenu.h"

#include "engine/action/Actions.h"

#include <cmath>
#include <numbers>

using namespace engine;

namespace {
constexpr int touchPriority = -99999;
constexpr double circle = 2 * std::numbers::pi;
} // namespace

bool RotateMenu::init(Size size, float duration)
{
    if (!Layer::init())
        return false;
    setAnchorIgnoredForPosition(false);
    setContentSize(size);
    m_duration = duration;
    setTouchSwallowing(false);
    takeTouches(touchPriority);
    return true;
}

void RotateMenu::addMenuItem(const Ref<MenuItem>& item)
{
    item->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    addChild(item);
    m_items.push_back(item);
    m_current = m_items.front(); // the item that is in front at the beginning isn't activated
    m_unitAngle = static_cast<float>(circle / static_cast<double>(m_items.size()));
    m_angle = 0;
    updatePositionWithAnimation(true);
}

RotateMenu::Place RotateMenu::placeOf(std::size_t index) const
{
    float turn = static_cast<float>(index) * m_unitAngle + m_angle;
    const Size& size = getContentSize();
    return { { size.width / 2 + size.width / 3 * std::sin(turn), size.height / 1.6f - size.height / 5 * std::cos(turn) },
        0.6f + 0.1f * std::cos(turn) };
}

void RotateMenu::updatePosition()
{
    for (std::size_t i = 0; i < m_items.size(); ++i) {
        Place place = placeOf(i);
        m_items[i]->setPosition(place.position);
        m_items[i]->setScale(place.scale);
        m_items[i]->setZOrder(-static_cast<int>(place.position.y)); // items further down are in front
    }
}

void RotateMenu::updatePositionWithAnimation(bool immediate)
{
    for (const Ref<MenuItem>& item : m_items)
        item->stopAllActions();
    if (immediate) {
        updatePosition();
    } else {
        for (std::size_t i = 0; i < m_items.size(); ++i) {
            Place place = placeOf(i);
            m_items[i]->runAction(moveTo(m_duration, place.position));
            m_items[i]->runAction(scaleTo(m_duration, place.scale));
            m_items[i]->setZOrder(-static_cast<int>(place.position.y));
        }
    }
    scheduleOnce(&RotateMenu::actionEndCallBack, m_duration);
}

float RotateMenu::disToAngle(float distance) const { return distance / (getContentSize().width / 2) * m_unitAngle; }

MenuItem* RotateMenu::getCurrentItem() const
{
    if (m_items.empty())
        return nullptr;
    double angle = std::fmod(m_angle, circle); // the angle grows beyond a full circle if the player keeps turning
    auto index = static_cast<std::size_t>((circle - angle) / m_unitAngle + 0.1 * m_unitAngle);
    return m_items[index % m_items.size()].get();
}

void RotateMenu::rectify(bool forward)
{
    if (m_items.empty())
        return;
    while (m_angle < 0)
        m_angle += static_cast<float>(circle);
    while (m_angle > circle)
        m_angle -= static_cast<float>(circle);
    float third = m_unitAngle / 3;
    m_angle = std::floor((m_angle + (forward ? 2 * third : third)) / m_unitAngle) * m_unitAngle;
}

bool RotateMenu::ccTouchBegan(Touch& touch)
{
    if (!isVisibleWithAncestors())
        return false;
    for (const Ref<MenuItem>& item : m_items)
        item->stopAllActions();
    if (m_current)
        m_current->unselected();
    if (!Rect { {}, getContentSize() }.contains(toNode(touch.getLocation())))
        return false;
    unschedule(&RotateMenu::actionEndCallBack); // while the player touches the carousel, no item is activated
    return true;
}

void RotateMenu::ccTouchMoved(Touch& touch)
{
    m_angle += disToAngle(touch.getDelta().x);
    updatePosition();
}

void RotateMenu::ccTouchEnded(Touch& touch)
{
    rectify(touch.getLocation().x > touch.getStartLocation().x);
    updatePositionWithAnimation(false);
}

void RotateMenu::actionEndCallBack(float)
{
    Ref<MenuItem> front = getCurrentItem();
    if (front == m_current)
        return;
    m_current = front;
    front->selected();
    front->activate();
}
