#pragma once

#include "engine/base/Object.h"
#include "sample/campaign/StarMarks.h"

namespace client {
class IoBuffer;
}

// How far the player is in the ruins.
class RuinsPointInfo : public engine::Object {
public:
    enum Chest { Locked, Ready, Opened };

    void clear();
    void bytesRead(client::IoBuffer* buffer);

    int getStarMark(int chapter) const { return m_stars.get(chapter); }
    int getRuinsPointStar(int chapter, int index) const { return starOf(static_cast<unsigned>(m_stars.get(chapter)), index); }
    void setRuinsChapterMark(int chapter, int mark) { m_stars.set(chapter, mark); }
    int getPointProcess(int chapter) const { return m_progress.get(chapter); } // a bit for each point that the player has beaten
    void setPointProcess(int chapter, int value) { m_progress.set(chapter, value); }
    int getChestMark(int chapter) const { return m_chests.get(chapter); }
    void setChestMark(int state, int chapter) { m_chests.set(chapter, state); }
    // Moves on to the next point if the player has won the current one.
    void RuinsPointFlush(int point);

    int getCurrentPoint() const { return m_currentPoint; }
    int getCurrentChapter() const { return m_currentChapter; }
    int getRuinsCityFlushTime() const { return m_flushTime; }
    void setFlushTime(int flushTime) { m_flushTime = flushTime; }

private:
    ChapterValues m_stars;
    ChapterValues m_progress;
    ChapterValues m_chests;

    int m_currentPoint = 0; // the next point to attack
    int m_currentChapter = 0;
    int m_flushTime = 0; // when the ruins begin anew, by the server's clock
};
