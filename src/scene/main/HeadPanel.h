#pragma once

// Nodes of mainUI.ccbi: the panel at the top tells of the player, or of the one whose port his spy explores.
inline constexpr int headPanel = 1;
struct HeadPanel {
    enum Part { Frame = 2, Level, Buttons = 8, Name = 10, Gems, Money, Metal, Oil, Silicon, Uranium, Clock, Prosperity, Power };
    enum FramePart { Rank = 1, Energy = 4 };
};
