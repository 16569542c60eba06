#pragma once

#include "common/PromotionKind.h"
#include "scene/PagedScreen.h"

class RankInfoItem;

// The first hundred of a new server, and above them the player's own place.
class KingOfNewServerRankScene : public PagedScreen, public ScrollViewContentProducer {
public:
    static constexpr int beforeFirst = PromotionKind::FirstFleets - 1; // whose variants are counted from 1

    static engine::Ref<KingOfNewServerRankScene> create(int promotion) { return engine::createNode<KingOfNewServerRankScene>(promotion); }
    using PagedScreen::init;
    bool init(int promotion);
    void onEnter() override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void action(client::ActionEvent& event) override;

private:
    void getActivityRankData();
    void showRanking(const ListItems& places, const engine::Ref<RankInfoItem>& own);

    int m_promotion = 0;
    engine::Ref<engine::Node> m_page; // the ranking; null until it has come
};
