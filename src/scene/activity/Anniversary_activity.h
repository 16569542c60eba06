#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/giantship/The_ship_of_war.h"

// The ship of war that everybody fights, and beside it the sailing era. Both are on at the same time, and the frame closes
// with them.
class Anniversary_activity : public PagedScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    static constexpr Page Ship = FirstPage, SailingEra = SecondPage;

    void watch();
    void end();

    engine::Ref<The_ship_of_war> m_ship; // null until it is first shown
};
