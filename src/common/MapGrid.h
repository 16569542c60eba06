#pragma once

#include <cmath>

// The cells of the world map, counted from 0 with row 0 at the top. Players see columns and rows from 1.
struct MapGrid {
    static constexpr int columns = 600;
    static constexpr int rows = 600;
    static constexpr int cellWidth = 160; // points
    static constexpr int cellHeight = 100;

    static constexpr int getColByindex(int cell) { return cell % columns; }
    static constexpr int getRowByindex(int cell) { return cell / columns; }
    static constexpr int indexOf(int column, int row) { return row * columns + column; }
    static constexpr bool isOnMap(int cell) { return cell >= 0 && cell < columns * rows; }
    // How long a fleet sails, in seconds, before anything makes it faster.
    static int sailingTime(int from, int to)
    {
        double across = getColByindex(from) - getColByindex(to);
        double down = getRowByindex(from) - getRowByindex(to);
        return static_cast<int>(std::sqrt(across * across + down * down) * 20) + 120;
    }
};
