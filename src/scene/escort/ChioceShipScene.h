#pragma once

#include "game/escort/ChargeDartRecords.h"
#include "scene/SlidingScreen.h"
#include "scene/fleet/EscortFightSetting.h"
#include "ui/BuildScrollView.h"

// Which type of ship the next escort has: the one that the server draws, or for a high escort the one that the player pays for.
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
    // What a high escort costs, and how many times as much it carries
    int highPrice(int type) const;

    bool m_isHigh = false;
    bool m_isBuilt = false; // marks of later changes blink
    std::vector<engine::Ref<ChargeDartGoods>> m_goods;
    int m_chosen = 0; // of a high escort; 0: none
    int m_escortsLeft = 0; // as the prices show them
    int m_goodsType = 0; // that is marked
    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildScrollView> m_list;
    engine::Weak<EscortFightSetting> m_fleets; // while the player chooses who sails with it
};
