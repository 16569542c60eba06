// How far the player is in the campaign, in the rift and in the ruins

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "common/CampaignRules.h"
#include "sample/Factories.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/RuinsChapter.h"
#include "sample/campaign/RuinsPoint.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/campaign/Tear.h"
#include "sample/campaign/TearPoint.h"
#include "sample/campaign/TearPointInfo.h"

#include <algorithm>

namespace {

constexpr int strayTearChapter = 100; // points that this client doesn't know count as this chapter's

// The result can be null for a sid without a template of this type, so callers test it before use.
template <class T> T* templateOf(int sid) { return CheckPointFactory::instance()->getSample<T>(sid); }

template <class Point> int chapterOf(int sid)
{
    // An unknown point gives chapter 0, which moveOn() takes to mean that the chapter isn't known
    // yet.
    auto* point = templateOf<Point>(sid);
    return point ? point->getChapter() : 0;
}

// Returns the entry behind the value; 0 where the value is the last one or isn't in the list.
int nextIn(const std::vector<int>& list, int value)
{
    // In the list 4, 7, 9 the value 4 gives 7, while 9 and 5 both give 0. The test for end() has
    // to come first, since found + 1 is invalid there.
    auto found = std::ranges::find(list, value);
    return found == list.end() || found + 1 == list.end() ? 0 : found[1];
}

void readStars(client::IoBuffer* buffer, ChapterValues& stars, int firstChapter)
{
    stars.clear();
    // The second argument matches the bytes of one entry, here 4 for an int. The other loops
    // follow the same rule, so it has to change along with what they read.
    int count = buffer->limitCount(buffer->readUnsignedByte(), 4);
    // Chapters aren't sent but counted up: with firstChapter 1, three values belong to chapters 1,
    // 2 and 3.
    for (int i = 0; i < count; ++i)
        stars.set(firstChapter + i, buffer->readInt());
}

// Moves a player who has won his current point on to the next one, if need be in the next chapter. Where there is no next
// one, point and chapter stay.
template <class Point, class Chapter>
void moveOn(int won, int& point, int& chapter, const std::vector<int>& points(Chapter&), const std::vector<int>& chapters)
{
    // Winning an earlier point again changes nothing.
    if (won != point)
        return;
    const int pointsChapter = chapterOf<Point>(point);
    // With no chapter known, this call only fills it in from the point's template; the point
    // itself stays.
    if (chapter == 0) {
        chapter = pointsChapter;
        return;
    }
    auto* current = templateOf<Chapter>(pointsChapter);
    if (!current)
        return;
    // Sids of 0 can't stand in these lists, because 0 means here that the chapter has no further
    // point.
    if (int next = nextIn(points(*current), point)) {
        chapter = pointsChapter;
        point = next;
        return;
    }
    int nextChapter = nextIn(chapters, chapter);
    auto* following = templateOf<Chapter>(nextChapter);
    // The list of chapters also holds those of the rift, so a Tear behind the last campaign
    // chapter ends the campaign. The test for an empty list guards the call of front() below.
    if (!following || engine::as<Tear>(static_cast<Sample*>(following)) || points(*following).empty())
        return;
    // Chapter and point change together, after all checks. If chapter 1 ends with point 12 and
    // chapter 2 starts with 20, winning 12 gives chapter 2 and point 20.
    chapter = nextChapter;
    point = points(*following).front();
}

} // namespace

void CheckPointInfo::clear()
{
    m_currentPoint = 0;
    m_stars.clear();
}

void CheckPointInfo::bytesRead(client::IoBuffer* buffer)
{
    // The reads have to keep the order of the message: point, stars, chests. The chapter isn't
    // sent, but looked up from the point.
    m_currentPoint = buffer->readUnsignedShort();
    readStars(buffer, m_stars, 1);
    m_currentChapter = chapterOf<CheckPoint>(m_currentPoint);
    m_chests.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 3); i > 0; --i) {
        int chapter = buffer->readUnsignedShort();
        // One byte carries the marks, so a message can set chests 0 to 7 only.
        m_chests.set(chapter, buffer->readUnsignedByte());
    }
}

int CheckPointInfo::getChestMark(int chapter, int chest) const
{
    // A mark of 5 has bits 0 and 2 set, so chests 0 and 2 give 1 and chest 1 gives 0. Numbers
    // outside 0 to 31 are turned away because shifting 32 bits that far is undefined.
    return chest < 0 || chest >= 32 ? 0 : static_cast<int>(static_cast<unsigned>(m_chests.get(chapter)) >> chest & 1);
}

void CheckPointInfo::setChestMark(int chapter, int chest)
{
    if (chest >= 0 && chest < 32)
        m_chests.set(chapter, static_cast<int>(static_cast<unsigned>(m_chests.get(chapter)) | 1u << chest));
}

void CheckPointInfo::checkPointFlush(int point)
{
    // The lambda captures nothing, which lets it convert to the plain function that moveOn()
    // expects.
    moveOn<CheckPoint, Chapter>(
        point, m_currentPoint, m_currentChapter, [](Chapter& of) -> const std::vector<int>& { return of.getCheckPoint(); },
        Chapter::chapterList);
}

void TearPointInfo::clear()
{
    for (ChapterValues* values : { &m_currentPoints, &m_stars, &m_progress, &m_resets })
        values->clear();
}

void TearPointInfo::bytesRead(client::IoBuffer* buffer)
{
    m_currentPoints.clear();
    m_stars.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 6); i > 0; --i) {
        int point = buffer->readUnsignedShort();
        auto* known = templateOf<TearPoint>(point);
        // Points without a template share one chapter, where the last one read replaces those
        // before it.
        int chapter = known ? known->getChapter() : strayTearChapter;
        m_currentPoints.set(chapter, point);
        m_stars.set(chapter, buffer->readInt());
    }
    int count = buffer->limitCount(buffer->readUnsignedByte(), 2);
    // The values have no chapter of their own: the first is for CampaignRules::rift, the next for
    // the number after it.
    for (int i = 0; i < count; ++i)
        m_resets.set(CampaignRules::rift + i, buffer->readUnsignedShort());
}

bool TearPointInfo::IsAttacked(int point) const
{
    auto* known = templateOf<TearPoint>(point);
    return known && getTearPointStar(known->getChapter(), known->getIndex()) > 0;
}

void TearPointInfo::TearPointFlush(int point)
{
    auto* won = templateOf<TearPoint>(point);
    auto* chapter = won ? templateOf<Tear>(won->getChapter()) : nullptr;
    // The rift keeps a current point for each chapter and doesn't lead from one chapter to
    // another. nextIn() only tells whether the chapter goes on; the point stored is the template's
    // own next point. After the last point the current one stays.
    if (chapter && getCurrentPoint(won->getChapter()) == point && nextIn(chapter->getCheckPoint(), point))
        m_currentPoints.set(won->getChapter(), won->getNextPoint());
}

void RuinsPointInfo::clear()
{
    m_currentPoint = 0;
    for (ChapterValues* values : { &m_stars, &m_progress, &m_chests })
        values->clear();
}

void RuinsPointInfo::bytesRead(client::IoBuffer* buffer)
{
    m_flushTime = client::readMomentFromNow(*buffer);
    m_currentPoint = buffer->readUnsignedShort();
    readStars(buffer, m_stars, CampaignRules::firstRuins);
    m_currentChapter = chapterOf<RuinsPoint>(m_currentPoint);
    m_progress.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 5); i > 0; --i) {
        // Chapters are sent as a distance from firstRuins, so that they fit in a byte: 2 stands
        // for firstRuins + 2. The chests below do the same.
        int chapter = CampaignRules::firstRuins + buffer->readUnsignedByte();
        m_progress.set(chapter, buffer->readInt());
    }
    m_chests.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 2); i > 0; --i) {
        int chapter = CampaignRules::firstRuins + buffer->readUnsignedByte();
        m_chests.set(chapter, buffer->readUnsignedByte());
    }
}

void RuinsPointInfo::RuinsPointFlush(int point)
{
    moveOn<RuinsPoint, RuinsChapter>(
        point, m_currentPoint, m_currentChapter, [](RuinsChapter& of) -> const std::vector<int>& { return of.getRuinsPoint(); },
        RuinsChapter::ruinsChapterList);
}
