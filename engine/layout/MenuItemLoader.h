#pragma once

#include "engine/layout/NodeLoader.h"

namespace engine {

// Makes the buttons of layout documents. A loader for another class of buttons derives from this one and overrides
// createNode, and also onHandlePropTypeSpriteFrame if that class keeps its pictures in another way.
class MenuItemLoader : public NodeLoader {
public:
    Ref<Node> createNode() const override;
    bool accepts(const Node& node) const override;
    bool setProperty(Node& node, const LayoutProperty& property) const override;

protected:
    // Gives the button a picture. The property is "normalSpriteFrame", "selectedSpriteFrame" or "disabledSpriteFrame";
    // the frame is null if the picture doesn't exist.
    virtual void onHandlePropTypeSpriteFrame(Node& node, std::string_view property, const Ref<SpriteFrame>& frame) const;
};

} // namespace engine
