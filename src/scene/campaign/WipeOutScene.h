#pragma once

#include "scene/SlidingScreen.h"
#include "scene/campaign/SweepList.h"

// Lets the player sweep a point once or several times, and lists what that brings.
class WipeOutScene : public SlidingScreen {
public:
    // For a point of the rift or the ruins, opens no screen and only asks whether to sweep it.
    static void open(int point);
    bool init(int point);
    using GameScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void flashScene();
    int mostTimes() const; // how many sweeps the player can order at once
    void mulWipeOut();
    std::string rules() const;

    int m_point = 0;
    engine::Ref<SweepList> m_list;
};
