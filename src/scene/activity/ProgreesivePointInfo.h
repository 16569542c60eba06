#pragma once

#include "scene/PopupScreen.h"

// The task and the reward of a point on the way from harbour to harbour. The button leads to the task, or claims the reward.
class ProgreesivePointInfo : public PopupScreen {
public:
    static engine::Ref<ProgreesivePointInfo> create(int sid) { return engine::createNode<ProgreesivePointInfo>(sid); }
    using PopupScreen::init;
    bool init(int sid);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void showAwards(int bag);
    void flushButton();
    void clickInfoButton();

    int m_sid = 0;
};
