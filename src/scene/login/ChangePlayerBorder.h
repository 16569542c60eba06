#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"
#include "ui/ScrollViewContentProducer.h"

// The roles of the player's account on this server, between which he can switch.
class ChangePlayerBorder : public FormScreen, public Openable, public ScrollViewContentProducer {
public:
    void open(engine::Object* parameter) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* role) override;
};
