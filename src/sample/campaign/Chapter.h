/*
 * Holds what describes one campaign chapter and places it on the chart, as values that are set
 * from outside and handed out unchanged. Strings are moved in through setters, the two lists are
 * filled through references, and the order of the chapters stands apart in one static list. Ranges
 * aren't checked here.
 */
#pragma once

#include "sample/Sample.h"

#include <string>
#include <vector>

// A chapter of the campaign.
class Chapter : public engine::Copying<Chapter, Sample> {
public:
    // One list for the whole program, not one for each chapter; inline lets the header define it.
    static inline std::vector<int> chapterList; // sids in their order, tear chapters among them

    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    const std::string& getChapterName() const { return m_chapterName; }
    void setChapterName(std::string chapterName) { m_chapterName = std::move(chapterName); }
    const std::string& getMapIcon() const { return m_mapIcon; }
    void setMapIcon(std::string mapIcon) { m_mapIcon = std::move(mapIcon); }
    // Writable, so that a caller can fill the list in place; a const Chapter gives no access to
    // it.
    std::vector<int>& getCheckPoint() { return m_checkPoint; }
    std::vector<int>& getChestArray() { return m_chestArray; }
    int getX() const { return m_x; }
    void setX(int x) { m_x = x; }
    int getY() const { return m_y; }
    void setY(int y) { m_y = y; }
    int getLineX() const { return m_lineX; }
    void setLineX(int lineX) { m_lineX = lineX; }
    int getLineY() const { return m_lineY; }
    void setLineY(int lineY) { m_lineY = lineY; }
    float getRotation() const { return m_rotation; }
    void setRotation(float rotation) { m_rotation = rotation; }
    float getScale() const { return m_scale; }
    void setScale(float scale) { m_scale = scale; }

private:
    std::string m_style; // a picture's name
    std::string m_description;
    std::string m_chapterName;
    std::string m_mapIcon;
    std::vector<int> m_checkPoint; // sids
    std::vector<int> m_chestArray; // the stars that each chest needs
    int m_x = 0; // on the chart
    int m_y = 0;
    int m_lineX = 0;
    int m_lineY = 0;
    float m_rotation = 0;
    // A factor of 1 leaves a size as it is, so unlike the other numbers this doesn't start at 0.
    float m_scale = 1;
};
