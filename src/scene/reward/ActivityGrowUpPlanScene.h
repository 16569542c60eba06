#pragma once

#include "scene/SubPages.h"
#include "scene/reward/RewardPage.h"

struct GrowUpActivtyLevelElement;
struct GrowUpActivtyNumElement;

// The growth plan: whoever joins it gets gems with every tenth level. The more captains do, the more there is for everybody.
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
    engine::Ref<BuildScrollView> m_lists[tabs]; // those that have been looked at
    int m_level = 0; // of the player, as the rows show it
};
