#pragma once

#include "game/ship/EquipmentItem.h"

#include <string>
#include <vector>

// The experience props and spare pieces that are used up to train a piece of equipment
class EquipmentFeed {
public:
    static constexpr std::size_t mostItems = 255; // most items that one order can hold
    // Most kinds of items that can be used up at once. Each piece is a kind of its own, all props with one sid are one kind.
    static constexpr int mostKinds = 5;

    // What one slot shows: a piece, or all props with one sid
    struct Kind {
        std::string icon;
        int count;
    };

    // Chooses props for the piece: those with the least experience first, until it has all that it can take. Props that
    // aren't needed are left out.
    static EquipmentFeed oneKey(const Equipment& target);

    // Returns false if the item is in already, or if there is no room for it.
    bool add(const EquipmentItem& item);
    void remove(const EquipmentItem& item) { std::erase(m_items, item); }
    bool contains(const EquipmentItem& item) const;
    bool hasRoomFor(const EquipmentItem& item) const;
    void forgetLost();

    bool isEmpty() const { return m_items.empty(); }
    const std::vector<EquipmentItem>& getItems() const { return m_items; }
    // Sorted: props first, then pieces, the least valuable ones of each first
    std::vector<Kind> getKinds() const;
    int countKinds() const;
    int getExp() const;
    int getCost() const { return costOf(getExp()); }
    static int costOf(int exp);
    // How much experience the piece can still take
    static int neededExp(const Equipment& target);

private:
    void leaveOut(int surplus);

    std::vector<EquipmentItem> m_items;
};
