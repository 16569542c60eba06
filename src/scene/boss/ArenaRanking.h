/*
 * Declares a page that lists ranked players in a scroll view and serves as that view's content
 * producer, so the rows come from its own createInfoNode.
 */
#pragma once

#include "game/social/RankInfoItem.h"
#include "scene/ReturningPage.h"
#include "ui/BuildScrollView.h"

// The first hundred of the arena, page by page
class ArenaRanking : public ReturningPage, public ScrollViewContentProducer {
public:
    static engine::Ref<ArenaRanking> create(engine::Size size) { return engine::createNode<ArenaRanking>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void onEnter() override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

private:
    void ask();
    void reload();
    // Leads to the same reload as the page's own calls, so there is one way to start afresh.
    void askAnew() override { reload(); }

    std::vector<engine::Ref<RankInfoItem>> m_players;
    int m_pages = 0; // that have come
    int m_ownRank = 0; // as they show it
    engine::Ref<BuildScrollView> m_list;
};
