/*
 * Keeps just enough animated tiles to cover the shown part of the map, moving tiles that have left
 * the view to places that lack one.
 */
#include "scene/map/SeaTiles.h"

#include <vector>

using namespace engine;

namespace {
constexpr Size tileSize { 640, 960 };
constexpr const char* sheet = "animatedSeaBg.plist";
} // namespace

void SeaTiles::cover(const Rect& shown)
{
    auto before = std::exchange(m_tiles, {});
    std::vector<std::pair<int, int>> missing;
    // With the view from x 700 to 1340, this takes columns 1 and 2, as column 3 begins at 1920.
    for (int column = static_cast<int>(shown.left() / tileSize.width); static_cast<float>(column) * tileSize.width < shown.right();
         ++column)
        for (int row = static_cast<int>(shown.bottom() / tileSize.height); static_cast<float>(row) * tileSize.height < shown.top(); ++row)
            if (auto tile = before.extract({ column, row }))
                m_tiles.insert(std::move(tile));
            else
                missing.emplace_back(column, row);
    // Waits until all places are checked: only now does `before` hold nothing but tiles out of
    // view, so none still needed is moved away.
    for (auto place : missing) {
        Ref<AnimatedBg> tile;
        if (!before.empty()) {
            tile = before.extract(before.begin()).mapped();
        } else {
            tile = AnimatedBg::createWithFileName_CoveredSize(sheet, tileSize, true);
            m_map.addChild(tile, 0);
        }
        tile->setPosition(static_cast<float>(place.first) * tileSize.width, static_cast<float>(place.second) * tileSize.height);
        m_tiles[place] = tile;
    }
    for (auto& [place, tile] : before)
        tile->removeFromParent();
}
