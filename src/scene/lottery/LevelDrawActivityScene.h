#pragma once

#include "sample/AwardObj.h"
#include "scene/activity/ActivityPage.h"

// A chart with places to search. For gems, the crosshairs find one by chance.
class LevelDrawActivityScene : public ActivityPage {
public:
    using ActivityPage::init;
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void close() override; // not before it has shown what was found

private:
    void createItemNode();
    void createLevelMapNode();
    void aim(float time); // at the place where the player is now
    void flush();
    void flushCount();
    void setMenuState(bool enabled);
    void challengeLevel();
    void found(const std::vector<AwardObj>& awards);
    void stopAction();
    void rest();

    engine::Ref<engine::Node> m_chart;
    engine::Ref<engine::Node> m_order; // the price, and the button
    std::vector<AwardObj> m_awards;
    bool m_isSearching = false;
    bool m_closesAfterwards = false;
};
