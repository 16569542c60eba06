#pragma once

#include "game/alliancewar/IslandBid.h"
#include "scene/PopupScreen.h"
#include "ui/ScrollViewContentProducer.h"

// What alliances bid for an island of the bidding war, and what the player's alliance adds
class AllianceWarBetPopup : public PopupScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<AllianceWarBetPopup> create(int islandId) { return engine::createNode<AllianceWarBetPopup>(islandId); }
    using PopupScreen::init;
    bool init(int islandId);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void initAllianceWarIslandBetInfo();
    void flushBetValue();
    void allianceWarIslandBet() const;

    int m_islandId = 0;
    IslandBid m_bid;
};
