#pragma once

#include "game/crossserver/LadderRecords.h"
#include "scene/ReturningPage.h"
#include "ui/BuildScrollView.h"

// The captains of all servers by their points, page by page, and the player's own place above them
class LadderRanking : public ReturningPage, public ScrollViewContentProducer {
public:
    static engine::Ref<LadderRanking> create(engine::Size size) { return engine::createNode<LadderRanking>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void onEnter() override;

    static engine::Ref<engine::Node> createRow(const CrossServerIntegrateChallenger& captain);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

private:
    void ask();
    void reload();
    void askAnew() override { reload(); }
    void flushOwnRankNode();

    std::vector<engine::Ref<CrossServerIntegrateChallenger>> m_captains;
    int m_pages = 0; // that have come
    engine::Ref<engine::Node> m_own;
    engine::Ref<engine::Node> m_ownPlace;
    engine::Ref<BuildScrollView> m_list;
};
