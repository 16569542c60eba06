#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"

// A chart of the buildings that the player's alliance raises for its wars.
class AllianceWarTechnologyScene : public SlidingScreen, public Openable {
public:
    void open(engine::Object* parameter) override; // shows the screen once the server has told the buildings' levels
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void show();
};
