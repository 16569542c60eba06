#pragma once

#include "decor/ScrollView.h"
#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "scene/reward/RewardTab.h"

#include <map>
#include <vector>

// The welfare hub: all rewards and gifts that a player can take from time to time, each kind on its own page
class SupportCenterScene : public SlidingScreen, public Openable {
public:
    static constexpr int eventClosed = 1951;

    // The page that the screen opens with. Without it, the first page with something to take is shown.
    enum Start { LottoPage = 10, LoginPage = 11 };

    void open(engine::Object* start) override;
    bool init() override;
    void onExit() override;
    void change(engine::Object* source, int code) override;

    void choose(RewardTab::Id tab);

private:
    void chooseWhatWaits();
    std::vector<RewardTab::Id> offered() const;
    void flushMenuPosition();
    void createScrollMenu();
    void showTabs();
    void showWhole(RewardTab::Id tab);

    engine::Ref<ScrollView> m_menu;
    std::vector<RewardTab::Id> m_order; // the tabs in the menu's order
    std::map<RewardTab::Id, engine::Ref<engine::Node>> m_tabs;
    std::map<RewardTab::Id, engine::Ref<engine::Node>> m_pages; // the pages that the player has looked at
    RewardTab::Id m_chosen = RewardTab::count;
};
