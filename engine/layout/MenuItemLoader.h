#pragma once

#include "engine/layout/NodeLoader.h"

namespace engine {

// The loader of buttons. One for a class of buttons of its own overrides createNode, and
// onHandlePropTypeSpriteFrame where the class keeps its pictures in its own way.
class MenuItemLoader : public NodeLoader {
public:
    Ref<Node> createNode() const override;
    bool setProperty(Node& node, const LayoutProperty& property) const override;

protected:
    // The property is "normalSpriteFrame", "selectedSpriteFrame" or "disabledSpriteFrame". The frame is
    // null where there is no such picture.
    virtual void onHandlePropTypeSpriteFrame(Node& node, std::string_view property, const Ref<SpriteFrame>& frame) const;
};

} // namespace engine
