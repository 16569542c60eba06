#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/ScrollView.h"

// A plane that flies across the port. If the player taps on it, he gets what it carries.
class FlyPlane : public engine::Node {
public:
    static engine::Ref<FlyPlane> create(ScrollView* view) { return engine::createNode<FlyPlane>(view); }
    using Node::init;
    bool init(ScrollView* view);
    ~FlyPlane() override;
    void onExit() override;

private:
    void flyLine();
    void boom();
    void removeEnd() { removeFromParent(); }

    engine::Weak<ScrollView> m_view;
    engine::Ref<CCScrollMenu> m_menu;
    engine::Ref<engine::Node> m_marks;
    engine::Size m_size;
    bool m_fliesRight = false;
};
