#pragma once

#include "sample/AwardObj.h"
#include "scene/activity/ActivityPage.h"

// A chart on which the player pays gems to search places. The game chooses each place at random and moves the
// crosshairs there.
class LevelDrawActivityScene : public ActivityPage {
public:
    using ActivityPage::init;
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void close() override; // waits for the end of a running search

private:
    void createItemNode();
    void createLevelMapNode();
    void aim(float time);
    void flush();
    void flushCount();
    void setMenuState(bool enabled);
    void challengeLevel();
    void found(const std::vector<AwardObj>& awards);
    void stopAction();
    void rest();

    engine::Ref<engine::Node> m_chart;
    engine::Ref<engine::Node> m_order; // the price of a search and the button that orders it
    std::vector<AwardObj> m_awards;
    bool m_isSearching = false;
    bool m_closesAfterwards = false;
};
