#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/ship/EquipmentFeed.h"

#include <vector>

// An order about ship equipment. One object an order. The server pushes all equipment anew (event 1269) before it answers.
class EquipmentHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventReplaced = 1269; // by changeO without an object: after a push, all of them are others
    static constexpr int eventSold = 41;
    static constexpr int eventExpanded = 43; // with the new room as an Integer
    using Done = engine::Callback<bool>; // whether it has succeeded

    void sureMaterialLevelUp(int sid, int count); // makes materials out of lower ones
    void sellOk(const std::vector<EquipmentItem>& items);
    void equip(const Equipment& piece);
    void unAssembly(const Equipment& piece);
    void expandWareHouseOk(int kind); // 1, 2, 4, 8, 16; experience props are 1000
    void advance(const Equipment& target, const EquipmentFeed& feed, Done done);
    void upSteps(const Equipment& piece, Done done); // to its next tier

    void action(client::ActionEvent& event) override;

private:
    void send(int command, const client::IoBuffer& content);
    void takeExpansion(int room);

    Done m_done;
    int m_cost = 0; // in props that the server takes without telling
    int m_kind = 0; // of store
};
