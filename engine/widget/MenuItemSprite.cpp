/*
 * Shows one of up to three child nodes and hides the others. The setters fill their slots through
 * replaceImage(), which keeps the children in step with the slots. A change of image or state ends
 * in showImage(), which chooses again from the flags of the base class, so the overrides have to
 * change those first.
 */
#include "engine/widget/MenuItemSprite.h"

namespace engine {

Ref<MenuItemSprite> MenuItemSprite::create(const Ref<Node>& normal, const Ref<Node>& selected, const Ref<Node>& disabled, Handler handler)
{
    return createNode<MenuItemSprite>(normal, selected, disabled, std::move(handler));
}

bool MenuItemSprite::init(const Ref<Node>& normal, const Ref<Node>& selected, const Ref<Node>& disabled, Handler handler)
{
    if (!MenuItem::init(std::move(handler)))
        return false;
    // The normal image comes first because it sets the item's size, against which the disabled
    // image is centred.
    setNormalImage(normal);
    setSelectedImage(selected);
    setDisabledImage(disabled);
    return true;
}

void MenuItemSprite::setNormalImage(const Ref<Node>& image)
{
    replaceImage(m_normal, image);
    if (m_normal)
        setContentSize(m_normal->getContentSize());
}

void MenuItemSprite::replaceImage(Ref<Node>& slot, const Ref<Node>& image)
{
    if (slot == image)
        return;
    Ref<Node> former = std::exchange(slot, image);
    // The slot already holds the new image here, so this finds out whether another slot still uses
    // the former one; a node that serves twice stays a child.
    if (former && former != m_normal && former != m_selected && former != m_disabled)
        removeChild(former.get());
    if (image && image->getParent() != this) {
        image->setAnchorPoint(0, 0);
        addChild(image);
    }
    showImage();
}

void MenuItemSprite::showImage()
{
    Node* shown = m_normal.get();
    if (!isEnabled() && m_disabled)
        shown = m_disabled.get();
    // Checked last, so the selected look wins over the disabled one.
    if (isSelected() && m_selected)
        shown = m_selected.get();
    if (m_disabled && m_disabled != m_normal) { // a disabled image of another size is centred, so that the caption still lies on it
        // An item of 100 x 40 puts a disabled image of 80 x 30 at (10, 5).
        const Size size = m_disabled->getContentSize();
        m_disabled->setPosition((getContentSize().width - size.width) / 2, (getContentSize().height - size.height) / 2);
    }
    for (const Ref<Node>& image : { m_normal, m_selected, m_disabled })
        if (image)
            image->setVisible(image.get() == shown);
}

void MenuItemSprite::setColor(Color3 color)
{
    MenuItem::setColor(color);
    for (const Ref<Node>& image : { m_normal, m_selected, m_disabled })
        if (image)
            image->setColor(color);
}

void MenuItemSprite::setOpacity(std::uint8_t opacity)
{
    MenuItem::setOpacity(opacity);
    for (const Ref<Node>& image : { m_normal, m_selected, m_disabled })
        if (image)
            image->setOpacity(opacity);
}

void MenuItemSprite::setEnabled(bool enabled)
{
    MenuItem::setEnabled(enabled);
    showImage();
}

void MenuItemSprite::selected()
{
    MenuItem::selected();
    showImage();
}

void MenuItemSprite::unselected()
{
    MenuItem::unselected();
    showImage();
}

} // namespace engine
