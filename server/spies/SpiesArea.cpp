/*
 * Ties the spies to the server: how their state is stored, how it moves on with time, and how the
 * game hears of it. advance brings each spy up to the present, then gathers energy, and leaves
 * notes of what changed in SpiesState::news. tell later empties these notes into pushes, so a
 * change that leaves no note there isn't pushed by it. nextDue names the next moment at which a
 * spy comes home or finds an island. spiesArea at the end hands all these functions to the rest of
 * the server.
 */
#include "common/ClientPort.h"
#include "common/IslandKind.h"
#include "common/ItemSid.h"
#include "common/Pushes.h"
#include "common/SpyRules.h"
#include "server/Chance.h"
#include "server/player/PlayerJson.h"
#include "server/spies/SpyCommands.h"

#include "server/LocalTime.h"
#include "server/sea/Sea.h"
#include "server/spies/SpiesState.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <limits>

namespace practice {

// The archive is called with a name and a reference to each member, so one list can serve for both
// reading and writing. The names are strings of their own: renaming a member leaves them as they
// are, while changing a string changes the name under which the value is kept.
template <class Archive> void fields(SpySkillState& skill, Archive field)
{
    field("sid", skill.sid);
    field("endsAt", skill.endsAt);
}

template <class Archive> void fields(AssaultState& assault, Archive field)
{
    field("left", assault.left);
    field("nextAt", assault.nextAt);
    field("islands", assault.islands);
}

template <class Archive> void fields(SpyState& spy, Archive field)
{
    field("id", spy.id);
    field("sid", spy.sid);
    field("level", spy.level);
    field("exp", spy.exp);
    field("rank", spy.rank);
    field("hp", spy.hp);
    field("grownAt", spy.grownAt);
    field("healedAt", spy.healedAt);
    field("work", spy.work);
    field("tripTime", spy.tripTime);
    field("endsAt", spy.endsAt);
    field("target", spy.target);
    field("targetName", spy.targetName);
    field("hasNewReport", spy.hasNewReport);
    field("equipment", spy.equipment);
    field("skills", spy.skills);
    field("trained", spy.trained);
    field("assault", spy.assault);
}

template <class Archive> void fields(VisitState& visit, Archive field)
{
    field("at", visit.at);
    field("from", visit.from);
    field("sid", visit.sid);
    field("level", visit.level);
    field("rank", visit.rank);
    field("damage", visit.damage);
}

template <class Archive> void fields(SpyReportState& report, Archive field)
{
    field("id", report.id);
    field("spy", report.spy);
    field("kind", report.kind);
    field("name", report.name);
    field("at", report.at);
    field("otherSid", report.otherSid);
    field("details", report.details);
}

// The news isn't listed here, so it isn't passed to the archive with the rest of the state.
template <class Archive> void fields(SpiesState& spies, Archive field)
{
    field("hired", spies.hired);
    field("visits", spies.visits);
    field("reports", spies.reports);
    field("lastReport", spies.lastReport);
    field("energy", spies.energy);
    field("energyAt", spies.energyAt);
    field("day", spies.day);
    field("purchases", spies.purchases);
    field("hasTrained", spies.hasTrained);
    field("guideStep", spies.guideStep);
    field("doubledBattles", spies.doubledBattles);
}

namespace {

using client::IoBuffer;

constexpr int energyInterval = 60; // seconds in which each spy at work adds a point of energy

// A player who begins as a veteran has one spy of each kind.
void hireAll(PlayerState& player, int now)
{
    // The rows stand in the order of the spies' sids, from 101 to 106, since the loop below counts
    // the sid up before each hire.
    static const struct {
        int rank;
        int level;
        int equipment;
        std::vector<int> skills;
        std::set<int> trained;
    } careers[] {
        { 6, 47, 18, { 300, 401, 507, 608 }, { 1003, 1005 } },
        { 6, 60, 20, { 300, 403, 501, 609 }, {} },
        { 5, 45, 15, { 300, 402, 506 }, { 1001 } },
        { 5, 38, 12, { 300, 401, 500 }, {} },
        { 3, 20, 6, { 300 }, {} },
        { 2, 7, 2, { 300 }, {} },
    };
    SpiesState& spies = player.part<SpiesState>();
    int sid = 100;
    for (const auto& career : careers) {
        SpyState& spy = spies.hire(++sid, player.id, now);
        spy.rank = career.rank;
        spy.level = career.level;
        spy.trained = career.trained;
        // hire() has already entered each piece of equipment at level 0, so only the levels have
        // to be set.
        for (auto& [piece, level] : spy.equipment)
            level = career.equipment;
        for (int skill : career.skills)
            spy.skills.push_back({ skill });
        // The most HP depends on rank, level, training, equipment and skills, so this has to come
        // after all of them.
        spy.hp = spy.mostHp();
    }
    player.props[ItemSid::spyGear] += 60;
    spies.energy = 100;
    spies.guideStep = 99; // the veteran has done all of the spies' tutorials
    spies.hasTrained = true;
}

void begin(PlayerState& player, int now)
{
    // Energy counts from this moment; otherwise the first gatherEnergy would reckon from whatever
    // time stood here before.
    player.part<SpiesState>().energyAt = now;
    if (player.past == Past::Veteran)
        hireAll(player, now);
}

// Counts whole intervals and leaves the rest for the next call. After 150 seconds with two spies
// at work, times is 2, energyAt moves on by 120 seconds, and 4 points are added. energyAt moves on
// even if no spy is at work, so idle time isn't credited later. The spies at work now count for
// the whole span.
void gatherEnergy(PlayerState& player, int now)
{
    SpiesState& spies = player.part<SpiesState>();
    auto isAtWork
        = [](const SpyState& spy) { return spy.work == SpyState::SPY_STATE_PATROLLING || spy.work == SpyState::SPY_STATE_AT_TARGET; };
    int times = std::max((now - spies.energyAt) / energyInterval, 0);
    spies.energyAt += times * energyInterval;
    spies.addEnergy(times * static_cast<int>(std::ranges::count_if(spies.hired, isAtWork)));
}

bool yieldsSomething(int island)
{
    return island < Sea::openWaterSid
        || island / 100 == IslandKind::gems; // sids are 100 * kind + level; the kinds before open water yield resources
}

// Picks a random cell near the player's port, with an island that isn't among the known ones.
int drawIsland(const PlayerState& player, const std::vector<int>& known)
{
    // Each failed draw widens the square by one cell, so the search gets past a neighbourhood that
    // has nothing new. It ends only when it finds a cell, so the sea must hold at least one
    // fitting island that isn't known yet.
    int around = 15;
    auto step = [&around] { return between(-around, around); };
    for (;; ++around) {
        // Near the edge of the sea, steps that lead outside end on the border cells instead.
        int column = std::clamp(player.cell % Sea::columns + step(), 0, Sea::columns - 1);
        int row = std::clamp(player.cell / Sea::columns + step(), 0, Sea::rows - 1);
        int cell = row * Sea::columns + column;
        if (yieldsSomething(Sea::islandOn(cell)) && std::ranges::count(known, cell) == 0)
            return cell;
    }
}

// The spy looks at twelve islands and reports the one with the highest level.
int findIsland(const PlayerState& player, SpyState& spy)
{
    constexpr int looks = 12;
    auto levelOf = [](int cell) { return Catalog::shipped().find("islandFactory", Sea::islandOn(cell))->number("level"); };
    auto& islands = spy.assault.islands;
    // This is the first of the twelve looks, which is why the loop starts at 1. The same cell can
    // be drawn twice, since only islands from earlier finds are excluded. Among equal levels the
    // first one drawn stays.
    int best = drawIsland(player, islands);
    for (int i = 1; i < looks; ++i)
        if (int cell = drawIsland(player, islands); levelOf(cell) > levelOf(best))
            best = cell;
    // Remembering the cell keeps later draws from finding the same island again.
    return islands.emplace_back(best);
}

void live(PlayerState& player, SpyState& spy, int now)
{
    SpiesState::News& news = player.part<SpiesState>().news;
    // A loop, since several finds can be due after a long pause. nextAt moves on by the interval
    // and not to the present, so late calls don't delay the finds after it. It is moved before the
    // note is made, so the note carries the time of the following find.
    while (spy.assault.left > 0 && spy.assault.nextAt <= now) {
        spy.assault.nextAt += AssaultState::interval;
        news.finds.push_back({ spy.id, --spy.assault.left, spy.assault.nextAt, findIsland(player, spy) });
        if (spy.assault.left == 0)
            note(player, Deed::Assault);
    }
    // The suitcase ends before the spy heals further, since only until its end has it raised his HP.
    if (SpySkillState* suitcase = spy.skill(SpyState::Suitcase); suitcase && suitcase->endsAt && suitcase->endsAt <= now) {
        // The most HP is taken before and after the suitcase is cleared, and the spy loses the
        // difference, but keeps at least 1 HP. If the most falls from 1200 to 1000, a spy with 900
        // HP is left with 700, and one with 150 is left with 1.
        const int before = spy.mostHp();
        suitcase->endsAt = 0;
        const int most = spy.mostHp();
        spy.hp = std::clamp(spy.hp + most - before, 1, most);
        news.growth.insert(spy.id);
        news.endedSkills.emplace_back(spy.id, SpyState::Suitcase);
    }
    if (spy.work == SpyState::SPY_STATE_RETURNING && spy.endsAt <= now) {
        // While the spy is still returning, this call doesn't heal him but moves healedAt to his
        // arrival. Once he is idle, the last call below heals him from that moment on. Without
        // this step, or with the state changed first, time on the way home would count as healing.
        spy.live(spy.endsAt);
        spy.work = SpyState::SPY_STATE_IDLE;
        spy.target = 0;
        spy.targetName.clear();
        news.work.insert(spy.id);
    }
    spy.live(now);
}

void advance(PlayerState& player, int now)
{
    constexpr int kept = SpyRules::daysOfReports * secondsADay;
    SpiesState& spies = player.part<SpiesState>();
    std::erase_if(spies.reports, [now](const SpyReportState& report) { return report.at + kept <= now; });
    for (SpyState& spy : spies.hired)
        live(player, spy, now);
    gatherEnergy(player, now);
    // Stores the new day and compares it with the old one in one step, so the purchases start
    // again from zero once, however many days have passed.
    if (int day = dayOf(now); std::exchange(spies.day, day) != day)
        spies.purchases = 0;
}

int nextDue(const PlayerState& player)
{
    // Stays at the greatest int if no spy has anything due. Experience, healing and energy aren't
    // asked for here, since advance works them out from the time that has passed.
    int next = std::numeric_limits<int>::max();
    for (const SpyState& spy : player.part<SpiesState>().hired) {
        if (spy.work == SpyState::SPY_STATE_RETURNING)
            next = std::min(next, spy.endsAt);
        if (spy.assault.left > 0)
            next = std::min(next, spy.assault.nextAt);
    }
    return next;
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    SpiesState& spies = player.part<SpiesState>();
    auto push = [&pushes](int type, auto write) { pushes.push_back(pushOf(ClientPort::spy, type, write)); };
    // Taking the news out and leaving an empty one behind makes sure that each change is told
    // once.
    const SpiesState::News news = std::exchange(spies.news, {});
    if (news.energy)
        push(SpyPush::Energy, [&](IoBuffer& buffer) { buffer.writeInt(spies.energy); });
    for (const SpyState& spy : spies.hired) {
        if (news.growth.contains(spy.id))
            push(SpyPush::Growth, [&](IoBuffer& buffer) {
                buffer.writeInt(spy.id);
                buffer.writeByte(spy.level);
                buffer.writeInt(spy.exp);
                buffer.writeInt(spy.hp);
            });
        if (news.work.contains(spy.id))
            push(SpyPush::Work, [&](IoBuffer& buffer) {
                buffer.writeInt(spy.id);
                buffer.writeByte(spy.work);
                // The game gets the seconds that are left, not a point in time, and 0 for a spy
                // who isn't on his way.
                buffer.writeInt(spy.isUnderWay() ? std::max(spy.endsAt - now, 0) : 0);
                buffer.writeUtf(spy.targetName);
            });
        if (news.reports.contains(spy.id))
            push(SpyPush::NewReport, [&](IoBuffer& buffer) { buffer.writeInt(spy.id); });
    }
    for (const SpiesState::Find& find : news.finds)
        push(SpyPush::FoundIsland, [&](IoBuffer& buffer) {
            buffer.writeInt(find.spy);
            buffer.writeInt(std::max(find.nextAt - now, 0));
            buffer.writeByte(find.left);
            // Tells the reader whether the island's data follows, so it has to agree with the
            // condition below.
            buffer.writeBoolean(find.cell.has_value());
            if (find.cell)
                writeFoundIsland(buffer, *find.cell);
        });
    if (!news.endedSkills.empty())
        push(SpyPush::EndedSkills, [&](IoBuffer& buffer) {
            buffer.writeByte(static_cast<int>(2 * news.endedSkills.size())); // counts the numbers that follow, not the skills
            for (auto [spy, skill] : news.endedSkills) {
                buffer.writeInt(spy);
                buffer.writeShort(skill);
            }
        });
}

// Keeps the names that spies and reports carry in step with another player's new name. A spy's
// target must match by both id and old name; noting him in news.work makes the next tell send the
// new name.
void follow(PlayerState& player, const Renaming& renaming)
{
    SpiesState& spies = player.part<SpiesState>();
    for (SpyState& spy : spies.hired)
        if (spy.target == renaming.player.id && spy.targetName == renaming.before) {
            spy.targetName = renaming.player.name;
            spies.news.work.insert(spy.id);
        }
    for (SpyReportState& report : spies.reports)
        renaming.follow(report.name);
}

} // namespace

// A const at namespace level is visible only in its own source file unless it is declared extern.
extern const Area spiesArea {
    .name = "spies",
    .commands = spyCommands(),
    .player = { .kept = kept<SpiesState>, .begin = begin, .advance = advance, .nextDue = nextDue, .renamed = follow },
    .realm = { .advance = moveSpies, .nextDue = nextSpyAction },
    .block = { { "spies", [](const PlayerState& player, IoBuffer& buffer, int now) { writeSpies(player, buffer, now); } } },
    .tell = tell,
    .gone = leavePortOf,
};

} // namespace practice
