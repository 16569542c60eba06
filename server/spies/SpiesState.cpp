/*
 * Holds the rules of a player's spies: their strength, learning, healing and ways, and the list of
 * spies with its energy and reports. A spy's values are never stored but worked out from level,
 * rank, equipment, training and skills, so whatever changes one of these has to adjust the HP
 * itself, as rise() does. Time enters only through live(), which counts from grownAt and healedAt
 * up to the moment it is given. The write functions fix the order and width of what the game
 * reads, so they can't change on one side alone.
 */
#include "server/spies/SpiesState.h"

#include "common/SpyRules.h"
#include "server/PlayerState.h"
#include "server/mail/MailState.h"
#include "server/sea/Sea.h"

#include <algorithm>
#include <utility>

namespace practice {

namespace {

using client::IoBuffer;

// SpyStat serves as the index, so the rows have to keep the order of its values. The byLevel name
// is read from both the spy's data and that of his equipment.
constexpr struct {
    const char* byLevel;
    const char* byRank;
    const char* byTraining;
} stats[] { { "Hp", "rankAddHp", "spyHpValue" }, { "Attack", "rankAddAttack", "spyAttackValue" },
    { "Speed", "rankAddSpeed", "spySpeedValue" } };

const Template& rules() { return Catalog::shipped().rules("SpySystemFactory"); }
const Template& skillData(int sid)
{
    static const Template none;
    const Template* found = Catalog::shipped().find("SpySkill", sid);
    // The empty template lets callers chain a lookup without testing for a missing entry.
    return found ? *found : none;
}

} // namespace

const Template& SpyState::data() const
{
    static const Template unknown;
    const Template* found = Catalog::shipped().find("SpySystemFactory", sid);
    return found ? *found : unknown;
}

SpySkillState* SpyState::skill(int kind)
{
    auto found = std::ranges::find(skills, kind, &SpySkillState::sid);
    return found == skills.end() ? nullptr : &*found;
}

int SpyState::equipmentValue(SpyStat stat) const
{
    int sum = 0;
    for (auto [piece, reached] : equipment)
        if (const Template* found = Catalog::shipped().find("SpySystemFactory", piece))
            sum += found->at(stats[static_cast<int>(stat)].byLevel, reached);
    return sum;
}

// The game works out the same value by itself, so a change here needs one there.
int SpyState::value(SpyStat stat) const
{
    const auto& names = stats[static_cast<int>(stat)];
    int own = equipmentValue(stat);
    // Ranks count from 1, but the lists by rank from 0.
    int sum = data().at(names.byLevel, level) + data().at(names.byRank, rank - 1) + own;
    int percent = skill(Treatment) ? skillData(Treatment).at("Value", static_cast<int>(stat)) : 0;
    for (int training : trained)
        percent += skillData(training).number(names.byTraining);
    const SpySkillState* suitcase = skill(Suitcase);
    // There is no clock here, so the suitcase counts as long as it ends after healedAt, the time
    // up to which the spy has been brought.
    int more = suitcase && suitcase->endsAt > healedAt ? skillData(Suitcase).at("Value", 0) : 0;
    // Training and treatment raise the whole sum, the suitcase only the part from equipment. A sum
    // of 1000 with 200 from equipment, 15 percent and a suitcase of 50 gives 1000 + 150 + 100 =
    // 1250. Each part is rounded down by itself.
    return sum + sum * percent / 100 + own * more / 100;
}

int SpyState::levelLimit() const { return std::min(rules().at("rankNeedLevel", rank - 1), data().number("maxLevel")); }
int SpyState::expGain() const { return data().at("expGain", level) + data().at("rankAddExpGain", rank - 1); }
// At least 1, so that each rise uses up experience and the loop in gain() comes nearer to its end.
int SpyState::neededExp() const { return std::max(rules().at("spyLvUpNeedExp", level), 1); }

// A spy counts as whole when one more healing step would fill his HP: with at most 1000 HP and
// steps of 50, that is from 950 on.
bool SpyState::isWhole() const { return hp + std::max(mostHp() / SpyRules::healingSteps, 1) >= mostHp(); }

void SpyState::rise()
{
    // Both the most HP and the needed experience depend on the level, so they are read before it
    // goes up. The HP grows by as much as its limit, so a wounded spy lacks as many points as
    // before.
    int before = mostHp();
    exp -= neededExp();
    ++level;
    hp += mostHp() - before;
}

// A spy rises by at most one level a minute.
void SpyState::live(int now)
{
    // Experience comes on each full minute, so that the game can add it by itself at the same moment.
    for (int minutes = now / SpyRules::secondsToLearn - grownAt / SpyRules::secondsToLearn; minutes > 0 && level < levelLimit();) {
        // The full minutes until the next level, rounded up. With 100 needed, 30 there and 20 a
        // minute, it takes 4 minutes; the spy then has 110 and keeps 10 after rising. The lower
        // bound of 1 makes a spy who already has enough spend a minute on each level.
        int missing = std::max((neededExp() - exp + expGain() - 1) / expGain(), 1);
        int lived = std::min(minutes, missing);
        exp += lived * expGain();
        minutes -= lived;
        if (exp >= neededExp())
            rise();
    }
    // The given time can lie before grownAt, as when a spy's arrival is worked through late. Going
    // back would count the same minutes twice.
    grownAt = std::max(grownAt, now);
    if (work != SPY_STATE_IDLE) {
        // Only idle spies heal. Moving healedAt along keeps the time away from being made up for
        // on return.
        healedAt = now;
        return;
    }
    // Steps are rounded down, so one more than healingSteps is allowed. If there were 10 steps,
    // 1005 HP would heal by 100 at a time, and the eleventh step would bring the last 5. The limit
    // also keeps the product below small after a long absence.
    int steps = std::min((now - healedAt) / SpyRules::secondsToHeal, SpyRules::healingSteps + 1);
    int most = mostHp();
    if (steps > 0 && hp < most)
        hp = std::min(hp + steps * std::max(most / SpyRules::healingSteps, 1), most);
    if (healedAt < now)
        healedAt += (now - healedAt) / SpyRules::secondsToHeal * SpyRules::secondsToHeal;
}

// Unlike live(), this can raise the spy by several levels at once.
void SpyState::gain(int more)
{
    exp += more;
    while (level < levelLimit() && exp >= neededExp())
        rise();
    if (level >= data().number("maxLevel"))
        exp = 0; // the highest level keeps no experience; below it, the rest is kept for the next rank
}

void SpyState::goHome(int now)
{
    // A spy called back on his way out needs only as long as he has travelled: with a trip of 600
    // seconds and 400 left, he is home after 200. From anywhere else it takes the whole trip.
    int way = work == SPY_STATE_ARRIVING ? std::clamp(tripTime - (endsAt - now), 1, tripTime) : tripTime;
    work = SPY_STATE_RETURNING;
    endsAt = now + way;
    if (SpySkillState* torpedo = skill(Torpedo))
        torpedo->endsAt = 0;
}

void SpyState::write(IoBuffer& buffer, int now) const
{
    buffer.writeShort(sid);
    buffer.writeInt(id);
    buffer.writeByte(level);
    buffer.writeInt(exp);
    buffer.writeByte(rank);
    buffer.writeInt(hp);
    buffer.writeByte(work);
    buffer.writeInt(isUnderWay() ? std::max(endsAt - now, 0) : 0);
    buffer.writeUtf(targetName);
    buffer.writeBoolean(hasNewReport);
    buffer.writeByte(static_cast<int>(equipment.size()));
    for (auto [piece, reached] : equipment) {
        buffer.writeShort(piece);
        buffer.writeByte(reached);
    }
    buffer.writeByte(static_cast<int>(skills.size()));
    for (const SpySkillState& known : skills) {
        buffer.writeShort(known.sid);
        // An assault has a layout of its own: the finds left, the islands found and the time to
        // the next find. Other skills have only their remaining time, so the reader has to tell
        // them apart by the sid.
        if (known.sid != Assault) {
            buffer.writeBoolean(known.endsAt > now);
            buffer.writeInt(std::max(known.endsAt - now, 0));
            continue;
        }
        buffer.writeBoolean(assault.left > 0);
        buffer.writeInt(assault.left);
        buffer.writeByte(static_cast<int>(assault.islands.size()));
        for (int cell : assault.islands)
            writeFoundIsland(buffer, cell);
        buffer.writeInt(std::max(assault.nextAt - now, 0));
    }
    buffer.writeByte(static_cast<int>(trained.size()));
    for (int training : trained)
        buffer.writeShort(training);
}

void writeFoundIsland(IoBuffer& buffer, int cell)
{
    const Template* island = Catalog::shipped().find("islandFactory", Sea::islandOn(cell));
    buffer.writeInt(cell);
    // An island without data is written as zeros, so the entry keeps its length.
    buffer.writeByte(island ? island->number("type") : 0);
    buffer.writeByte(island ? island->number("level") : 0);
}

SpyState* SpiesState::find(int id)
{
    auto found = std::ranges::find(hired, id, &SpyState::id);
    return found == hired.end() ? nullptr : &*found;
}

SpyState& SpiesState::hire(int sid, int playerId, int now)
{
    constexpr int idsOfPlayer = 10; // a spy's id contains his player's, since ids are unique over all players
    SpyState spy;
    // Player 12 gets the ids 121, 122 and so on. Ten spies fit before the ids of player 13 begin,
    // and since the number comes from the size of the list, removing a spy would let an id be
    // given twice.
    spy.id = playerId * idsOfPlayer + static_cast<int>(hired.size()) + 1;
    spy.sid = sid;
    spy.grownAt = spy.healedAt = now;
    for (const auto& [piece, found] : Catalog::shipped().all("SpySystemFactory"))
        if (found.kind == "spyEquipment")
            spy.equipment[piece] = 0;
    spy.hp = spy.mostHp();
    return hired.emplace_back(std::move(spy));
}

// Spies are hired in a fixed order, each once the one before has reached rank 3.
int SpiesState::unlockable() const
{
    constexpr int neededRank = 3;
    for (int sid : rules().list("needShowSpySids")) {
        auto spy = std::ranges::find(hired, sid, &SpyState::sid);
        if (spy == hired.end())
            return sid;
        if (spy->rank < neededRank)
            break;
    }
    return 0;
}

// Picks the patrolling spy with the most HP, the one hired earlier if two are equal, and nullptr
// if none patrols.
const SpyState* SpiesState::guard() const
{
    const SpyState* best = nullptr;
    for (const SpyState& spy : hired)
        if (spy.work == SpyState::SPY_STATE_PATROLLING && (!best || spy.hp > best->hp))
            best = &spy;
    return best;
}

bool SpiesState::takeDoubledBattle(PlayerState& player)
{
    auto left = doubledBattles.rbegin(); // the service with the higher sid is the better one, and is used first
    if (left == doubledBattles.rend())
        return false;
    if (--left->second <= 0)
        doubledBattles.erase(left->first);
    player.news.services = true;
    return true;
}

MailState SpyReportState::asMail() const { return { .kind = kind, .details = details }; }

const SpyReportState* SpiesState::findReport(int wanted) const
{
    auto found = std::ranges::find(reports, wanted, &SpyReportState::id);
    return found == reports.end() ? nullptr : &*found;
}

void SpiesState::addEnergy(int amount)
{
    int before = std::exchange(energy, std::min(energy + amount, rules().number("maxEnergy")));
    // Energy that is already full makes no news, and the |= keeps a note from an earlier call.
    news.energy |= energy != before;
}

void SpiesState::addReport(SpyReportState report, int playerId)
{
    constexpr std::size_t most = 30;
    constexpr int idsOfPlayer = 1000;
    // The third report of player 12 gets the id 12003. The count starts over after 1000 reports,
    // which is no clash, as only the latest 30 are kept.
    report.id = playerId * idsOfPlayer + ++lastReport % idsOfPlayer;
    if (SpyState* spy = find(report.spy)) {
        spy->hasNewReport = true;
        news.reports.insert(spy->id);
    }
    reports.push_back(std::move(report));
    if (reports.size() > most)
        reports.erase(reports.begin());
}

void writeSpies(const PlayerState& player, IoBuffer& buffer, int now)
{
    const SpiesState& spies = player.part<SpiesState>();
    buffer.writeByte(spies.guideStep);
    buffer.writeShort(spies.unlockable());
    buffer.writeInt(spies.energy);
    buffer.writeByte(spies.purchases);
    buffer.writeByte(spies.hasTrained);
    for (int price : SpiesState::changePrices)
        buffer.writeInt(price);
    buffer.writeByte(static_cast<int>(spies.hired.size()));
    for (const SpyState& spy : spies.hired)
        spy.write(buffer, now);
}

} // namespace practice
