#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

#include <vector>

// Which spies are to go to a port. It is opened with the TargetInfo of that.
class spyChoiceForDispatchScene : public PopupScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();
    void select(int spyId);
    void sure();

    int m_cell = 0;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
    std::vector<int> m_chosen; // ids, in the order of choice
};
