/*
 * Sizes a button to its title and shows its state through its backgrounds. fit() has to run after
 * each change of title or background, and stateChanged() sets visibility, colour and opacity anew
 * from isHeld() and isEnabled().
 */
#include "engine/widget/ControlButton.h"

#include "engine/text/Label.h"

namespace engine {

Ref<ControlButton> ControlButton::create(const Ref<Label>& title, const Ref<Node>& background)
{
    return createNode<ControlButton>(title, background);
}

bool ControlButton::init(const Ref<Label>& title, const Ref<Node>& background)
{
    if (!title || !background || !Control::init())
        return false;
    m_title = title;
    m_background = background;
    // Kept because fit() resizes the background itself; without it, the button couldn't shrink
    // again after a long title.
    m_smallest = background->getContentSize();
    addChild(background);
    title->setAnchorPoint(0.5f, 0.5f);
    addChild(title, 1);
    fit();
    return true;
}

void ControlButton::setTitle(const std::string& title)
{
    m_title->setString(title);
    fit();
}

void ControlButton::setSelectedBackground(const Ref<Node>& background)
{
    if (m_selectedBackground)
        removeChild(m_selectedBackground.get());
    m_selectedBackground = background;
    if (background)
        addChild(background);
    fit();
    // Hides the new background at once unless the button is pressed.
    stateChanged();
}

void ControlButton::fit()
{
    constexpr Size margin { 12, 6 };
    Size text = m_title->getContentSize();
    // A background of 100 x 40 with a title of 120 x 20 gives 144 x 40: the width follows the
    // text, 120 + 24, while the height stays, as 20 + 12 is less than 40.
    setContentSize(std::max(m_smallest.width, text.width + margin.width * 2), std::max(m_smallest.height, text.height + margin.height * 2));
    m_title->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    for (const Ref<Node>& background : { m_background, m_selectedBackground })
        if (background) {
            background->setAnchorPoint(0, 0);
            background->setContentSize(getContentSize());
        }
}

void ControlButton::stateChanged()
{
    bool isPressed = isHeld();
    if (m_selectedBackground)
        m_selectedBackground->setVisible(isPressed);
    m_background->setVisible(!isPressed || !m_selectedBackground);
    m_background->setColor(isPressed ? Color3 { 160, 160, 160 } : Color3 {});
    m_background->setOpacity(isEnabled() ? 255 : 128);
    m_title->setOpacity(isEnabled() ? 255 : 128);
}

} // namespace engine
