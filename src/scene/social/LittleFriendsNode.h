#pragma once

#include "game/social/ComradeRecruitment.h"
#include "scene/reward/RewardPage.h"

// The player's comrades, with the ways to invite others and to the rewards for what comrades achieve
class LittleFriendsNode : public RewardPage {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<LittleFriendsNode>(size); }
    bool init(engine::Size size) override;
    void change(engine::Object* source, int code) override;
    void flush() override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;

private:
    static constexpr int pageLength = 20;

    void showMore();

    engine::Ref<engine::Node> m_head;
    engine::Ref<engine::Node> m_foot;
    engine::Ref<engine::Node> m_emptySign;
    engine::Ref<engine::Object> m_more = engine::make<engine::Object>(); // list item for the row that shows more comrades
    int m_shown = pageLength;
};
