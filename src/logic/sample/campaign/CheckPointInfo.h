#pragma once

#include "engine/base/Object.h"
#include "sample/campaign/StarMarks.h"

namespace client {
class IoBuffer;
}

// How far the player is in the campaign.
class CheckPointInfo : public engine::Object {
public:
    void clear();
    void bytesRead(client::IoBuffer* buffer);

    int getStarMark(int chapter) const { return m_stars.get(chapter); }
    int getCheckPointStar(int chapter, int index) const { return starOf(static_cast<unsigned>(m_stars.get(chapter)), index); }
    void setChapterMark(int chapter, int mark) { m_stars.set(chapter, mark); }
    // Returns 1 where the player has opened the chest.
    int getChestMark(int chapter, int chest) const;
    void setChestMark(int chapter, int chest);
    // Called when the player has won `point`: moves on to the next one if it was the current one.
    void checkPointFlush(int point);

    int getCurrentPoint() const { return m_currentPoint; }
    int getCurrentChapter() const { return m_currentChapter; }

private:
    ChapterValues m_stars;
    ChapterValues m_chests; // a bit for each opened chest

    int m_currentPoint = 0; // the next point to attack; the last point once all are won
    int m_currentChapter = 0;
};
