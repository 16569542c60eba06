/*
 * Keeps the data of one point of the ruins: its chapter and place in it, its neighbours, a level
 * limit, a group and its troops. Neighbours are named by sid and not by pointer, so a point has to
 * be looked up before it can be followed.
 */
#pragma once

#include "sample/Sample.h"

#include <string>
#include <vector>

// A point of the ruins. Its enemy is drawn anew for each period.
class RuinsPoint : public engine::Copying<RuinsPoint, Sample> {
public:
    int getChapter() const { return m_chapter; }
    void setChapter(int chapter) { m_chapter = chapter; }
    int getNextPoint() const { return m_nextPoint; }
    // Sets one direction only. When points are linked anew, the previous point of the neighbour
    // has to be set as well, or the two directions disagree.
    void setNextPoint(int nextPoint) { m_nextPoint = nextPoint; }
    int getPrevPoint() const { return m_prevPoint; }
    void setPrevPoint(int prevPoint) { m_prevPoint = prevPoint; }
    int getIndex() const { return m_index; }
    void setIndex(int index) { m_index = index; }
    int getLevelLimit() const { return m_levelLimit; }
    void setLevelLimit(int levelLimit) { m_levelLimit = levelLimit; }
    int getGroup() const { return m_group; }
    void setGroup(int group) { m_group = group; }
    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    // Plain numbers, unlike the troop objects that an EQChallengePoint holds; callers fill the
    // list in place.
    std::vector<int>& getTroopArray() { return m_troopArray; }

private:
    int m_chapter = 0;
    int m_nextPoint = 0; // sids
    int m_prevPoint = 0;
    int m_index = 0; // within the chapter
    int m_levelLimit = 0;
    int m_group = 0;
    std::string m_style; // a picture's name
    std::string m_description;
    std::vector<int> m_troopArray;
};
