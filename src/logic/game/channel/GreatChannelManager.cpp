/*
 * Holds what the player has reached in the great channel, with the period's times, his degree and
 * the rankings. bytesRead replaces the state of the period as a whole; the other readers change a
 * single point, a ranking or a top list. Whether the period runs or a reward can be claimed is
 * worked out from the clock at each call, so it changes without a message from the server.
 * Rankings come page by page, kept by degree, and getNextPage decides which page is accepted. The
 * pushes at the end feed the same readers as the answers do.
 */
#include "game/channel/GreatChannelManager.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "common/Pushes.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/campaign/GreatPoint.h"

#include <algorithm>
#include <limits>

using namespace engine;
using client::IoBuffer;

namespace {

Delegating<GreatChannelManager> greatChannelManager("GreatChannelManager");

int now() { return client::currentRectifiedTimeSeconds(); }

int chapterOf(const GreatPointInfo& info)
{
    const GreatPoint* point = info.getPoint();
    // A point that the static data doesn't have gets the highest number, so it is sorted behind
    // the known ones.
    return point ? point->getChapter() : std::numeric_limits<int>::max();
}

Ref<RankInfoItem> readPlace(IoBuffer& buffer)
{
    auto item = make<RankInfoItem>();
    item->name = buffer.readUtf();
    buffer.readUnsignedShort(); // the last point that the player has conquered, which no list shows
    item->rank = buffer.readUnsignedByte();
    item->intValue = buffer.readUnsignedShort();
    item->extraText = std::to_string(item->intValue); // the player's number of stars
    item->longValue = buffer.readInt();
    return item;
}

template <class Map> const typename Map::mapped_type& findIn(const Map& lists, int degree)
{
    // The empty value is static because a reference to it is returned. Looking up with find adds
    // no entry, so hasRanking and hasTopList stay false for a degree that was only asked about
    // here.
    static const typename Map::mapped_type none {};
    auto found = lists.find(degree);
    return found == lists.end() ? none : found->second;
}

} // namespace

GreatPoint* GreatPointInfo::getPoint() const { return CheckPointFactory::instance()->getSample<GreatPoint>(pointSid); }

ClaimState::State GreatPointInfo::getAwardButState() const
{
    // The state is stored as the server's raw number, and one other than these three counts as
    // claimed.
    return state == Open || state == Closed ? NotClaimable : state == ChestReady ? Claimable : Claimed;
}

ClaimState::State GreatPointInfo::getTaskState(int task) const
{
    auto found = awardState.find(task);
    // Unlike a chest, a task with a missing or unknown state counts as not claimable. Only the two
    // numbers tested here are cast.
    bool isKnown = found != awardState.end() && (found->second == Claimable || found->second == Claimed);
    return isKnown ? static_cast<ClaimState::State>(found->second) : NotClaimable;
}

bool GreatPointInfo::isReceiveAward() const
{
    GreatPoint* point = getPoint();
    // The tasks come from the static data here, so a state for a task that the point doesn't list
    // is no reason to claim. Without static data only the chest counts.
    return getAwardButState() == Claimable
        || (point && std::ranges::any_of(point->getGreatTaskArray(), [this](int task) { return getTaskState(task) == Claimable; }));
}

bool GreatPointInfo::isEmptied() const
{
    // This goes by the states that the server has sent. If there are none, the claimed chest alone
    // is enough.
    return getAwardButState() == Claimed
        && std::ranges::all_of(awardState, [this](const auto& task) { return getTaskState(task.first) == ClaimState::Claimed; });
}

void GreatPointInfo::bytesReadTasks(IoBuffer& buffer)
{
    // An entry takes 3 bytes, two for the sid and one for the state, and limitCount gets that
    // size. States of tasks that the message doesn't name stay as they were.
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), 3); i > 0; --i) {
        int task = buffer.readUnsignedShort();
        awardState[task] = buffer.readUnsignedByte();
    }
}

void GreatChannelManager::bytesRead(IoBuffer& buffer)
{
    // Pointers that getPointInfo gave out before are invalid from here on.
    m_points.clear();
    // The 5 is the size of a point without tasks: two bytes for the sid and one each for stars,
    // state and number of tasks.
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), 5); i > 0; --i) {
        GreatPointInfo& info = m_points.emplace_back();
        info.pointSid = buffer.readUnsignedShort();
        info.star = buffer.readUnsignedByte();
        info.state = buffer.readUnsignedByte();
        info.bytesReadTasks(buffer);
    }
    // The sort is stable, so points of the same chapter keep the server's order. getScrollViewIdx
    // relies on the order of this list.
    std::ranges::stable_sort(m_points, {}, chapterOf);
    m_flushTime = client::readMomentFromNow(buffer);
    m_settleTime = client::readMomentFromNow(buffer);
    m_degree = buffer.readUnsignedByte();
    // Without points there is nothing to play, so isPlaying must be false whatever degree was
    // sent. The byte is read in any case, since more fields follow.
    if (m_points.empty())
        m_degree = 0;
    m_isAwardWaiting = buffer.readBoolean();
    m_lastRank = buffer.readUnsignedShort();
    m_lastDegree = buffer.readUnsignedByte();
}

void GreatChannelManager::takeOver(const PlayerPart& before)
{
    const auto& old = static_cast<const GreatChannelManager&>(before);
    // These three are the fields that bytesRead doesn't fill, so without the copy they would be
    // lost with the old object. The cast needs before to be a GreatChannelManager.
    m_rankings = old.m_rankings;
    m_topLists = old.m_topLists;
    m_ownRank = old.m_ownRank;
}

// Reads a page of a ranking. If it isn't the page that comes next, it was asked for before the ranking began anew, and is ignored.
void GreatChannelManager::bytesReadRank(IoBuffer& buffer, int page)
{
    int degree = buffer.readUnsignedByte();
    std::vector<Ref<RankInfoItem>> players;
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), 10); i > 0; --i)
        players.push_back(readPlace(buffer));
    Ref<RankInfoItem> own = readPlace(buffer);
    bool hasMore = buffer.readBoolean();
    // Up to here only local variables have changed, so a broken or late answer leaves the ranking
    // untouched.
    if (buffer.hasFailed() || page != getNextPage(degree))
        return;
    // The player's own row is kept only for the degree he plays; looking at another ranking
    // doesn't replace it.
    if (degree == m_degree)
        m_ownRank = *own;
    // This creates the entry even if the page is empty, and so hasRanking can tell an empty
    // ranking from one that hasn't come.
    Ranking& ranking = m_rankings[degree];
    // A player who was overtaken since the last page came is on this page again, so his old row goes.
    std::erase_if(ranking.players, [&players](const Ref<RankInfoItem>& known) {
        return std::ranges::any_of(players, [&known](const Ref<RankInfoItem>& player) { return player->name == known->name; });
    });
    // Adds 1 for a page with players and 0 for an empty one, so the number of an empty page is
    // asked for again next time.
    ranking.pages += !players.empty();
    ranking.players.insert(ranking.players.end(), players.begin(), players.end());
    // An empty page ends the list even if the server announces more, or the same page could be
    // requested over and over.
    ranking.hasMore = hasMore && !players.empty();
}

void GreatChannelManager::bytesReadRankTop(IoBuffer& buffer)
{
    // The entry is created even for an empty list, which makes hasTopList true. A top list has no
    // pages, so the new one replaces the old.
    std::vector<Ref<GreatTopBack>>& list = m_topLists[buffer.readUnsignedByte()];
    list.clear();
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), 4); i > 0; --i) {
        auto item = make<GreatTopBack>();
        item->name = buffer.readUtf();
        item->level = buffer.readUnsignedByte();
        item->pointSid = buffer.readUnsignedShort();
        list.push_back(item);
    }
}

FightReplay::Conditions GreatChannelManager::bytesReadGreatFightDesc(IoBuffer& buffer, int pointSid)
{
    // A stand-by takes the values if the point isn't known, because the caller goes on reading
    // behind them and the bytes must be used up.
    GreatPointInfo unknown;
    GreatPointInfo* known = getPointInfo(pointSid);
    GreatPointInfo& info = known ? *known : unknown;
    FightReplay::Conditions conditions;
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), 4); i > 0; --i) {
        int task = buffer.readUnsignedShort();
        info.awardState[task] = buffer.readUnsignedByte();
        for (int left = buffer.limitCount(buffer.readUnsignedByte(), 7); left > 0; --left) {
            // Conditions are kept by number, not by task; if two tasks name the same one, the
            // values read last remain.
            FightReplay::Condition& condition = conditions[buffer.readUnsignedShort()];
            condition.isFulfilled = buffer.readBoolean();
            condition.current = buffer.readUnsignedShort();
            condition.target = buffer.readUnsignedShort();
        }
    }
    info.state = buffer.readUnsignedByte();
    return known ? conditions : FightReplay::Conditions();
}

GreatPointInfo* GreatChannelManager::getPointInfo(int pointSid)
{
    // The pointer leads into m_points, so it must not be kept beyond the next bytesRead.
    auto found = std::ranges::find(m_points, pointSid, &GreatPointInfo::pointSid);
    return found == m_points.end() ? nullptr : &*found;
}

int GreatChannelManager::getScrollViewIdx() const
{
    // With the stars 3, 2, 0 and 0 the result is 2.
    auto found = std::ranges::find(m_points, 0, &GreatPointInfo::star);
    return found == m_points.end() ? 0 : static_cast<int>(found - m_points.begin());
}

bool GreatChannelManager::changeStar(int pointSid, int star)
{
    GreatPointInfo* info = getPointInfo(pointSid);
    // An equal number of stars passes and returns true, though nothing changes.
    if (!info || star < info->star)
        return false;
    info->star = star;
    return true;
}

// The period is over in the very second of m_flushTime. Before the first message that time is 0,
// so nothing runs.
bool GreatChannelManager::isRunning() const { return m_flushTime > now(); }

// The server's mark alone isn't enough: the reward can be claimed only from m_settleTime on.
bool GreatChannelManager::getRankAwardState() const { return m_isAwardWaiting && m_settleTime <= now(); }

bool GreatChannelManager::isAnythingWaiting() const { return getRankAwardState() || isChestWaiting(); }

// The points stay in the list when the period ends, so the clock must be asked too. The reward for
// the rank has no such condition.
bool GreatChannelManager::isChestWaiting() const { return isPlaying() && std::ranges::any_of(m_points, &GreatPointInfo::isReceiveAward); }

const GreatChannelManager::Ranking& GreatChannelManager::getRanking(int degree) const { return findIn(m_rankings, degree); }

const std::vector<Ref<GreatTopBack>>& GreatChannelManager::getTopList(int degree) const { return findIn(m_topLists, degree); }

int GreatChannelManager::getNextPage(int degree) const { return getRanking(degree).pages + 1; }

void GreatChannelManager::clearRankData()
{
    m_rankings.clear();
    m_topLists.clear();
    m_ownRank = {};
}

int GreatChannelManager::getJoinLimitLevel(int degree)
{
    auto found = std::ranges::find(pointDegreeArray, degree);
    auto index = static_cast<std::size_t>(found - pointDegreeArray.begin());
    // The two tables belong together by position: with degrees 1, 2, 3 and levels 10, 30, 50,
    // degree 2 is at index 1 and needs level 30. A degree without a partner in the second table
    // needs none.
    return found == pointDegreeArray.end() || index >= pointLimitLevelArray.size() ? 0 : pointLimitLevelArray[index];
}

const ForePort::Pushes greatChannelPushes {
    { NewsPush::Channel,
        [](Player&, IoBuffer& buffer) {
            GreatChannelManager& channel = GreatChannelManager::instance();
            channel.bytesRead(buffer);
            // This must follow bytesRead, as isRunning depends on the new end time. If a period
            // runs, the old rankings are dropped; between two periods they can still be read.
            if (channel.isRunning())
                channel.clearRankData();
            for (int code : { GreatChannelManager::eventTopList, GreatChannelManager::eventRanking, GreatChannelManager::eventPeriod,
                     CampaignHandler::eventModes })
                fire(code);
        } },
    { NewsPush::ChannelRecords,
        [](Player&, IoBuffer& buffer) {
            GreatChannelManager::instance().bytesReadRankTop(buffer);
            fire(GreatChannelManager::eventTopList);
        } },
};
