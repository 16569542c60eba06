#pragma once

#include "common/PromotionKind.h"
#include "scene/PagedScreen.h"

class RankInfoItem;

// The first hundred players in a new server's ranking, with the player's own place above them
class KingOfNewServerRankScene : public PagedScreen, public ScrollViewContentProducer {
public:
    static constexpr int beforeFirst = PromotionKind::FirstFleets - 1; // the three rankings' ids follow this number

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
    engine::Ref<engine::Node> m_page; // null until the server has sent the ranking
};
