#pragma once

#include "engine/base/Object.h"
#include "sample/campaign/StarMarks.h"

namespace client {
class IoBuffer;
}

// How far the player is in the rift.
class TearPointInfo : public engine::Object {
public:
    void clear();
    void bytesRead(client::IoBuffer* buffer);

    int getStarMark(int chapter) const { return m_stars.get(chapter); }
    int getTearPointStar(int chapter, int index) const { return starOf(static_cast<unsigned>(m_stars.get(chapter)), index); }
    void setTearMark(int chapter, int mark) { m_stars.set(chapter, mark); }
    int getProcess(int chapter) const { return m_progress.get(chapter); } // a bit for each point beaten since the last reset
    void setProcess(int chapter, int value) { m_progress.set(chapter, value); }
    int getPayNum(int chapter) const { return m_resets.get(chapter); } // how many resets the player has paid for
    void setPayNum(int chapter, int count) { m_resets.set(chapter, count); }
    int getCurrentPoint(int chapter) const { return m_currentPoints.get(chapter); }
    bool IsAttacked(int point) const;
    // After a victory at the chapter's current point, makes the next point the current one.
    void TearPointFlush(int point);

private:
    ChapterValues m_currentPoints;
    ChapterValues m_stars;
    ChapterValues m_progress;
    ChapterValues m_resets;
};
