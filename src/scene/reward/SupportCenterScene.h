#pragma once

#include "decor/ScrollView.h"
#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "scene/reward/RewardTab.h"

#include <map>
#include <vector>

// The welfare hub: all that a player is given, each kind on a page of its own.
class SupportCenterScene : public SlidingScreen, public Openable {
public:
    static constexpr int eventClosed = 1951;

    // What it opens with; without it, what waits comes first.
    enum Start { LottoPage = 10, LoginPage = 11 };

    void open(engine::Object* start) override;
    bool init() override;
    void onExit() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

    void choose(RewardTab::Id tab);

private:
    void chooseWhatWaits();
    std::vector<RewardTab::Id> offered() const;
    void flushMenuPosition();
    void createScrollMenu();
    void showTabs();
    void showWhole(RewardTab::Id tab);

    engine::Ref<engine::Node> m_root;
    engine::Ref<ScrollView> m_menu;
    std::vector<RewardTab::Id> m_order; // of the tabs
    std::map<RewardTab::Id, engine::Ref<engine::Node>> m_tabs;
    std::map<RewardTab::Id, engine::Ref<engine::Node>> m_pages; // those that were shown
    RewardTab::Id m_chosen = RewardTab::count;
};
