#pragma once

#include "engine/scene/Layer.h"
#include "support/GridRules.h"

#include <deque>
#include <future>
#include <string>

// A coast that scrolls by without end. It consists of rows of diamond-shaped tiles. While the map scrolls, another thread chooses the next
// tiles by the rules in a file.
class MyGridMap : public engine::Layer {
public:
    static engine::Ref<MyGridMap> create() { return engine::createNode<MyGridMap>(); }
    ~MyGridMap() override;

    // Builds the map as it is after scrolling for startTime seconds. An empty file name uses the last file again.
    void resetAndAddInitTheMapWithConfigFileName(const std::string& file, float startTime);
    // The map removes itself from its parent in the next frame.
    void myRemoveTheMap();
    void myClearTheMapIfNeeded();

    // The horizontal speed in points per second. It takes effect with the next reset.
    void setMoveSpeed(float speed) { m_moveSpeed = speed; }
    // The map's speed in points per second, for nodes that should move along with it.
    engine::Point getMoveSpeedVec() const { return m_speed; }
    std::size_t getRowCount() const { return m_rows.size(); }

    void update(float seconds) override;

private:
    struct Row {
        GridRules::Row tiles;
        std::vector<engine::Ref<engine::Node>> sprites;
        engine::Point first; // position of the row's first tile, in the coordinates of m_map
        engine::Point last;
    };

    engine::Point placeOf(int column) const; // the position of a tile in the next row
    void placeRow(GridRules::Row tiles);
    void removeBottomRow();
    bool hasLeftTheScreen(const Row& row) const;

    std::string m_file;
    std::unique_ptr<GridRules> m_rules;
    engine::Ref<engine::Node> m_map;
    std::deque<Row> m_rows; // the lowest row comes first
    int m_rowIndex = 0;
    float m_step = 0;
    float m_moveSpeed = 80;
    engine::Point m_speed;
    bool m_removing = false;

    std::future<GridRules::Row> m_next; // the next row, while another thread chooses its tiles
};
