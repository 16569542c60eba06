/*
 * Moves two pictures and a thumb together along one coordinate, the seam, and turns touches into
 * an on-off state. Placing the parts is left to moveSeam, whether init, setOn or a drag asks for
 * it. A touch starts in held, which clears two flags; dragged sets them, and released reads them
 * and ends in setOn.
 */
#include "engine/widget/Switch.h"

#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"

namespace engine {

Ref<Switch> Switch::create(const Ref<Sprite>& mask, const Ref<Sprite>& on, const Ref<Sprite>& off, const Ref<Sprite>& thumb,
    const Ref<Label>& onLabel, const Ref<Label>& offLabel)
{
    return createNode<Switch>(mask, on, off, thumb, onLabel, offLabel);
}

bool Switch::init(const Ref<Sprite>& mask, const Ref<Sprite>& on, const Ref<Sprite>& off, const Ref<Sprite>& thumb,
    const Ref<Label>& onLabel, const Ref<Label>& offLabel)
{
    if (!mask || !on || !off || !thumb || !Control::init())
        return false;
    setContentSize(mask->getContentSize());
    mask->setAnchorPoint(0, 0);
    auto window = ClipNode::create(mask);
    window->setAlphaThreshold(0.5f);
    addChild(window);

    m_pictures = Node::create();
    window->addChild(m_pictures);
    on->setAnchorPoint(1, 0);
    off->setAnchorPoint(0, 0);
    m_pictures->addChild(on);
    m_pictures->addChild(off);
    // Each label lies in the middle of the part that the thumb leaves free.
    float halfThumb = thumb->getContentSize().width / 2;
    // With a width of 100 and a thumb of 40, this is 20 + 60 / 2 = 50. When on, the seam is at 80,
    // so the label at -50 shows at 30, halfway along the free part from 0 to 60.
    float middle = halfThumb + (getContentSize().width - halfThumb * 2) / 2;
    for (const auto& [label, x] : { std::pair(onLabel, -middle), std::pair(offLabel, middle) })
        if (label) {
            label->setPosition(x, getContentSize().height / 2);
            m_pictures->addChild(label);
        }

    m_thumb = thumb;
    addChild(thumb);
    moveSeam(seamFor(m_on), false);
    return true;
}

float Switch::seamFor(bool on) const
{
    float halfThumb = m_thumb->getContentSize().width / 2;
    return on ? getContentSize().width - halfThumb : halfThumb;
}

void Switch::moveSeam(float x, bool animated)
{
    Point thumb { x, getContentSize().height / 2 };
    // An older slide that still runs would pull the parts away from where a drag puts them.
    m_pictures->stopAllActions();
    m_thumb->stopAllActions();
    if (animated) {
        m_pictures->runAction(easeSineOut(moveTo(0.15f, { x, 0 })));
        m_thumb->runAction(easeSineOut(moveTo(0.15f, thumb)));
        return;
    }
    m_pictures->setPosition(x, 0);
    m_thumb->setPosition(thumb);
}

void Switch::setOn(bool on, bool animated)
{
    moveSeam(seamFor(on), animated);
    // m_on changes before the event is sent, so a listener that asks isOn gets the new state.
    if (std::exchange(m_on, on) != on)
        send(ControlEvent::ValueChanged);
}

void Switch::dragged(Touch& touch)
{
    constexpr float tolerance = 10;
    Point way = touch.getLocation() - touch.getStartLocation();
    m_passed |= std::abs(way.y) > std::max(tolerance, std::abs(way.x));
    m_dragged |= std::abs(way.x) > tolerance;
    // std::clamp needs its lower bound first, so the thumb must not be wider than the mask.
    if (m_dragged && !m_passed)
        moveSeam(std::clamp(toNode(touch.getLocation()).x, seamFor(false), seamFor(true)), false);
}

void Switch::released(Touch&, bool inside)
{
    bool isPastMiddle = m_thumb->getPositionX() > getContentSize().width / 2;
    // After a drag the thumb's place decides, wherever the finger is lifted; a tap has to end
    // inside. setOn runs even if nothing turns, because it slides a half-dragged thumb back to its
    // end.
    bool turns = m_dragged ? isPastMiddle != m_on : inside;
    setOn(turns && !m_passed ? !m_on : m_on, true);
}

void Switch::stateChanged()
{
    m_thumb->setColor(isHeld() ? Color3 { 200, 200, 200 } : Color3 {});
    m_thumb->setOpacity(isEnabled() ? 255 : 128);
}

} // namespace engine
