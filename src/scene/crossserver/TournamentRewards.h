#pragma once

#include "engine/text/Label.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// What each place in the tournament brings, and what the player can claim: for his bets and for his place
class TournamentRewards : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<TournamentRewards> create(engine::Size size) { return engine::createNode<TournamentRewards>(size); }
    using GameScreen::init;
    bool init(engine::Size size);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;

private:
    void flashAwardPage();

    engine::Ref<engine::Label> m_state;
    engine::Ref<BuildScrollView> m_list;
};
