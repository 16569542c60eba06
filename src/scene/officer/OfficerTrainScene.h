#pragma once

#include "sample/officer/OfficerInfo.h"
#include "scene/PagedScreen.h"

// The screen on which the player trains an officer with merits from the common pool, and promotes him.
//   OfficerTrainScene::open(officer.getTheId(), OfficerTrainScene::Promotion);
class OfficerTrainScene : public PagedScreen {
public:
    enum Purpose { Training, Promotion };

    static void open(int officerId, Purpose purpose);
    using PagedScreen::init;
    bool init(int officerId, Purpose purpose);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void update(float seconds) override; // moves the progress bars after an officer has been trained

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    OfficerInfo* officer() const; // null if the player no longer has the officer
    void flushOfficerInfo();
    void flushOfficerAdvancedInfo();
    void flushRequirements(engine::Node& requirements) const;
    void giveExp(int portion);
    void officerAdvanced();

    // Shows the officer at this level. After a training, the page passes through all levels from the old one to the new one.
    void showLevel(int level);
    void flushExpProgress();
    void beginLearning();
    void endLearning();

    int m_id = 0;
    engine::Ref<engine::Node> m_honours;
    engine::Ref<engine::Node> m_advanced;
    engine::Ref<engine::Node> m_tapCatcher; // ends the motion of the progress bars at a tap; null while they stand still
    engine::Ref<OfficerInfo> m_shown; // the officer at the level that the page shows, which can be lower than his real one
    float m_shownExp = 0;
    float m_shownPool = 0;
};
