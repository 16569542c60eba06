#pragma once

#include "parser/sample/Sample.h"

#include <string>

// What the points of all chapters have: a place in their order, and a look.
class ChapterPoint : public Sample {
public:
    int getChapter() const { return m_chapter; }
    void setChapter(int chapter) { m_chapter = chapter; }
    int getNextPoint() const { return m_nextPoint; }
    void setNextPoint(int nextPoint) { m_nextPoint = nextPoint; }
    int getPrevPoint() const { return m_prevPoint; }
    void setPrevPoint(int prevPoint) { m_prevPoint = prevPoint; }
    int getIndex() const { return m_index; }
    void setIndex(int index) { m_index = index; }
    int getLevelLimit() const { return m_levelLimit; }
    void setLevelLimit(int levelLimit) { m_levelLimit = levelLimit; }
    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }

private:
    int m_chapter = 0;
    int m_nextPoint = 0; // sid of the next point, 0 if there is none; m_prevPoint likewise
    int m_prevPoint = 0;
    int m_index = 0; // the point's place within the chapter
    int m_levelLimit = 0;
    std::string m_style; // name of the point's picture
    std::string m_description;
};
