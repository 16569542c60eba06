#pragma once

#include "game/escort/ChargeDartRecords.h"
#include "scene/SlidingScreen.h"
#include "scene/fleet/EscortFightSetting.h"
#include "ui/BuildScrollView.h"

// Shows the types of ships for the next escort. The server draws the type; for a high escort, the player chooses and pays.
class ChioceShipScene : public SlidingScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<ChioceShipScene> create(bool isHigh) { return engine::createNode<ChioceShipScene>(isHigh); }
    using GameScreen::init;
    bool init(bool isHigh);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void flushScene();
    void flushPrice() const;
    void addChoice(engine::Node& row, int type);
    void flushShip() const;
    void choiceShipType(int type);
    void sureEscort();
    // What a high escort with this type of ship costs, in gems
    int highPrice(int type) const;

    bool m_isHigh = false;
    bool m_isBuilt = false; // the screen is built; marks that change from now on blink
    std::vector<engine::Ref<ChargeDartGoods>> m_goods;
    int m_chosen = 0; // type of ship for a high escort that the player has chosen; 0: none
    // Today's escorts that were left when the list was last filled. A high escort uses them all, and costs the price of so many.
    int m_escortsLeft = 0;
    int m_goodsType = 0; // the type of ship that the server had drawn when the list was last filled
    engine::Ref<BuildScrollView> m_list;
    engine::Weak<EscortFightSetting> m_fleets; // open while the player chooses the escort's fleet
};
