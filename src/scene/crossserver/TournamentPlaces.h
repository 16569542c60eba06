#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

struct CrossServerChallenger;

// How far each captain has come, once the finals are over. The player's own place stands above the others.
class TournamentPlaces : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<TournamentPlaces> create(engine::Size size) { return engine::createNode<TournamentPlaces>(size); }
    using GameScreen::init;
    bool init(engine::Size size);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void flashRankPage();
    static engine::Ref<engine::Node> createRow(const CrossServerChallenger& challenger, bool isSelf);

    engine::Ref<engine::Node> m_page; // everything on the page, which is built anew after each change
};
