/*
 * Turns route records from the server into moving lines on the map, held in m_lines by route id.
 * Each record first removes the line with its id and then, if the route is still under way, builds
 * a new one. All removal ends in remove(int), which takes both the line and its ship off the map.
 */
#include "scene/map/FleetLines.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/MapGrid.h"
#include "scene/map/WorldScene.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int lineOrder = 9999;
constexpr int shipOrder = 10099;
constexpr float arrowSpeed = 50;
// Five ints of four bytes and one byte for the colour: 5 * 4 + 1 = 21.
constexpr int recordSize = 21;

Color3 colorOf(int code)
{
    constexpr Color3 white { 255, 255, 255 };
    constexpr Color3 colors[] = { white, { 130, 235, 90 }, { 255, 95, 75 }, white };
    return code > 0 && code < static_cast<int>(std::size(colors)) ? colors[code] : white;
}

} // namespace

void FleetLines::updateTheMovingLinesWithData(client::IoBuffer* buffer)
{
    double now = client::currentTimeSeconds();
    for (int i = buffer->limitCount(buffer->readInt(), recordSize); i > 0; --i) {
        int id = buffer->readInt();
        int start = buffer->readInt();
        int end = buffer->readInt();
        int left = buffer->readInt();
        // At least 1, because total is a divisor below.
        int total = std::max(buffer->readInt(), 1);
        int color = buffer->readByte();
        // Comes before the check, so that a record with no time left still clears the old line.
        remove(id);
        if (left <= 0 || !MapGrid::isOnMap(start) || !MapGrid::isOnMap(end))
            continue;
        Point from = WorldScene::centreOf(start);
        Point to = WorldScene::centreOf(end);
        float distance = (to - from).length();
        // With 30 of 120 seconds left, the ship starts at 1 - 30 / 120 = 0.75 of the way.
        float sailed = distance * (1 - static_cast<float>(left) / static_cast<float>(total));
        auto line = MovingLine::
            createWithFileName_startPos_endPos_moveXSpeed_shipCurPos_shipSpeed_shipFileName_shipFrameNamePrefix_theParent_theZorder(
                "movingLineArrow.png", from, to, arrowSpeed, sailed, distance / static_cast<float>(total),
                { "moving_line.plist", "movingLine_", &m_map, shipOrder, 32, true });
        if (!line)
            return;
        line->endTime = now + left;
        line->startTime = line->endTime - total;
        line->mySetTheLineColor(colorOf(color));
        line->setTheId(id);
        m_map.addChild(line, lineOrder, 1);
        m_lines[id] = line;
    }
}

void FleetLines::remove(const MovingLine* line)
{
    auto found = std::ranges::find_if(m_lines, [line](const auto& entry) { return entry.second == line; });
    if (found != m_lines.end())
        remove(found->first);
}

void FleetLines::clear()
{
    while (!m_lines.empty())
        remove(m_lines.begin()->first);
}

void FleetLines::remove(int id)
{
    auto found = m_lines.find(id);
    if (found == m_lines.end())
        return;
    // Keeps the line alive after its entry is erased. The ship has the map as its parent, so it
    // must be removed separately.
    Ref<MovingLine> line = found->second;
    m_lines.erase(found);
    line->removeTheShip();
    line->removeFromParent();
}
