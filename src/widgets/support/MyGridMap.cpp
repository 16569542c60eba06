/*
 * Keeps a fixed number of tile rows moving across the screen. A reset builds the first rows and
 * starts the updates, which shift m_map as a whole. When the lowest row has left the screen, a
 * task on another thread chooses tiles for a new one, and a later update swaps the rows. The task
 * only works with the rules and a copy of the top row, while nodes and m_rows are handled in the
 * update itself.
 */
#include "support/MyGridMap.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/PropertyList.h"
#include "engine/scene/Director.h"
#include "support/MyGridNode.h"

#include <chrono>
#include <cmath>

using namespace engine;

namespace {
constexpr float angle = 0.46251225f; // angle between the grid's axes and the horizontal, in radians
}

MyGridMap::~MyGridMap()
{
    logInfo("MyGridMap dealloc");
    myClearTheMapIfNeeded();
}

void MyGridMap::myClearTheMapIfNeeded()
{
    m_next = {}; // waits for the other thread, which uses the rules
    unscheduleUpdate();
    if (m_map)
        m_map->removeFromParent();
    m_map = nullptr;
    m_rows.clear();
    m_rules = nullptr;
}

// Leaves the removal to update(), so the map isn't taken from its parent during this call.
void MyGridMap::myRemoveTheMap()
{
    m_removing = true;
    scheduleUpdate(); // the next update removes the map; a map without rules hasn't scheduled any
}

void MyGridMap::resetAndAddInitTheMapWithConfigFileName(const std::string& file, float startTime)
{
    myClearTheMapIfNeeded();
    if (!file.empty())
        m_file = file;
    Ref<Dictionary> config = PropertyList::readDictionary(m_file);
    m_rules = std::make_unique<GridRules>(config.get());
    // Leaves m_map null and no update scheduled. update() relies on this, as it uses m_map without
    // a check unless the map is being removed.
    if (m_rules->isEmpty())
        return;
    if (!m_rules->getSheet().empty())
        SpriteFrameCache::instance().addSheet(m_rules->getSheet() + ".plist");

    m_map = Node::create();
    addChild(m_map);
    // The ratio of the two parts makes the map slide down to the right, exactly along the axis on
    // which rows are stacked. New rows thus appear at the upper left.
    m_speed = { m_moveSpeed, -m_moveSpeed * std::tan(angle) };
    // Edge length of a diamond whose horizontal diagonal is the tile width. A width of 100 gives
    // about 55.9.
    m_step = m_rules->getTileSize().width / (2 * std::cos(angle));
    m_rowIndex = 0;
    for (int row = 0; row < m_rules->getRowCount(); ++row)
        placeRow(m_rules->nextRow(m_rows.empty() ? nullptr : &m_rows.back().tiles));
    m_map->setPosition(m_speed * startTime);
    scheduleUpdate();
}

// One column further is right and up, one row further is left and up. The first tile of row 0 has
// x = y = m_step / 2 and so lies at horizontal position 0.
Point MyGridMap::placeOf(int column) const
{
    float x = m_step * (static_cast<float>(column) + 0.5f);
    float y = m_step * (static_cast<float>(m_rowIndex) + 0.5f);
    return { std::cos(angle) * (x - y), std::sin(angle) * (x + y) };
}

// Places without a picture get no sprite, but their tiles are kept, because the next row is chosen
// by them. m_rowIndex may only grow at the end, since placeOf() uses it for all tiles of this row.
void MyGridMap::placeRow(GridRules::Row tiles)
{
    Row row { std::move(tiles), {}, placeOf(0), placeOf(m_rules->getColumnCount() - 1) };
    for (std::size_t column = 0; column < row.tiles.size(); ++column) {
        if (row.tiles[column].frameName.empty())
            continue;
        auto tile = MyGridNode::create(row.tiles[column].frameName);
        if (!tile)
            continue;
        tile->theTypeName = row.tiles[column].typeName;
        tile->setPosition(placeOf(static_cast<int>(column)));
        m_map->addChild(tile);
        row.sprites.push_back(tile);
    }
    m_rows.push_back(std::move(row));
    ++m_rowIndex;
}

void MyGridMap::removeBottomRow()
{
    for (const Ref<Node>& tile : m_rows.front().sprites)
        tile->removeFromParent();
    m_rows.pop_front();
}

// Rows rise to the right, so the last tile is the highest and the first is the leftmost. Checking
// these two covers the whole row.
bool MyGridMap::hasLeftTheScreen(const Row& row) const
{
    Size tile = m_rules->getTileSize();
    Size screen = Director::instance().getVisibleSize();
    Point corner { -tile.width / 2, -tile.height / 2 };
    return m_map->toWorld(row.last + corner).y < -tile.height / 2 || m_map->toWorld(row.first + corner).x > screen.width + tile.width / 2;
}

void MyGridMap::update(float seconds)
{
    if (m_removing) {
        // This may release the last reference to the map, so no member may be used after it.
        removeFromParent();
        return;
    }
    m_map->setPosition(m_map->getPosition() + m_speed * seconds);
    if (!m_next.valid()) {
        // The top row is copied into the task, so the other thread never reads m_rows. A valid
        // m_next keeps a second task from starting.
        if (hasLeftTheScreen(m_rows.front()))
            m_next = std::async(std::launch::async, [this, below = m_rows.back().tiles] { return m_rules->nextRow(&below); });
    } else if (m_next.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
        // Waiting for zero seconds only asks for the state, so a slow task doesn't hold up the
        // frame. get() makes m_next invalid again, which allows the next task.
        removeBottomRow();
        placeRow(m_next.get());
    }
}
