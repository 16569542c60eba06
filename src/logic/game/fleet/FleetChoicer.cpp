/*
 * Keeps the fleets that a player puts together, proposes the strongest or most spacious ones, and
 * writes them into requests. flashTroopCache() has to run first, since it stores the owned ships
 * from which the free ones are counted; before that nothing is free. Free ships are the owned ones
 * minus those placed on all pages, so a fleet that is removed gives its ships back at once.
 * Automatic filling ranks the free ships, places the first and ranks again. When the stock or the
 * limit falls, trim() takes out the surplus.
 */
#include "game/fleet/FleetChoicer.h"

#include "client/IoBuffer.h"
#include "common/AttributeId.h"
#include "common/FleetRules.h"
#include "common/ShipType.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"
#include "sample/island/ChoiceFleet.h"
#include "sample/island/Fleet.h"
#include "sample/island/Island.h"
#include "sample/prop/Ship.h"
#include "sample/role/AttrAdjustment.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace {

const Ship* shipOf(int sid) { return PropFactory::instance()->getSample<Ship>(sid); }

// The attributes that raise a ship's attack or life, and the alliance's skill whose part in them doesn't count here.
struct BonusKind {
    int ofType;
    int ofAll;
    int allianceSkill; // sid of the alliance's skill, whose bonus is subtracted, since it doesn't count for the player's own fleets
};
constexpr BonusKind attackBonus { AttributeId::Attack, AttributeId::attackOfAll, 509 };
constexpr BonusKind lifeBonus { AttributeId::Life, AttributeId::lifeOfAll, 510 };
constexpr int otherEquipment[] { AttributeId::Accuracy, AttributeId::Evasion, AttributeId::Critical, AttributeId::Steadiness };

// Gives 0 if the player has no alliance or it lacks the skill, so that subtracting the result
// changes nothing.
int valueOfSkill(int sid)
{
    const Alliance* alliance = Alliance::own();
    Ref<AllianceSkill> skill = alliance ? alliance->getAllianceSkill(sid) : nullptr;
    return skill ? skill->getValue() : 0;
}

// Adds the type's percentage and that of all ships, less the alliance skill's part. With 10, 5 and
// 3 percent, a value of 200 grows by 12 percent to 224.
float raised(float value, const Ship& ship, BonusKind kind)
{
    const AttrAdjustment& bonuses = *Global::player->getAttrAdjustment();
    // Without a bonus for this type the value returns as it is, before the bonus for all ships is
    // looked at.
    if (!bonuses.getAdjustmentValue(ship.getType(), kind.ofType))
        return value;
    int percent = bonuses.getPercent(ship.getType(), kind.ofType) + bonuses.getPercent(kind.ofAll) - valueOfSkill(kind.allianceSkill);
    return value + static_cast<float>(percent) * value / 100;
}

std::int64_t powerOf(const Ship& ship, int count, const AttrAdjustment& equipment)
{
    auto worn = [&](int kind) { return equipment.getPercent(ship.getType(), kind); };
    int skill = ship.getLabSkillSid();
    float attack = (static_cast<float>(ship.getAttack()) + Global::player->getLabSkillAttackBySid(skill)) * ship.getAttackFactor();
    attack = raised(attack, ship, attackBonus);
    // Equipment counts on the ship's own attack only, not on what the lab skill and the bonuses
    // have added above. Life follows the same rule below.
    attack += static_cast<float>(ship.getAttack()) * ship.getAttackFactor() * static_cast<float>(worn(attackBonus.ofType)) / 100;
    float life = raised(static_cast<float>(ship.getLife()) + Global::player->getLabSkillLifeBySid(skill), ship, lifeBonus);
    life += static_cast<float>(std::int64_t(ship.getLife()) * worn(lifeBonus.ofType)) / 100;
    // Whole division: a speed bonus of 39 adds just 1, and one below 20 adds nothing.
    int rest = worn(AttributeId::Speed) / 20;
    for (int kind : otherEquipment)
        rest += worn(kind);
    float strength = (static_cast<float>(ship.getDefence()) + attack) * life * static_cast<float>(count);
    // The root makes power grow more slowly than the number of ships. With defence 10, attack 90,
    // life 100 and no other equipment, 4 ships give the root of 40000 * 100, which is 2000, while
    // 1 ship gives 1000.
    return static_cast<std::int64_t>(std::sqrt(double(strength) * (rest * 0.4 + 100)));
}

std::int64_t carryingOf(const Ship& ship, int count)
{
    std::int64_t carrying = std::int64_t(count) * ship.getCarryResource();
    // Multiplies before dividing, so that only the last fraction is lost: 150 with 15 percent more
    // gives 172.
    return carrying * (100 + Global::player->getAttrAdjustment()->getPercent(ship.getType(), AttributeId::Cargo)) / 100;
}

// Sorts the types of ships by the value of at most `limit` ships of each, the highest first. Equal ones keep their order.
template <class Value> std::vector<FleetChoicer::FleetPower> ranking(const std::vector<Ref<Troop>>& troops, int limit, Value valueOf)
{
    std::vector<FleetChoicer::FleetPower> ranked;
    for (const Ref<Troop>& troop : troops) {
        // Counts only what one slot can take. With a limit of 100, a stock of 500 weak ships is
        // valued as 100 and can't win by its mass.
        int count = std::min(troop->getNum(), limit);
        ranked.push_back({ troop->getSid(), count, valueOf(*shipOf(troop->getSid()), count) });
    }
    std::ranges::stable_sort(ranked, std::greater(), &FleetChoicer::FleetPower::power);
    return ranked;
}

} // namespace

bool FleetChoicer::isSame(const FleetPreset& a, const FleetPreset& b)
{
    // Maps are sorted by tag, so equal presets line up pair by pair. The contents are compared
    // because the fleets are separate objects even when they hold the same ships.
    return std::ranges::equal(a, b, [](const auto& one, const auto& other) {
        return one.first == other.first && one.second->sid == other.second->sid && one.second->num == other.second->num;
    });
}

FleetPreset FleetChoicer::presetOf(const std::vector<Ref<Fleet>>& fleets)
{
    FleetPreset preset;
    // Indexes 0 to 5 become tags 4 to 9. A fleet with another index is left out, and of two with
    // the same index the later one stays.
    for (const Ref<Fleet>& fleet : fleets)
        if (int tag = index2tag(fleet->getIndex()); tag > 0)
            preset[tag] = make<ChoiceFleet>(fleet->getSid(), fleet->getNum(), tag);
    return preset;
}

std::vector<Ref<Fleet>> FleetChoicer::fleetsOf(const FleetPreset& preset)
{
    std::vector<Ref<Fleet>> fleets;
    for (const auto& [tag, fleet] : preset)
        fleets.push_back(make<Fleet>(fleet->sid, fleet->num, tag2index(tag)));
    return fleets;
}

bool FleetChoicer::canSail(int sid)
{
    const Ship* ship = shipOf(sid);
    return ship && ShipType::canSail(ship->getType());
}

std::map<int, int> FleetChoicer::ownedShips() const
{
    std::map<int, int> ships;
    // Keeps only sids that have a sailing ship behind them. Sorting and ranking use the ship of
    // each sid unchecked, so an override has to keep to known ships too.
    for (const Ref<Troop>& troop : Global::player->getIsland()->getAllFleet())
        if (canSail(troop->getSid()))
            ships[troop->getSid()] = troop->getNum();
    return ships;
}

void FleetChoicer::flashTroopCache()
{
    auto eachFleet = [this](auto change) {
        for (FleetPreset& page : m_pages)
            for (auto& [tag, fleet] : page)
                change(*fleet);
    };
    // Remembers the size of each fleet before trim() can shrink it. Say 100 ships lose their
    // officer and the limit falls to 80: the fleet drops to 80 but still aims at 100, and regains
    // 20 when the limit is back and the ships are free.
    eachFleet([](ChoiceFleet& fleet) { fleet.chosen = std::max(fleet.chosen, fleet.num); });
    m_owned = ownedShips();
    // Has to follow the new count of owned ships, and to come before the refill, which would
    // otherwise hand out ships that are gone.
    trim();
    // A player who exchanges an officer takes one out of the fleet first. The ships which that one led come back with the next one.
    eachFleet([this](ChoiceFleet& fleet) {
        int back = std::min(std::min(fleet.chosen, getLimit()) - fleet.num, getFreeNum(fleet.sid));
        fleet.num += std::max(back, 0);
        if (fleet.num < getLimit()) // there is room, but no ships: those that the player takes out of another slot mustn't move here
            fleet.chosen = fleet.num;
    });
}

int FleetChoicer::getLimit() const
{
    return Global::player->getTroopTakeNum() + Global::player->getCommanderTroops() + FleetRules::shipsALeader * m_leaders;
}

int FleetChoicer::getOwnedNum(int sid) const
{
    auto found = m_owned.find(sid);
    return found == m_owned.end() ? 0 : found->second;
}

int FleetChoicer::placed(int sid) const
{
    int sum = 0;
    // Goes through all pages, not just the current one, so that a ship can't be placed in two
    // groups at once.
    for (const FleetPreset& page : m_pages)
        for (const auto& [tag, fleet] : page)
            sum += fleet->sid == sid ? fleet->num : 0;
    return sum;
}

// Falls below zero when more ships are placed than owned; trim() relies on that to see how many
// are missing.
int FleetChoicer::getFreeNum(int sid) const { return getOwnedNum(sid) - placed(sid); }

std::vector<Ref<Troop>> FleetChoicer::getTroopCache() const
{
    std::vector<Ref<Troop>> ships;
    for (const auto& [sid, owned] : m_owned)
        if (int num = getFreeNum(sid); num > 0)
            ships.push_back(make<Troop>(sid, num));
    std::ranges::stable_sort(ships, std::greater(), [](const Ref<Troop>& troop) { return shipOf(troop->getSid())->getSortId(); });
    return ships;
}

// Takes ships out of the fleets where the player has placed more than he has, from the last fleets first, or more than
// one fleet takes.
void FleetChoicer::trim()
{
    int limit = getLimit();
    for (FleetPreset& page : m_pages | std::views::reverse)
        for (auto& [tag, fleet] : page | std::views::reverse) {
            // Counted anew for each fleet, so ships taken out already aren't taken twice. With 50
            // owned and 40 and 30 placed in tags 4 and 5, tag 5 gives up 20 and keeps 10, and tag
            // 4 then lacks nothing.
            int missing = std::max(0, -getFreeNum(fleet->sid));
            fleet->num = std::clamp(fleet->num - missing, 0, std::max(limit, 0));
        }
    // Empty fleets go only now, as erasing an entry inside the loop would break the walk through
    // the map.
    for (FleetPreset& page : m_pages)
        std::erase_if(page, [](const auto& entry) { return entry.second->num == 0; });
}

ChoiceFleet* FleetChoicer::getChoiceFleetByTag(int tag) const { return findIn(fleets(), tag); }

std::vector<Ref<ChoiceFleet>> FleetChoicer::getAllChoiceFleet() const
{
    auto all = fleets() | std::views::values;
    return { all.begin(), all.end() };
}

void FleetChoicer::setChoiceFleet(int tag, int sid, int num)
{
    // The old fleet goes first so that its ships count as free. With 60 owned and 40 of them in
    // this slot, a request for 50 gets all 50. If nothing can be placed, the slot stays empty.
    removeChoiceFleet(tag);
    num = std::min({ num, getFreeNum(sid), getLimit() });
    if (num > 0 && tag2index(tag) >= 0)
        fleets()[tag] = make<ChoiceFleet>(sid, num, tag);
}

void FleetChoicer::exchangeFleet(int a, int b)
{
    // Both fleets are taken out before either goes back, so neither finds its new slot occupied.
    // If one slot is empty, the other fleet simply moves there.
    auto first = fleets().extract(a);
    auto second = fleets().extract(b);
    for (auto [node, tag] : { std::pair(&first, b), std::pair(&second, a) })
        if (*node) {
            // The tag is kept both as the key and in the fleet, and the two must stay equal.
            node->key() = node->mapped()->tag = tag;
            fleets().insert(std::move(*node));
        }
}

FleetChoicer::Fit FleetChoicer::applyPreset(const FleetPreset& preset)
{
    // Empties the page for the check, so that its own ships count as free. The preset therefore
    // mustn't be the reference from getFleets(), which would be emptied along with it.
    FleetPreset before = std::exchange(fleets(), {});
    std::map<int, int> wanted;
    Fit fit = Fit::Fits;
    for (const auto& [tag, fleet] : preset) {
        wanted[fleet->sid] += fleet->num;
        // Sums up each kind over all slots: with 50 free, two fleets of 30 fail at the second one.
        // Missing ships outweigh a fleet that is too large, whichever is found first.
        if (wanted[fleet->sid] > getFreeNum(fleet->sid))
            fit = Fit::TooFewShips;
        else if (fit == Fit::Fits && fleet->num > getLimit())
            fit = Fit::TooManyInOne;
    }
    if (fit == Fit::Fits)
        fillFrom(preset);
    else
        fleets() = std::move(before);
    return fit;
}

void FleetChoicer::fillFrom(const FleetPreset& preset)
{
    clearChoiceFleet();
    // Lower tags are served first. With 50 ships for two fleets of 30, the first gets 30 and the
    // second 20.
    for (const auto& [tag, fleet] : preset)
        setChoiceFleet(tag, fleet->sid, fleet->num);
}

std::vector<FleetChoicer::FleetPower> FleetChoicer::resetFleetPower() const
{
    Ref<AttrAdjustment> equipment = Global::player->getEquipAttrAdjustment();
    return ranking(getTroopCache(), getLimit(), [&](const Ship& ship, int count) { return powerOf(ship, count, *equipment); });
}

// Ranks ships by how much they carry. Among equals, the simplest ships come first.
std::vector<FleetChoicer::FleetPower> FleetChoicer::resetFleetCarrying() const
{
    std::vector<Ref<Troop>> troops = getTroopCache();
    std::ranges::reverse(troops);
    return ranking(troops, getLimit(), carryingOf);
}

bool FleetChoicer::fillSlots(bool byCarrying)
{
    for (int tag = firstTag; tag <= lastTag; ++tag) {
        // Ranked anew for each slot, because the last placement has used up ships. The rest of the
        // best kind may now be worth less than a full fleet of another.
        std::vector<FleetPower> ranked = byCarrying ? resetFleetCarrying() : resetFleetPower();
        if (ranked.empty())
            break;
        setChoiceFleet(tag, ranked.front().sid, ranked.front().count);
    }
    return count() > 0;
}

bool FleetChoicer::maxFire(bool byCarrying)
{
    clearChoiceFleet();
    return fillSlots(byCarrying);
}

bool FleetChoicer::addLeader()
{
    // Raised before the loop because getLimit() depends on it, and taken back below if no fleet
    // could grow. Without any fleets the leader stays and the result is true.
    ++m_leaders;
    bool hasGrown = false;
    for (auto& [tag, fleet] : fleets()) {
        int more = std::min(getFreeNum(fleet->sid), getLimit() - fleet->num);
        hasGrown |= more > 0;
        fleet->num += std::max(more, 0);
    }
    if (!hasGrown && count() > 0)
        --m_leaders;
    return hasGrown || count() == 0;
}

void FleetChoicer::removeLeader()
{
    m_leaders = std::max(0, m_leaders - 1);
    // The lower limit may leave fleets too large; their surplus becomes free again.
    trim();
}

void FleetChoicer::writeFleets(client::IoBuffer& buffer) const
{
    buffer.writeByte(m_leaders);
    writePlaces(buffer);
}

void FleetChoicer::writePlaces(client::IoBuffer& buffer, const FleetPreset& fleets)
{
    buffer.writeByte(static_cast<int>(fleets.size()));
    // Writes the highest slot first, each with its index from 0, then the sid and the number in 16
    // bits each.
    for (const auto& [tag, fleet] : fleets | std::views::reverse) {
        buffer.writeByte(tag2index(tag));
        buffer.writeShort(fleet->sid);
        buffer.writeShort(fleet->num);
    }
}
