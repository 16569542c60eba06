#pragma once

#include "game/activity/ShippingActivity.h"
#include "scene/activity/ActivityPage.h"
#include "support/MovingLine.h"

// An old sea chart, on which the player's ship sails from port to port. Every port has something for him.
class ShippingActivityScene : public ActivityPage {
public:
    bool init() override;
    // Not before the ship has arrived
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
    engine::Ref<engine::Node> m_order; // the price, and the button
    engine::Ref<engine::Sprite> m_ship;
    engine::Ref<engine::Sprite> m_mark; // where it lies, or sails to
    engine::Ref<MovingLine> m_line; // null while it lies in port
    bool m_isSailing = false; // from the order on
    bool m_closesAfterwards = false;
    engine::Ref<ShippingPortInfo> m_port;
    engine::Ref<AwardList> m_awards; // of the port that it sails to
};
