#pragma once

#include "common/PromotionKind.h"
#include "sample/AwardObj.h"
#include "scene/activity/ActivityPage.h"

// The page of the activity in which a player gets a gift for inviting a friend
class ShareActivityScene : public ActivityPage, public ScrollViewContentProducer {
public:
    static constexpr int promotion = PromotionKind::InviteFriend;

    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    void getShareActivityData();
    void show();
    void markShared();
    void markTaken();

    bool m_isAwardOpen = false; // the player can still take the gift
    bool m_sharesFirst = false;
    std::vector<AwardObj> m_awards;
};
