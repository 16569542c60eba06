#pragma once

#include "sample/campaign/ChartedChapter.h"

#include <string>
#include <vector>

class Chapter : public engine::Copying<Chapter, ChartedChapter> {
public:
    static inline std::vector<int> chapterList; // the sids of all chapters in their order, also of those in the rift

    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    const std::string& getChapterName() const { return m_chapterName; }
    void setChapterName(std::string chapterName) { m_chapterName = std::move(chapterName); }
    std::vector<int>& getCheckPoint() { return m_checkPoint; }
    std::vector<int>& getChestArray() { return m_chestArray; }
    float getRotation() const { return m_rotation; }
    void setRotation(float rotation) { m_rotation = rotation; }
    float getScale() const { return m_scale; }
    void setScale(float scale) { m_scale = scale; }

private:
    std::string m_style; // name of the chapter's picture
    std::string m_chapterName;
    std::vector<int> m_checkPoint;
    std::vector<int> m_chestArray; // in pairs: the stars that open a chest, and its bag
    float m_rotation = 0;
    float m_scale = 1;
};
