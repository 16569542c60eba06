#pragma once

#include "client/ChangeListener.h"
#include "game/core/Global.h"
#include "sample/building/Produce.h"
#include "sample/role/Player.h"

// Keeps the player's production status, whether the game's clock or the server's news end an order.
class DeliveryWatch : public PlayerPart, public client::ChangeListener {
public:
    static void begin() { ofPlayer<DeliveryWatch>(); }

    DeliveryWatch() { Global::globalListenerList->addListener(this); }
    void changeOO(engine::Object*, int code, engine::Object*, engine::Object*) override
    {
        if (code == Produce::eventDelivered || code == Produce::eventTick)
            Global::player->setProductionStatus(code == Produce::eventDelivered);
    }
};
