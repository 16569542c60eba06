/*
 * Keeps one child node as the item's whole look: the label gives the item its size, takes on its
 * colour and opacity, and is enlarged with it while the item is selected.
 */
#include "engine/widget/MenuItemLabel.h"

namespace engine {

Ref<MenuItemLabel> MenuItemLabel::create(const Ref<Node>& label, Handler handler)
{
    return createNode<MenuItemLabel>(label, std::move(handler));
}

bool MenuItemLabel::init(const Ref<Node>& label, Handler handler)
{
    if (!MenuItem::init(std::move(handler)))
        return false;
    setLabel(label);
    return true;
}

void MenuItemLabel::setLabel(const Ref<Node>& label)
{
    if (m_label == label)
        return;
    if (Ref<Node> former = std::exchange(m_label, label))
        removeChild(former.get());
    if (!label)
        return;
    label->setAnchorPoint(0, 0);
    addChild(label);
    // The size is read only here, so a text that grows later leaves the item's size as it was.
    setContentSize(label->getContentSize());
}

void MenuItemLabel::setColor(Color3 color)
{
    MenuItem::setColor(color);
    if (m_label)
        m_label->setColor(color);
}

void MenuItemLabel::setOpacity(std::uint8_t opacity)
{
    MenuItem::setOpacity(opacity);
    if (m_label)
        m_label->setOpacity(opacity);
}

void MenuItemLabel::selected()
{
    // A second call would take the enlarged scale for the normal one: 1 grows to 1.1, which would
    // be stored and grow to 1.21.
    if (isSelected())
        return;
    MenuItem::selected();
    m_scaleBefore = getScale();
    setScale(m_scaleBefore * 1.1f);
}

void MenuItemLabel::unselected()
{
    if (!isSelected())
        return;
    MenuItem::unselected();
    setScale(m_scaleBefore);
}

} // namespace engine
