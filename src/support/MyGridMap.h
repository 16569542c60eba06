#pragma once

#include "engine/scene/Layer.h"
#include "support/GridRules.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

// An endless coast that drifts by behind a battle: rows of diamond tiles, which a worker makes up by the
// rules of a file while the map scrolls.
class MyGridMap : public engine::Layer {
public:
    static engine::Ref<MyGridMap> create() { return engine::createNode<MyGridMap>(); }
    ~MyGridMap() override;

    // Builds the map as if it had been scrolling for startTime seconds. An empty name builds it anew.
    void resetAndAddInitTheMapWithConfigFileName(const std::string& file, float startTime);
    // The map takes itself away in the next frame.
    void myRemoveTheMap();
    void myClearTheMapIfNeeded();

    // Along the x axis, in points a second; counts from the next reset.
    void setMoveSpeed(float speed) { m_moveSpeed = speed; }
    // In points a second, for what moves along with the map.
    engine::Point getMoveSpeedVec() const { return m_speed; }
    std::size_t getRowCount() const { return m_rows.size(); }

    void update(float seconds) override;

private:
    struct Row {
        GridRules::Row tiles;
        std::vector<engine::Ref<engine::Node>> sprites;
        engine::Point first; // in the map's node
        engine::Point last;
    };

    engine::Point placeOf(int column) const; // in the next row
    void placeRow(GridRules::Row tiles);
    void removeBottomRow();
    bool hasLeftTheScreen(const Row& row) const;
    void startWorker();
    void stopWorker();
    void work();

    std::string m_file;
    std::unique_ptr<GridRules> m_rules;
    engine::Ref<engine::Node> m_map;
    std::deque<Row> m_rows; // the bottom one first
    int m_rowIndex = 0;
    float m_step = 0;
    float m_moveSpeed = 80;
    engine::Point m_speed;
    bool m_removing = false;

    // The worker gets a copy of the top row and hands the next one back; it touches nothing else.
    std::thread m_worker;
    std::mutex m_mutex;
    std::condition_variable m_wake;
    std::optional<GridRules::Row> m_order;
    std::optional<GridRules::Row> m_ready;
    bool m_stopping = false;
};
