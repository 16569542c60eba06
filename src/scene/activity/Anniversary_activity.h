#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/giantship/The_ship_of_war.h"

// The screen of the giant ship, which closes when that activity ends. If the sailing era is on, too, it has a second page.
class Anniversary_activity : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    static constexpr Page Ship = FirstPage, SailingEra = SecondPage;

    void watch();
    void end();

    engine::Ref<The_ship_of_war> m_ship; // null until init() opens the ship's page
};
