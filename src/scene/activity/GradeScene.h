#pragma once

#include "common/PromotionKind.h"
#include "sample/AwardObj.h"
#include "scene/activity/ActivityPage.h"

// The page of the activity in which a player gets a gift once for giving his opinion of the game in the store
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

    bool m_isAwardOpen = false; // the player can still take the gift
    bool m_gradesFirst = false;
    std::string m_storeLink;
    std::vector<AwardObj> m_awards;
};
