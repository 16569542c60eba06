#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/ship/EquipmentFeed.h"

#include <vector>

// Sends an order about ship equipment. Make a new handler for each order. Before the server answers, it sends all equipment anew,
// and eventReplaced is fired.
class EquipmentHandler : public engine::Object, public OrderSender {
public:
    // Fired by changeO() without an object. All objects of equipment have been replaced.
    static constexpr int eventReplaced = 1269;
    static constexpr int eventSold = 41;
    static constexpr int eventExpanded = 43; // the source is an Integer with the new size of the store
    using Done = engine::Callback<bool>; // the argument is whether the order has succeeded

    void sureMaterialLevelUp(int sid, int count); // makes better materials out of lesser ones
    void sellOk(const std::vector<EquipmentItem>& items);
    void equip(const Equipment& piece);
    void unAssembly(const Equipment& piece);
    // Orders more room in a store. The kind is 1, 2, 4, 8 or 16 for a type of ships, 1000 for experience props.
    void expandWareHouseOk(int kind);
    void advance(const Equipment& target, const EquipmentFeed& feed, Done done);
    void upSteps(const Equipment& piece, Done done); // lifts the piece to its next tier

    void action(client::ActionEvent& event) override;

private:
    void takeExpansion(int room);

    Done m_done;
    // How many props the order costs. The handler takes them from the bag, since the server doesn't send the bag anew.
    int m_cost = 0;
    int m_kind = 0; // kind of the store to enlarge
};
