#include "support/MyGridMap.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/PropertyList.h"
#include "engine/scene/Director.h"
#include "support/MyGridNode.h"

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
    stopWorker();
    unscheduleUpdate();
    if (m_map)
        m_map->removeFromParent();
    m_map = nullptr;
    m_rows.clear();
    m_rules = nullptr;
}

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
    if (m_rules->isEmpty())
        return;
    if (!m_rules->getSheet().empty())
        SpriteFrameCache::instance().addSheet(m_rules->getSheet() + ".plist");

    m_map = Node::create();
    addChild(m_map);
    m_speed = { m_moveSpeed, -m_moveSpeed * std::tan(angle) };
    m_step = m_rules->getTileSize().width / (2 * std::cos(angle));
    m_rowIndex = 0;
    for (int row = 0; row < m_rules->getRowCount(); ++row)
        placeRow(m_rules->nextRow(m_rows.empty() ? nullptr : &m_rows.back().tiles));
    m_map->setPosition(m_speed * startTime);
    scheduleUpdate();
    startWorker();
}

Point MyGridMap::placeOf(int column) const
{
    float x = m_step * (static_cast<float>(column) + 0.5f);
    float y = m_step * (static_cast<float>(m_rowIndex) + 0.5f);
    return { std::cos(angle) * (x - y), std::sin(angle) * (x + y) };
}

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
        removeFromParent();
        return;
    }
    m_map->setPosition(m_map->getPosition() + m_speed * seconds);
    std::optional<GridRules::Row> ready;
    {
        std::lock_guard lock(m_mutex);
        ready = std::exchange(m_ready, std::nullopt);
        if (!ready && !m_order && hasLeftTheScreen(m_rows.front()))
            m_order = m_rows.back().tiles;
    }
    m_wake.notify_one();
    if (!ready)
        return;
    removeBottomRow();
    placeRow(std::move(*ready));
}

void MyGridMap::startWorker()
{
    m_stopping = false;
    m_worker = std::thread(&MyGridMap::work, this);
}

void MyGridMap::stopWorker()
{
    if (!m_worker.joinable())
        return;
    {
        std::lock_guard lock(m_mutex);
        m_stopping = true;
    }
    m_wake.notify_one();
    m_worker.join();
    m_order = m_ready = std::nullopt;
}

void MyGridMap::work()
{
    std::unique_lock lock(m_mutex);
    while (true) {
        m_wake.wait(lock, [this] { return m_stopping || (m_order && !m_ready); });
        if (m_stopping)
            return;
        GridRules::Row below = *m_order;
        lock.unlock();
        GridRules::Row next = m_rules->nextRow(&below);
        lock.lock();
        m_ready = std::move(next);
        m_order = std::nullopt;
    }
}
