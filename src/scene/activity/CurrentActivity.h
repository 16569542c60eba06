#pragma once

#include "scene/PopupScreen.h"

// The conditions of the current activity, each with its reward
class CurrentActivity : public PopupScreen {
public:
    static engine::Ref<CurrentActivity> create() { return engine::createNode<CurrentActivity>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void onEnter() override;

private:
    void createInfoNodes();

    engine::Ref<engine::Node> m_rows;
};
