#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

#include <vector>

// Asks which spies are to visit a port. Opens with the port's TargetInfo.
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
    std::vector<int> m_chosen; // ids of the chosen spies, in the order of choice
};
