#pragma once

#include "common/PromotionKind.h"
#include "sample/AwardObj.h"
#include "scene/activity/ActivityPage.h"

// Whoever invites a friend gets a gift, once.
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

    bool m_isAwardOpen = false; // he hasn't taken it
    bool m_sharesFirst = false;
    std::vector<AwardObj> m_awards;
};
