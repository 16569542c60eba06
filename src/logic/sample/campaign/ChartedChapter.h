#pragma once

#include "parser/sample/Sample.h"

#include <string>

// What all chapters have: a place on the chart, and the line that leads from it to the next chapter.
class ChartedChapter : public Sample {
public:
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    const std::string& getMapIcon() const { return m_mapIcon; }
    void setMapIcon(std::string mapIcon) { m_mapIcon = std::move(mapIcon); }
    int getX() const { return m_x; }
    void setX(int x) { m_x = x; }
    int getY() const { return m_y; }
    void setY(int y) { m_y = y; }
    int getLineX() const { return m_lineX; }
    void setLineX(int lineX) { m_lineX = lineX; }
    int getLineY() const { return m_lineY; }
    void setLineY(int lineY) { m_lineY = lineY; }

private:
    std::string m_description; // the key of a text
    std::string m_mapIcon;
    int m_x = 0;
    int m_y = 0;
    int m_lineX = 0;
    int m_lineY = 0;
};
