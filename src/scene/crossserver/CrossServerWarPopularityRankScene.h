#pragma once

#include "game/core/Openable.h"
#include "game/social/RankInfoItem.h"
#include "scene/PagedScreen.h"

// The captains in the finals by what is bet on them. A tap tells more of one.
class CrossServerWarPopularityRankScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    void onEnter() override;
    void change(engine::Object* source, int code) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void action(client::ActionEvent& event) override;

    // How far somebody has come, as the server tells it
    static std::string progressText(int kind, int value);

private:
    void getPopularityRankData();
    void getPlayerInfo(int id);
    void showRanking(client::IoBuffer& reply);

    engine::Ref<engine::Node> m_page; // the ranking; null until it has come
};
