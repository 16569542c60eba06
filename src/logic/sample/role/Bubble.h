#pragma once

// What can wait for the player, as Player::isShowBubble knows it: an area, and a code in it
struct Bubble {
    // area whose codes are events of the alliance; 0: a chest or a donation waits, but not while a red envelope waits too
    static constexpr int alliance = 6;
    static constexpr int officers = 100; // area whose codes are OfficerBubble, and the sids of bookshelves
    // area of rewards: of the arena, the king of the seas, the ruins, the great channel, the tournament and escorts
    static constexpr int rewards = 101;
    static constexpr int escortReward = 1; // code in the area `rewards` for the player's own escort alone
    static constexpr int spies = 104;
};

struct OfficerBubble {
    enum Code {
        Library = 1,
        Search,
        Awakening,
        SuperChips,
        Formations,
        AnySearch,
        HighSearch,
        FreeBox,
        TenSearches,
        ReadyToJoin // the player has enough chips to hire an officer
    };
};
