#pragma once

#include "scene/PagedScreen.h"

// What the player gets for his comrades' purchases, levels and power, a page for each
class ComradeRecruitAwardScene : public PagedScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<ComradeRecruitAwardScene> create() { return engine::createNode<ComradeRecruitAwardScene>(); }
    static bool isHaveComradesRecruitAward();

    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void flushMarks();

    engine::Ref<BuildScrollView> m_lists[3];
};
