#pragma once

#include "game/ship/EquipmentItem.h"

#include <string>
#include <vector>

// What is fed to a piece of equipment to make it rise: experience props and spare pieces.
class EquipmentFeed {
public:
    static constexpr std::size_t mostItems = 255; // in one order
    static constexpr int mostKinds = 5; // a kind is one piece, or all props of one sid
    static constexpr int costSid = 2021; // the prop that feeding costs

    // What one slot shows: a piece, or props of one sid.
    struct Kind {
        std::string icon;
        int count;
    };

    // The least experienced props first, until the piece has all that it can take, and none that it can do without
    static EquipmentFeed oneKey(const Equipment& target);

    // False where there is no room for it.
    bool add(const EquipmentItem& item);
    void remove(const EquipmentItem& item) { std::erase(m_items, item); }
    bool contains(const EquipmentItem& item) const;
    bool hasRoomFor(const EquipmentItem& item) const;
    // Without what the player no longer has
    void forgetLost();

    bool isEmpty() const { return m_items.empty(); }
    const std::vector<EquipmentItem>& getItems() const { return m_items; }
    // Props first, then pieces, the plainest of each in front.
    std::vector<Kind> getKinds() const;
    int countKinds() const;
    int getExp() const;
    int getCost() const { return costOf(getExp()); }
    static int costOf(int exp);
    // What the piece can still take
    static int neededExp(const Equipment& target);

private:
    void leaveOut(int surplus); // experience

    std::vector<EquipmentItem> m_items;
};
