/*
 * Holds the player's spies and moves their health and experience on between the server's messages.
 * bytesRead rebuilds the list, first the spies whom the player has and then the locked ones, and
 * sets the times of the next healing and the next gain of experience. live compares these times
 * with the present and runs each step that is due. News of growth comes in through setGrowth,
 * which shares m_ahead with gainExperience so that the same minute isn't counted twice.
 */
#include "game/spy/spySystem.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/SpyRules.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/spy/SpyHandler.h"
#include "kit/ClampToInt.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

Delegating<spySystem> spySystemClass("spySystem");

// Returns how many times something has been due up to `now`, at most 1000: after a longer sleep of the device, the
// server tells how the spies are.
int countDue(int& next, int now, int interval)
{
    constexpr int most = 1000;
    // Nothing is due yet, and `next` stays as it is.
    if (next > now)
        return 0;
    // With next 100, now 250 and an interval of 60, three steps are due, at 100, 160 and 220, and
    // `next` becomes 280.
    int times = (now - next) / interval + 1;
    next += times * interval;
    // `next` has moved on by the full count, so steps above the limit are dropped and not made up
    // later.
    return std::min(times, most);
}

struct Growth {
    int level;
    int exp;
    bool operator==(const Growth&) const = default;
};

Growth growthOf(const spyInfo& spy) { return { spy.getLevel(), spy.getCurExp() }; }

// The spy's level and experience after one more minute
Growth nextGrowthOf(const spyInfo& spy)
{
    auto [level, exp] = growthOf(spy);
    // A spy at the limit of his rank stands still until he is promoted; his experience doesn't
    // pile up.
    if (level >= spySystem::getSpyCurMaxLvByLvAndRank(spy))
        return { level, exp };
    int needed = Global::valueAtIndex(SpySystemRules::spyLvUpNeedExpArray, level);
    // The sum is made in 64 bits, since it could overflow an int.
    exp = clampToInt(std::int64_t(exp) + spy.getGainExp());
    if (exp < needed)
        return { level, exp };
    // What is left over counts for the next level: 90 experience and a gain of 25, with 100
    // needed, give one level and 15. At the highest level it is 0. A minute brings one level at
    // most, even if the rest would be enough for another.
    return { level + 1, level + 1 < spy.getMaxLevel() ? exp - needed : 0 };
}

} // namespace

// A new event counts as concerning the spies only once it is listed here. eventEnergy and
// eventTorpedo, for example, are not.
bool spySystem::concernsSpies(int code)
{
    static constexpr int codes[] { eventUnlocked, eventEquipment, eventExperience, eventLevel, eventRank, eventSkillChanged,
        eventDispatched, eventSkillUsed, eventWorkState, eventState, eventGrown, eventNewReport, eventRecovered, eventTrained,
        eventTrainingsReset, eventSkillsEnded, eventIslandFound };
    return std::ranges::count(codes, code) > 0;
}

void spySystem::bytesRead(IoBuffer& buffer)
{
    m_guideStep = buffer.readUnsignedByte();
    int unlockableSid = buffer.readUnsignedShort();
    m_curEnergy = buffer.readInt();
    m_curAddCnt = buffer.readUnsignedByte();
    m_firstTrain = buffer.readUnsignedByte() != 0;
    for (int& price : m_changePrices)
        price = buffer.readInt();
    readSpies(buffer);
    // Must follow readSpies, because it adds only spies whose sid isn't in the list yet.
    addLockedSpies(unlockableSid);
    // Puts the locked spies among the others by sid. The tutorials take the front of this list as
    // the player's first spy.
    std::ranges::stable_sort(m_theSpyArray, {}, [](const auto& spy) { return spy->getSid(); });
    // The new data already holds what the server has counted, so marks from earlier news no longer
    // apply.
    m_ahead.clear();
    int now = client::currentRectifiedTimeSeconds();
    m_recoversAt = now + SpyRules::secondsToHeal;
    // With an interval of 60, both 120 and 130 give 180: a minute that begins right now isn't
    // counted again.
    m_gainsAt = (now / SpyRules::secondsToLearn + 1) * SpyRules::secondsToLearn; // experience comes on each full minute, as on the server
}

void spySystem::readSpies(IoBuffer& buffer)
{
    constexpr int smallestRecord = 26;
    m_theSpyArray.clear();
    // A record that yields no spy is left out of the list.
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), smallestRecord); i > 0; --i)
        if (Ref<spyInfo> spy = spyInfo::bytesReadspyInfo(&buffer))
            m_theSpyArray.push_back(spy);
}

void spySystem::addLockedSpies(int unlockableSid)
{
    auto add = [this](int sid, bool isNext) {
        Ref<spyInfo> spy = spySystemFactory::instance()->create<spyInfo>(sid);
        if (!spy || getOneSpyBySid(sid))
            return;
        spy->setIsNeedUnlock(true);
        spy->setIsCanUnlock(isNext);
        m_theSpyArray.push_back(spy);
    };
    // The spy who can be unlocked goes first. The loop then finds his sid in the list and doesn't
    // add him again as one who can't be unlocked. A sid of 0 means that there is none.
    if (unlockableSid)
        add(unlockableSid, true);
    for (int sid : spyTotalSidArray)
        add(sid, false);
}

spyInfo* spySystem::getOneSpyById(int id) const { return id ? findIn(m_theSpyArray, id, &spyInfo::getTheId) : nullptr; }
spyInfo* spySystem::getOneSpyBySid(int sid) const { return findIn(m_theSpyArray, sid, &spyInfo::getSid); }

bool spySystem::hasSpy() const
{
    // The list holds locked spies too, so its size alone doesn't tell whether the player has one.
    return std::ranges::any_of(m_theSpyArray, [](const auto& spy) { return !spy->isLocked(); });
}

bool spySystem::isHaveSpyCanUnlock() const { return findIn(m_theSpyArray, true, &spyInfo::getIsCanUnlock) != nullptr; }

bool spySystem::isSpyWaiting() const
{
    return isHaveSpyCanUnlock() || std::ranges::any_of(m_theSpyArray, [](const auto& spy) {
        return spy->IsHaveTrainingNoChoice() || spy->canLearnSkill() || spy->getIsHaveNewReport() || canRise(*spy);
    });
}

int spySystem::getSecondsToRecover(const spyInfo& spy) const
{
    std::int64_t steps = spy.getStepsToRecover();
    // At least 1, so that a step which is due but not yet run doesn't make the time zero or
    // negative.
    int toNext = std::max(m_recoversAt - client::currentRectifiedTimeSeconds(), 1);
    // The first step takes what is left of the current interval, the others a full one: 3 steps,
    // 20 seconds to the next and an interval of 60 give 140. The product is made in 64 bits and
    // then clamped.
    return steps == 0 ? 0 : clampToInt(toNext + (steps - 1) * SpyRules::secondsToHeal);
}

int spySystem::getSpyCurMaxLvByLvAndRank(const spyInfo& spy)
{
    // Ranks start at 1 and the table at 0. A limit of 0 counts as no limit, which leaves the spy's
    // own highest level.
    int limit = Global::costAtIndex(spyRankNeedLevel, spy.getRank() - 1);
    return limit ? std::min(limit, spy.getMaxLevel()) : spy.getMaxLevel();
}

bool spySystem::getSpyIsCanRankByLvAndRank(const spyInfo& spy)
{
    // The level has to equal the rank's limit exactly. nextGrowthOf stops a spy at that limit, so
    // he waits there for his promotion.
    return !spy.isLocked() && spy.getRank() < spy.getMaxRank()
        && Global::costAtIndex(spyRankNeedLevel, spy.getRank() - 1) == spy.getLevel();
}

bool spySystem::getSpyIsCanRankByEquip(const spyInfo& spy)
{
    int needed = Global::valueForLevel(spyRankNeedEquipLevel, spy.getRank());
    // Each piece must reach the level; a spy without equipment passes as well.
    return std::ranges::all_of(spy.getTheEquipmentArray(), [needed](const auto& piece) { return piece->getLevel() >= needed; });
}

Color3 spySystem::getTalentSkillColorByQuality(int quality)
{
    static const std::vector<Color3> colors { { 255, 255, 255 }, { 0, 255, 0 }, { 64, 170, 255 }, { 178, 55, 244 }, { 255, 192, 0 },
        { 255, 0, 0 } };
    // Quality starts at 1, so 4 gives the fourth colour. Values outside the table get the first
    // one, white.
    return quality < 1 || quality > static_cast<int>(colors.size()) ? colors.front() : colors[static_cast<std::size_t>(quality - 1)];
}

int spySystem::getChangePrice(int quality) const
{
    constexpr int violet = 4, red = 6;
    // The prices are stored from violet on: quality 4 uses index 0 and quality 6 index 2. Other
    // qualities give 0.
    return quality < violet || quality > red ? 0 : m_changePrices[quality - violet];
}

void spySystem::setWork(spyInfo& spy, int workState, int seconds)
{
    spy.setWorkState(workState);
    spy.setWorkSeconds(seconds);
}

void spySystem::live(int now)
{
    askWhoIsDone(now);
    // Steps that were missed are run one by one, because each can change what the next one does,
    // as when a spy reaches a new level.
    for (int times = countDue(m_recoversAt, now, SpyRules::secondsToHeal); times > 0; --times)
        recover();
    for (int times = countDue(m_gainsAt, now, SpyRules::secondsToLearn); times > 0; --times)
        gainExperience();
}

// Asks once for each trip that has ended. An answer is lost only with the connection, and then the new login tells where
// the spies are.
void spySystem::askWhoIsDone(int now)
{
    // The trip's time isn't cleared here, so the question is asked once there is a connection
    // again.
    if (!Global::isConnected())
        return;
    // Runs over a copy, so that the loop stays valid even if the list changes during a request.
    for (const Ref<spyInfo>& spy : Spies(m_theSpyArray)) {
        if (spy->getWorkTime() == 0 || spy->getWorkTime() > now)
            continue;
        // A time of 0 is passed over above, which keeps the next call from asking again.
        spy->setWorkSeconds(0);
        make<SpyHandler>()->requestSpyWorkState(spy->getTheId());
    }
}

void spySystem::recover()
{
    bool isAnyWhole = false;
    for (const Ref<spyInfo>& spy : m_theSpyArray) {
        // Taken before the step: exactly 1 means that this step makes the spy whole. One who was
        // whole already has 0 and causes no event.
        int left = spy->getStepsToRecover();
        spy->recover();
        isAnyWhole |= left == 1;
    }
    if (isAnyWhole)
        fire(eventRecovered);
}

void spySystem::gainExperience()
{
    bool hasAnyRisen = false;
    // The order matters. A locked spy is passed over, and a spy marked in m_ahead loses his mark
    // and skips this one minute, while the others gain. Unlike ||, the |= still evaluates its
    // right side after a spy has risen, so the rest get their experience too.
    for (const Ref<spyInfo>& spy : m_theSpyArray)
        hasAnyRisen |= !spy->isLocked() && m_ahead.erase(spy->getTheId()) == 0 && gainExperience(*spy);
    if (hasAnyRisen)
        fire(eventLevel);
}

bool spySystem::gainExperience(spyInfo& spy)
{
    const Growth next = nextGrowthOf(spy);
    const bool hasRisen = next.level > spy.getLevel();
    // Must be read before the level changes, as the gain in HP is the difference between the two
    // values.
    int hpBefore = spy.getHpWithSkillBuff();
    spy.setLevel(next.level);
    spy.setCurExp(next.exp);
    // A new level adds to the current HP what it adds to the full HP: 80 of 100 becomes 90 of 110,
    // so old damage stays.
    if (hasRisen)
        spy.setCurHP(clampToInt(std::int64_t(spy.getCurHP()) + spy.getHpWithSkillBuff() - hpBefore));
    return hasRisen;
}

// On a slow connection, the server's news of a full minute can come before the game counts that minute. The spies of whom
// the news tells are remembered, so that they don't gain the same experience twice.
void spySystem::setGrowth(spyInfo& spy, int level, int exp)
{
    constexpr int slowest = 5;
    const Growth told { level, exp };
    // Compared before the spy is changed below. With 40 experience, a gain of 10 and the minute
    // due in 2 seconds, news of 50 at the same level marks the spy, and the coming minute leaves
    // him at 50. News that repeats the present values sets no mark, or the spy would miss a real
    // gain.
    if (m_gainsAt - client::currentRectifiedTimeSeconds() <= slowest && told != growthOf(spy) && told == nextGrowthOf(spy))
        m_ahead.insert(spy.getTheId());
    spy.setLevel(level);
    spy.setCurExp(exp);
}
