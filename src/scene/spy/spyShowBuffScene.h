#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// Lists the spies' skills that work for the player, and how long each still lasts.
class spyShowBuffScene : public PopupScreen, public ScrollViewContentProducer, public Openable {
public:
    enum RowPart { Picture = 1, Clock, Name, Left, Description }; // nodes of spy_show_buff_node.ccbi

    void open(engine::Object* parameter) override;
    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void flushAll();

    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
};
