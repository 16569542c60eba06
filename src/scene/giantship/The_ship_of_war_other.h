#pragma once

#include "scene/PagedScreen.h"
#include "scene/SubPages.h"

// Shows the upgrades for the player's taps on the giant ship, the rewards for sinking such ships, and the ranking.
class The_ship_of_war_other : public PagedScreen {
public:
    static constexpr Page Upgrades = FirstPage, Rewards = SecondPage;
    using PagedScreen::Page;

    static engine::Ref<The_ship_of_war_other> create(Page page) { return engine::createNode<The_ship_of_war_other>(page); }
    using PagedScreen::init;
    bool init(Page page);
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void flushMark();
    void tick();

    engine::Ref<SubPages> m_rewards; // null until the player looks at the rewards' page
};
