/*
 * Describes one chapter of the ruins: the sids of its points, its place on the map, a line with a
 * rotation, and its chest. Beside these values of one chapter stands a list of chapter sids that
 * belongs to no single object. Creating a chapter does not enter it there, so the code that loads
 * chapters has to do both.
 */
#pragma once

#include "sample/Sample.h"

#include <string>
#include <vector>

// A chapter of the ruins.
class RuinsChapter : public engine::Copying<RuinsChapter, Sample> {
public:
    // Shared by the whole program; appending the same chapters again without clearing it first
    // would list them twice.
    static inline std::vector<int> ruinsChapterList; // sids in their order

    // Follows the list of points, so it needs no setter and changes with whatever is done through
    // getRuinsPoint.
    int getCount() const { return static_cast<int>(m_ruinsPoint.size()); }
    // Of a star mark
    int getRuinsCurrentStar(unsigned mark) const;

    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    const std::string& getMapIcon() const { return m_mapIcon; }
    void setMapIcon(std::string mapIcon) { m_mapIcon = std::move(mapIcon); }
    std::vector<int>& getRuinsPoint() { return m_ruinsPoint; }
    int getX() const { return m_x; }
    void setX(int x) { m_x = x; }
    int getY() const { return m_y; }
    void setY(int y) { m_y = y; }
    int getLineX() const { return m_lineX; }
    void setLineX(int lineX) { m_lineX = lineX; }
    int getLineY() const { return m_lineY; }
    void setLineY(int lineY) { m_lineY = lineY; }
    int getLineRotation() const { return m_lineRotation; }
    void setLineRotation(int lineRotation) { m_lineRotation = lineRotation; }
    int getChest() const { return m_chest; }
    void setChest(int chest) { m_chest = chest; }

private:
    std::string m_description; // a key
    std::string m_mapIcon;
    std::vector<int> m_ruinsPoint; // sids
    int m_x = 0; // on the map
    int m_y = 0;
    int m_lineX = 0;
    int m_lineY = 0;
    int m_lineRotation = 0;
    int m_chest = 0; // an award bag
};
