#pragma once

#include "game/crossserver/LadderRecords.h"
#include "scene/social/RankingPage.h"

// The captains of all servers by their points, page by page, and the player's own place above them
class LadderRanking : public RankingPage {
public:
    static engine::Ref<LadderRanking> create(engine::Size size) { return engine::createNode<LadderRanking>(size); }
    using GameScreen::init;
    bool init(engine::Size size);

    static engine::Ref<engine::Node> createRow(const CrossServerIntegrateChallenger& captain);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

private:
    void ask() override;
    void flushOwnRankNode();

    std::vector<engine::Ref<CrossServerIntegrateChallenger>> m_captains;
    engine::Ref<engine::Node> m_own;
    engine::Ref<engine::Node> m_ownPlace;
};
