#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// Lists what other players' spies do to the player's port, and closes once all of that is over.
class debuffLayer : public PopupScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void flushDebuffArray();

    engine::Ref<BuildScrollView> m_list;
};
