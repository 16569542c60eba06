// The elements that the engine brings, save for the buttons.

#include "engine/draw/Sprite.h"
#include "engine/layout/MenuItemLoader.h"
#include "engine/scene/Layer.h"
#include "engine/widget/Menu.h"

namespace engine {

namespace {

// For a class without properties of its own.
template <class T> class PlainLoader : public NodeLoader {
    Ref<Node> createNode() const override { return T::create(); }
};

class SpriteLoader : public NodeLoader {
    Ref<Node> createNode() const override { return Sprite::create(); }
    bool setProperty(Node& node, const LayoutProperty& property) const override
    {
        auto& sprite = static_cast<Sprite&>(node);
        if (property.name == "picture")
            sprite.setSpriteFrame(property.picture());
        else if (property.name == "flip") {
            sprite.setFlippedX(property.text.find('x') != std::string_view::npos);
            sprite.setFlippedY(property.text.find('y') != std::string_view::npos);
        } else
            return NodeLoader::setProperty(node, property);
        return true;
    }
};

const NodeLoader::Registration registrations[] = {
    { "node", make<NodeLoader>() },
    { "layer", make<PlainLoader<Layer>>() },
    { "sprite", make<SpriteLoader>() },
    { "menu", make<PlainLoader<Menu>>() },
    { "item", make<MenuItemLoader>() },
};

} // namespace

} // namespace engine
