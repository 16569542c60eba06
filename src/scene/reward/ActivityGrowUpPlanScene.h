#pragma once

#include "scene/SubPages.h"
#include "scene/reward/RewardPage.h"

struct GrowUpActivtyLevelElement;
struct GrowUpActivtyNumElement;

// The page of the growth plan. Players who have joined it get gems for their levels. The more players join, the more rewards
// there are for everybody.
class ActivityGrowUpPlanScene : public RewardPage {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<ActivityGrowUpPlanScene>(size); }
    static bool isHaveGrowUpPlanAward();

    bool init(engine::Size size) override;
    void flush() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    enum Tab { Levels, Everybody, tabs };

    static void buyGrowUpPlan();
    void flushBuyPlanMenu();
    void flushTheExclamationIcon();
    engine::Ref<engine::Node> makeLevelStep(const GrowUpActivtyLevelElement& step) const;
    engine::Ref<engine::Node> makeNumberStep(const GrowUpActivtyNumElement& step) const;

    engine::Ref<engine::Node> m_panel;
    engine::Ref<SubPages> m_pages;
    engine::Ref<BuildScrollView> m_lists[tabs]; // the lists of the tabs; null until the player looks at a tab
    int m_level = 0; // the player's level that the rows show
};
