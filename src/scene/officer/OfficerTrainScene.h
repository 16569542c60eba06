#pragma once

#include "sample/officer/OfficerInfo.h"
#include "scene/PagedScreen.h"

// One officer learns from the common pool of feats, and is promoted.
//   OfficerTrainScene::open(officer.getTheId(), OfficerTrainScene::Promotion);
class OfficerTrainScene : public PagedScreen {
public:
    enum Purpose { Training, Promotion };

    static void open(int officerId, Purpose purpose);
    using PagedScreen::init;
    bool init(int officerId, Purpose purpose);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void update(float seconds) override; // while the officer learns

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    OfficerInfo* officer() const; // null once he is gone
    void flushOfficerInfo();
    void flushOfficerAdvancedInfo();
    void flushRequirements(engine::Node& requirements) const;
    void giveExp(int portion);
    void officerAdvanced();

    // The training page shows him on his way from what he knew to what he knows now.
    void showLevel(int level);
    void flushExpProgress();
    void beginLearning();
    void endLearning();

    int m_id = 0;
    engine::Ref<engine::Node> m_honours;
    engine::Ref<engine::Node> m_advanced;
    engine::Ref<engine::Node> m_tapCatcher; // while he learns
    engine::Ref<OfficerInfo> m_shown; // at the level that the page shows
    float m_shownExp = 0;
    float m_shownPool = 0;
};
