#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// How the player's alliance grows, for who comes from the day's tasks.
class GroupGrowScene : public PagedScreen, public Openable {
public:
    bool init() override;
    void open(engine::Object* parameter) override;
    void change(engine::Object* source, int code) override;
};
