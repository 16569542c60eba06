#pragma once

#include "client/ChangeListener.h"
#include "client/ClientHelpers.h"
#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "sample/building/Produce.h"
#include "sample/role/Player.h"

// Keeps the player's production status, whether the game's clock or the server's news end an order. A delivery counts as new until
// some building ticks in a later second.
class DeliveryWatch : public PlayerPart, public client::ChangeListener {
public:
    static void begin() { ofPlayer<DeliveryWatch>(); }

    DeliveryWatch() { Global::globalListenerList->addListener(this); }
    void changeOO(engine::Object*, int code, engine::Object*, engine::Object* time) override
    {
        if (code == Produce::eventDelivered) {
            m_deliveredAt = client::currentTimeSeconds();
            Global::player->setProductionStatus(true);
        } else if (code == Produce::eventTick && engine::as<engine::Integer>(time)->value > m_deliveredAt)
            Global::player->setProductionStatus(false);
    }

private:
    int m_deliveredAt = 0;
};
