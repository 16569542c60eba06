/*
 * Creates menu item buttons and fills them from a document's properties: a handler for "tap",
 * pictures for three attributes, and the rest through NodeLoader. Each picture goes through the
 * virtual onHandlePropTypeSpriteFrame, which sets it and then compares the normal and the pressed
 * picture, so these two can come in either order.
 */
#include "engine/layout/MenuItemLoader.h"

#include "engine/draw/Sprite.h"
#include "engine/widget/MenuItemSprite.h"

namespace engine {

namespace {

struct Picture {
    std::string_view attribute;
    std::string_view property;
    void (MenuItemSprite::*set)(const Ref<Node>&);
};

constexpr Picture pictures[] = {
    { "normal", "normalSpriteFrame", &MenuItemSprite::setNormalImage },
    { "selected", "selectedSpriteFrame", &MenuItemSprite::setSelectedImage },
    { "disabled", "disabledSpriteFrame", &MenuItemSprite::setDisabledImage },
};

// Frames cut from one texture differ only in their rectangles, so both texture and rectangle have
// to match.
bool showSame(const Sprite& a, const Sprite& b) { return a.getTexture() == b.getTexture() && a.getTextureRect() == b.getTextureRect(); }

} // namespace

Ref<Node> MenuItemLoader::createNode() const { return MenuItemSprite::create(); }

bool MenuItemLoader::accepts(const Node& node) const { return as<const MenuItemSprite>(&node); }

bool MenuItemLoader::setProperty(Node& node, const LayoutProperty& property) const
{
    if (property.name == "tap") {
        // This needs no more than a MenuItem, so a derived loader for buttons without
        // MenuItemSprite's pictures can still use it.
        static_cast<MenuItem&>(node).setHandler(property.handler());
        return true;
    }
    for (const Picture& picture : pictures) {
        if (picture.attribute != property.name)
            continue;
        onHandlePropTypeSpriteFrame(node, picture.property, property.picture());
        return true;
    }
    return NodeLoader::setProperty(node, property);
}

void MenuItemLoader::onHandlePropTypeSpriteFrame(Node& node, std::string_view property, const Ref<SpriteFrame>& frame) const
{
    // A null frame changes no picture, but the comparison below still runs.
    for (const Picture& picture : pictures)
        if (picture.property == property && frame)
            (static_cast<MenuItemSprite&>(node).*picture.set)(Sprite::createWithSpriteFrame(frame));
    // A button that has the same picture while it is pressed shows it darker.
    const auto& item = static_cast<const MenuItemSprite&>(node);
    const auto* normal = as<const Sprite>(item.getNormalImage());
    auto* selected = as<Sprite>(item.getSelectedImage());
    if (normal && selected && showSame(*normal, *selected))
        selected->setColor({ 160, 160, 160 });
}

} // namespace engine
