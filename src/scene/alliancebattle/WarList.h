#pragma once

#include "game/alliance/AllianceInBattle.h"
#include "scene/GameScreen.h"
#include "scene/PagedList.h"

// The wars of the player's alliance: with whom, how they stand, and until when.
class WarList : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<WarList> create(engine::Size size) { return engine::createNode<WarList>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
    static std::string stateOf(const AllianceInBattle& war);

private:
    engine::Ref<PagedList> m_list;
};
