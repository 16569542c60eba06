#pragma once

#include "common/PromotionKind.h"
#include "sample/AwardObj.h"
#include "scene/activity/ActivityPage.h"

// Whoever says in the store what he thinks of the game gets a gift, once.
class GradeScene : public ActivityPage, public ScrollViewContentProducer {
public:
    static constexpr int promotion = PromotionKind::TellUsHowYouLikeIt;

    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    void sendInfo();
    void show();
    void openURL();
    void getAward();
    void markGraded();
    void markTaken();

    bool m_isAwardOpen = false; // he hasn't taken it
    bool m_gradesFirst = false;
    std::string m_storeLink;
    std::vector<AwardObj> m_awards;
};
