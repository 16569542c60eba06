#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// Shows how the player's alliance grows. A daily task leads here.
class GroupGrowScene : public PagedScreen, public Openable {
public:
    bool init() override;
    void open(engine::Object* parameter) override;
    void change(engine::Object* source, int code) override;
};
