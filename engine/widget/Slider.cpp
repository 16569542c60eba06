#include "engine/widget/Slider.h"

#include <algorithm>
#include <cmath>

namespace engine {

Ref<Slider> Slider::create(const Ref<Sprite>& background, const Ref<Sprite>& progress, const Ref<Sprite>& thumb)
{
    return createNode<Slider>(background, progress, thumb);
}

bool Slider::init(const Ref<Sprite>& background, const Ref<Sprite>& progress, const Ref<Sprite>& thumb)
{
    if (!background || !progress || !thumb || !Control::init())
        return false;
    m_progress = progress;
    m_progressRect = progress->getTextureRect();
    m_thumb = thumb;

    Size size = background->getContentSize();
    size.height = std::max(size.height, thumb->getContentSize().height);
    setContentSize(size);
    background->setAnchorPoint(0.5f, 0.5f);
    background->setPosition(size.width / 2, size.height / 2);
    progress->setAnchorPoint(0, 0.5f);
    progress->setPosition(0, size.height / 2);
    thumb->setAnchorPoint(0.5f, 0.5f);
    for (const Ref<Sprite>& part : { background, progress, thumb })
        addChild(part);
    showValue();
    return true;
}

void Slider::setValue(float value)
{
    // The maximum counts even if it is below the minimum.
    m_value = std::min(std::max(value, m_minimum), m_maximum);
    showValue();
    send(ControlEvent::ValueChanged);
}

void Slider::setMinimumValue(float minimum)
{
    m_minimum = minimum;
    setValue(m_value);
}

void Slider::setMaximumValue(float maximum)
{
    m_maximum = maximum;
    setValue(m_value);
}

void Slider::showValue()
{
    float share = m_maximum > m_minimum ? (m_value - m_minimum) / (m_maximum - m_minimum) : 0;
    m_thumb->setPosition(getContentSize().width * share, getContentSize().height / 2);
    Rect shown = m_progressRect;
    shown.size.width *= share;
    m_progress->setTextureRect(shown);
}

// The thumb counts, too, since half of it lies outside the slider at either end.
bool Slider::isHit(const Touch& touch) const
{
    return Control::isHit(touch) || m_thumb->getBoundingBox().contains(toNode(touch.getLocation()));
}

void Slider::held(Touch& touch)
{
    m_before = m_value;
    m_isPulled = isTouchEnabled(); // a list takes its sliders' touches itself, and the finger may be about to scroll it
    follow(touch);
}

// A finger that first moves up or down scrolls the list that the slider lies on, and leaves the value as it was.
void Slider::dragged(Touch& touch)
{
    constexpr float slip = 8;
    const Point way = touch.getLocation() - touch.getStartLocation();
    m_isPulled = m_isPulled || (std::abs(way.x) > slip && std::abs(way.x) >= std::abs(way.y));
    if (m_isPulled || std::abs(way.y) <= slip)
        return follow(touch);
    setValue(m_before);
    ccTouchCancelled(touch);
}

void Slider::follow(const Touch& touch)
{
    float share = std::clamp(toNode(touch.getLocation()).x / getContentSize().width, 0.f, 1.f);
    setValue(m_minimum + share * (m_maximum - m_minimum));
}

void Slider::stateChanged()
{
    m_thumb->setColor(isHeld() ? Color3 { 160, 160, 160 } : Color3 {});
    m_thumb->setOpacity(isEnabled() ? 255 : 128);
}

} // namespace engine
