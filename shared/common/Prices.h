#pragma once

// What the game asks of players and the server takes: gems, where nothing else is said. Items have their prices in props.xml.
struct Prices {
    static constexpr int alliance = 1000; // money to found one
    static constexpr int forgettingSkills = 28;
    static constexpr int roomForEquipment = 50;
    static constexpr int riftAnew = 5;
    static constexpr int otherOfficerGoods = 20;
    static constexpr int friendsPrize = 10; // hearts
    static constexpr int lowDraw = 10; // this and the next are for players without a ticket
    static constexpr int highDraw = 50;
    static constexpr int partForTorpedoed = 5; // torpedoed ships are repaired for the usual price, divided by this
    // Orders of the day
    static constexpr int otherOrders = 8; // in place of the offered ones
    static constexpr int moreOrders = 28; // to begin the day's orders anew
    static constexpr int starOfOrder = 5; // to finish an order at once, for each of its stars

    // What new players pay for one item a day instead of its usual price
    static constexpr int half(int usual) { return (usual + 1) / 2; }

    // What a player can do for his reputation once a day. The texts "reputation_scene_prompt_0" to 3 also tell the prices.
    struct Fame {
        int money;
        int gems;
        int reputation;
    };
    static constexpr Fame fame[] { { 400, 0, 20 }, { 0, 10, 80 }, { 0, 40, 400 }, { 0, 90, 1000 } };

    // What a player can bet on a captain of the servers' tournament, and the VIP level that he needs for it
    struct Bet {
        int gems;
        int vipLevel;
    };
    static constexpr Bet bets[] { { 100, 0 }, { 300, 0 }, { 500, 0 }, { 1000, 5 }, { 2000, 7 } };
};
