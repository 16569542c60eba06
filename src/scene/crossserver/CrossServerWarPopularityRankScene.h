#pragma once

#include "game/core/Openable.h"
#include "game/social/RankInfoItem.h"
#include "scene/PagedScreen.h"

// The captains in the finals, ordered by the gems that are bet on them. A tap on a captain tells more about him.
class CrossServerWarPopularityRankScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void onEnter() override;
    void change(engine::Object* source, int code) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void action(client::ActionEvent& event) override;

    // Tells how far a captain has come. The server sends this as a kind and a value.
    static std::string progressText(int kind, int value);

private:
    void getPopularityRankData();
    void getPlayerInfo(int id);
    void showRanking(client::IoBuffer& reply);

    engine::Ref<engine::Node> m_page; // what stands above the list; null until the server has sent the ranking
    engine::Ref<BuildScrollView> m_list;
};
