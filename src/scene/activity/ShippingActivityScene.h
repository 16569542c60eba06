#pragma once

#include "game/activity/ShippingActivity.h"
#include "scene/activity/ActivityPage.h"
#include "scene/map/MovingLine.h"

// An old sea chart, on which the player's ship sails from port to port and finds something in each port
class ShippingActivityScene : public ActivityPage {
public:
    bool init() override;
    // Waits until the ship has arrived, and closes the screen then.
    void close() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void createShippingMapNode();
    void createShippingItemNode();
    void addWays(ShippingPortInfo& port);
    void flushShippingCount();
    void setShippingMenuState(bool enabled);
    void goShipping();
    void stay();
    void shippingAction(engine::Point start, engine::Point end);
    void arrive();
    void showShip();
    void showAwards();

    engine::Ref<engine::Node> m_chart;
    engine::Ref<engine::Node> m_order; // the price of a voyage and the button that orders it
    engine::Ref<engine::Sprite> m_ship;
    engine::Ref<engine::Sprite> m_mark; // marks the port where the ship lies, or to which it sails
    engine::Ref<MovingLine> m_line; // the route between two ports, with the sailing ship; null while the ship lies in port
    bool m_isSailing = false; // true from the player's order until the ship has arrived
    bool m_closesAfterwards = false;
    engine::Ref<ShippingPortInfo> m_port;
    engine::Ref<AwardList> m_awards; // what the player gets at the port to which the ship sails
};
