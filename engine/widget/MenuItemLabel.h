#pragma once

#include "engine/widget/MenuItem.h"

namespace engine {

// A menu item that shows one node, most often a text, and grows a little while it is pressed.
class MenuItemLabel : public MenuItem {
public:
    static Ref<MenuItemLabel> create(const Ref<Node>& label, Handler handler = {});
    using MenuItem::init;
    bool init(const Ref<Node>& label, Handler handler);

    Node* getLabel() const { return m_label.get(); }
    void setLabel(const Ref<Node>& label);

    bool hasColor() const override { return true; }
    void setColor(Color3 color) override;
    void setOpacity(std::uint8_t opacity) override;

    void selected() override;
    void unselected() override;

private:
    Ref<Node> m_label;
    float m_scaleBefore = 1;
};

} // namespace engine
