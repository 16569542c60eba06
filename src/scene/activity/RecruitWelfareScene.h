#pragma once

#include "scene/SubPages.h"
#include "scene/reward/RewardPage.h"

struct RecruitAwardInfo;
struct RecruitTask;
struct WelfareOneDay;

// The page of a newcomer's first week. Each of the seven days has gifts, tasks, and an item at half its price.
class RecruitWelfareScene : public RewardPage {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<RecruitWelfareScene>(size); }
    bool init(engine::Size size) override;
    void flush() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    enum Tab { Gifts, Tasks, Discount, tabs };

    void choiceOneDay(int day);
    void showDay();
    void flashMark();
    void showTimes();
    ListItems itemsOf(Tab tab) const;
    engine::Ref<engine::Node> makeAward(const RecruitAwardInfo& award) const;
    engine::Ref<engine::Node> makeTask(const RecruitTask& task, int index) const;
    engine::Ref<engine::Node> makeDiscount(const WelfareOneDay& day) const;
    static void buyDiscountProp(int day, int propSid);

    int m_day = 0;
    engine::Ref<engine::Node> m_head;
    engine::Ref<engine::Node> m_emptySign;
    engine::Ref<SubPages> m_pages; // the three tabs of the chosen day
    engine::Ref<BuildScrollView> m_lists[tabs]; // the lists of the tabs; null until the player looks at a tab
};
