/*
 * Declares a popup that builds the rows of its own table of enemies and refills that table when
 * the alliance's list changes.
 */
#pragma once

#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

class EnemyList : public PopupScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<EnemyList> create() { return engine::createNode<EnemyList>(); }
    bool init() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();

    engine::Ref<BuildScrollView> m_list;
};
