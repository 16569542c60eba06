#pragma once

#include "game/giantship/ShipOfWarRules.h"
#include "sample/role/PlayerPart.h"

#include <array>

// The things that the player chooses to buy for his next challenge to the giant ship. Each of them lasts for one challenge.
class The_ship_of_war_skill : public PlayerPart {
public:
    enum Prop { AutoClick, DoubleClick, CriticalChance, CriticalDamage, props };
    using Choice = std::array<bool, props>;

    static The_ship_of_war_skill& instance() { return ofPlayer<The_ship_of_war_skill>(); }
    static int getEffect(int prop) { return entry(ShipOfWarRules::propBuffValueArray, prop); }
    static int getPrice(int prop) { return entry(ShipOfWarRules::propBuffCostArray, prop); } // the thing's price in gems

    // The price of all chosen things together
    int getPrice() const
    {
        int sum = 0;
        for (int prop = 0; prop < props; ++prop)
            sum += chosen[static_cast<std::size_t>(prop)] ? getPrice(prop) : 0;
        return sum;
    }

    Choice chosen {};
    bool isRemembered = false; // the same things are chosen again for the next challenge

private:
    static int entry(const std::vector<int>& list, int prop)
    {
        return prop < static_cast<int>(list.size()) ? list[static_cast<std::size_t>(prop)] : 0;
    }
};
