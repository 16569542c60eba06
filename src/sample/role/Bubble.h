#pragma once

// What can wait for the player, as Player::isShowBubble knows it: an area, and a code in it
struct Bubble {
    static constexpr int alliance = 6; // its codes are events of the alliance; 0 for any of them
    static constexpr int officers = 100; // its codes are OfficerBubble, and the sids of bookshelves
    static constexpr int rewards = 101; // of the arena, the king of the seas, the ruins, the great channel and escorts
    static constexpr int escortReward = 1; // the code of the escort's alone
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
        ReadyToJoin // letters that make an officer
    };
};
