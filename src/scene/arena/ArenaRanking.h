/*
 * Gives the general ranking page the arena's own request, reply format and rows, and keeps the
 * players of the pages read so far.
 */
#pragma once

#include "game/social/RankInfoItem.h"
#include "scene/social/RankingPage.h"

// The page with the first hundred players of the arena
class ArenaRanking : public RankingPage {
public:
    static engine::Ref<ArenaRanking> create(engine::Size size) { return engine::createNode<ArenaRanking>(size); }
    using GameScreen::init;
    bool init(engine::Size size);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

private:
    void ask() override;

    std::vector<engine::Ref<RankInfoItem>> m_players;
    // The player's rank when the first page arrived; change() reloads if it differs from the
    // current one.
    int m_ownRank = 0;
};
