#pragma once

#include <cmath>

// The cells of the world map are counted row by row, from 0 at the top left. Players see column and row numbers that
// begin with 1.
struct MapGrid {
    static constexpr int columns = 600;
    static constexpr int rows = 600;
    static constexpr int cellWidth = 160; // in points, as cellHeight is
    static constexpr int cellHeight = 100;

    static constexpr int getColByindex(int cell) { return cell % columns; }
    static constexpr int getRowByindex(int cell) { return cell / columns; }
    static constexpr int indexOf(int column, int row) { return row * columns + column; }
    static constexpr bool isOnMap(int cell) { return cell >= 0 && cell < columns * rows; }
    // The seconds that a fleet takes between two cells if nothing makes it faster.
    static int sailingTime(int from, int to)
    {
        double across = getColByindex(from) - getColByindex(to);
        double down = getRowByindex(from) - getRowByindex(to);
        return static_cast<int>(std::sqrt(across * across + down * down) * 20) + 120;
    }
};
