#pragma once

#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// The players whom the player has blocked. He can look at them and let them speak again.
class BlackListPane : public PopupScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<BlackListPane> create() { return engine::createNode<BlackListPane>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* player) override;
    void changeO(engine::Object* source, int code, engine::Object* name) override;

private:
    void flush();

    engine::Ref<BuildScrollView> m_list;
};
