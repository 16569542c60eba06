#pragma once

#include "scene/SlidingScreen.h"
#include "scene/campaign/SweepList.h"

// Sweeps a point, once or several times, and lists what that brings.
class WipeOutScene : public SlidingScreen {
public:
    // Points of the rift and the ruins have no screen of their own: only the question is asked.
    static void open(int point);
    bool init(int point);
    using GameScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void flashScene();
    int mostTimes() const; // at once
    void mulWipeOut();
    std::string rules() const;

    int m_point = 0;
    engine::Ref<engine::Node> m_root;
    engine::Ref<SweepList> m_list;
};
