#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The short way to what is taken every day: the day's award, its boxes, and gifts that don't wait for long.
class DailyScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override;
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void showTabs();

    bool m_hasLimited = false;
};
