#pragma once

// The cells of the world map, counted from 0 with row 0 at the top. Players see columns and rows from 1.
struct MapGrid {
    static constexpr int columns = 600;
    static constexpr int rows = 600;

    static constexpr int getColByindex(int cell) { return cell % columns; }
    static constexpr int getRowByindex(int cell) { return cell / columns; }
    static constexpr int indexOf(int column, int row) { return row * columns + column; }
};
