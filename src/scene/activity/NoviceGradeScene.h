#pragma once

#include "common/PromotionKind.h"
#include "scene/activity/ActivityPage.h"

class Accumulation;

// The page of rewards that new captains get for the levels of their command centre
class NoviceGradeScene : public ActivityPage, public ScrollViewContentProducer {
public:
    static constexpr int promotion = PromotionKind::PortGrows;

    bool init() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    void askForSteps();
    void show();
    void taken(int sid, int);

    std::vector<engine::Ref<Accumulation>> m_steps;
};
