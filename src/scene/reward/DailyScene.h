#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// A short way to the rewards that the player takes every day: the one for his login, the boxes of his tasks, and gifts that end
// soon
class DailyScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void chooseWhatWaits();
    void showTabs();

    bool m_hasLimited = false;
};
