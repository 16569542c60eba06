/*
 * Fights out a whole battle between two sides and records it as a stream of events for the game to
 * replay. `BattleSide` gathers what a player brings: ships, bonuses, skills and officers. The
 * constructor of `Battle` then does everything in one go: the first fleets enter, rounds are
 * played or spies strike, and the winner is written. Squadrons stay in `m_stacks` after they are
 * sunk, and the methods for stars, losses and survivors read their results from there. The order
 * of the writes is the format of the record, so it can't be changed on this side alone.
 */
#include "server/sea/Battle.h"

#include "common/AttributeId.h"
#include "common/FightStep.h"
#include "common/OfficerSkill.h"
#include "common/ShipType.h"
#include "kit/str_kit.h"
#include "server/alliance/AllianceActs.h"
#include "server/equipment/ArmouryState.h"
#include "server/officers/OfficersState.h"
#include "server/titles/TitlesState.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <tuple>

namespace practice {

namespace {

using enum FightStep::Type;
using enum AttributeId::OfShips;

// The numbers have to match "attackType" in the catalog, by which `area` chooses the slots.
enum Weapon { Guns = 1, Torpedoes, Aircraft, Missiles };

constexpr int slotCount = 6;
// Slots 0 to 2 are the front row and 3 to 5 the rear, so slot + 3 lies behind a front slot and
// slot % 3 is the column.
constexpr int columns = 3;

// Each type of ship hunts the next one.
bool hunts(const Template& hunter, const Template& prey)
{
    // The battleship stands at both ends to close the ring: a carrier, at index 3, finds its prey
    // at index 4.
    constexpr int chain[] { ShipType::Battleship, ShipType::Cruiser, ShipType::Submarine, ShipType::Carrier, ShipType::Battleship };
    const int* found = std::ranges::find(chain, hunter.number("type"));
    // A type outside the ring is not found and hunts nothing. The bound also guarantees that there
    // is an entry after `found` to read.
    return found < std::end(chain) - 1 && found[1] == prey.number("type");
}

// Adds what a technology or a skill brings to the ship types that it lists.
void addTraining(BattleSide& side, const Template* source, const char* types, int index)
{
    // No source, or an attribute of 0, means that there is nothing to add. Values are added to
    // what is there, so several sources for the same type and attribute pile up.
    if (int attribute = source ? source->number("attributeType") : 0)
        for (int type : source->list(types))
            side.bonuses[{ type, attribute }] += source->at("value", index);
}

// Whether the service raises the attack or the life of ships. The game shows only the icons of such services over a
// battle.
bool strengthensFleets(int service)
{
    const Catalog& catalog = Catalog::shipped();
    // The bonus can stand in the service itself or in the skill that it points to, so both are
    // looked at.
    const Template* data = catalog.find("serviceFactory", service);
    const Template* skill = data ? catalog.find("skillFactory", data->number("skillId")) : nullptr;
    auto raises = [](const Template* source, const char* attributes) {
        return source && std::ranges::any_of(source->list(attributes), [](int one) {
            return one == AttributeId::attackOfAll || one == AttributeId::lifeOfAll;
        });
    };
    return raises(data, "baseType") || raises(skill, "skillBaseType");
}

} // namespace

BattleSide::Fleet BattleSide::ships(const std::vector<FleetState>& fleet)
{
    Fleet ships;
    // Attack and life aren't given here, so that `stacksOf` and `hit` take them from the catalog
    // and the laboratory.
    for (const FleetState& stack : fleet)
        ships.push_back({ stack.slot, stack.sid, stack.count });
    return ships;
}

BattleSide BattleSide::of(const PlayerState& player, const std::vector<FleetState>& fleet)
{
    BattleSide side { player.name, player.level, { ships(fleet) } };
    // Services that have run out by the player's clock are left out.
    for (const auto& [sid, end] : player.services)
        if (end > player.clock && strengthensFleets(sid))
            side.services.push_back(sid);
    side.moreAttack = player.bonus(AttributeId::attackOfAll);
    side.moreLife = player.bonus(AttributeId::lifeOfAll);
    // This assignment replaces the whole table, so it must come before the technologies and
    // skills, which add to it.
    side.bonuses = player.part<ArmouryState>().bonuses();
    // Technology levels count from 1 and the values from 0, hence `reached - 1`. `addSkill` takes
    // its level as the index unchanged.
    for (const auto& [site, building] : player.buildings)
        for (auto [sid, reached] : building.researched)
            addTraining(side, Catalog::shipped().find("technologyFactory", sid), "baseType", reached - 1);
    for (auto [sid, reached] : skillsFor(player))
        side.addSkill(sid, reached);
    side.laboratory = player.labSkills;
    addOfficers(player, side);
    addTitle(player, side);
    return side;
}

void BattleSide::addSkill(int sid, int level) { addTraining(*this, Catalog::shipped().find("skillFactory", sid), "skillBaseType", level); }

int BattleSide::bonusOf(const Template& ship, int slot, int attribute) const
{
    // Adds two sources: what holds for the ship's type anywhere, and what holds for the slot
    // whatever type stands there.
    return entryOf(bonuses, { ship.number("type"), attribute }) + entryOf(ofPlaces, { slot, attribute });
}

double BattleSide::fromLaboratory(const Template& ship, const char* values) const
{
    auto learned = laboratory.find(ship.number("labSkillSid"));
    const Template* skill = learned == laboratory.end() ? nullptr : Catalog::shipped().find("skillFactory", learned->first);
    if (!skill || learned->second < 1)
        return 0;
    // The text lists one value per level. From "1,2.5,4", level 2 takes 2.5, and level 5 takes the
    // last value, 4.
    std::vector<std::string> byLevel = str_kit::split(skill->text(values), ",");
    return std::atof(byLevel[std::min(byLevel.size(), static_cast<std::size_t>(learned->second)) - 1].c_str());
}

// Reads a fleet from a flat list in groups of `each` numbers: slot from 1, sid, two values, count.
// `each` must be at least 5, as the fifth number of a group is read. An incomplete group at the
// end is ignored, and so is whatever follows the sixth squadron.
BattleSide::Fleet BattleSide::troops(const std::vector<int>& numbers, std::size_t each)
{
    Fleet fleet;
    for (std::size_t i = 0; i + each <= numbers.size() && fleet.size() < slotCount; i += each) {
        auto isTaken = [&](int slot) { return std::ranges::count(fleet, slot, &ShipStack::slot) > 0; };
        int slot = numbers[i] - 1;
        // A slot that is out of range or taken gives way to the first free one: wishes for 2, 2
        // and 9 become slots 1, 0 and 2. The search ends because the outer loop runs only while
        // fewer than six slots are filled.
        if (slot < 0 || slot >= slotCount || isTaken(slot))
            for (slot = 0; isTaken(slot);)
                ++slot;
        fleet.push_back({ slot, numbers[i + 1], numbers[i + 4], numbers[i + 2], numbers[i + 3] });
    }
    return fleet;
}

Battle::Battle(BattleSide attacker, BattleSide defender, unsigned seed, Kind kind)
    : m_sides { std::move(attacker), std::move(defender) }
    , m_random(seed)
{
    // Both sides must be in place before the stacks are written. The attacker enters first and so
    // gets the lowest uids.
    enter(Attacker);
    enter(Defender);
    writeEvent(FIGHT_START);
    writeStacks();
    // This branch writes the raid into the record and changes nothing about the fleets.
    if (m_sides[Defender].isRaided) {
        writeEvent(STATE_ADD);
        m_events.writeShort(FightStep::airRaid);
        m_events.writeInt(0);
        writeEvent(SPREAD_OVER);
    }
    if (kind == TorpedoStrike)
        blowUp();
    else
        fight();
    writeEvent(FIGHT_OVER);
    m_events.writeByte(m_winner);
}

// The ships of one fleet with their full life, before the fight.
std::vector<Battle::Stack> Battle::stacksOf(Side side, std::size_t fleet) const
{
    // A fleet can belong to a guest, whose own bonuses then count instead of those of the side's
    // first player.
    const BattleSide& owner = m_sides[side].ownerOf(fleet);
    std::vector<Stack> stacks;
    for (const ShipStack& ships : m_sides[side].fleets[fleet]) {
        const Template* data = Catalog::shipped().find("propFactory", ships.sid);
        // Leaving out empty squadrons also protects the division by the count below.
        if (!data || ships.count <= 0)
            continue;
        // The uid stays 0 until `enter` assigns one; `stars` also uses such stacks without
        // entering them.
        Stack stack { 0, side, fleet, ships, ships.count };
        stack.data = data;
        auto life = static_cast<std::int64_t>(ships.life ? ships.life : owner.lifeOf(*data));
        // Bonuses are percentages that are added up before they are applied: 1000 life with 10 and
        // 15 percent becomes 1250.
        life += life * (owner.moreLife + owner.bonusOf(*data, ships.slot, Life)) / 100;
        // The upper bound keeps the life of the whole squadron within an int, as it is sent. The
        // lower bound of 1 matters because `hit` divides by this number.
        stack.lifeOfOne = std::clamp<std::int64_t>(life, 1, std::numeric_limits<int>::max() / ships.count);
        stack.life = stack.lifeOfOne * ships.count;
        stacks.push_back(stack);
    }
    return stacks;
}

void Battle::enter(Side side)
{
    if (m_fleets[side] >= m_sides[side].fleets.size())
        return;
    for (Stack& stack : stacksOf(side, m_fleets[side])) {
        // Since sunk squadrons are never removed from the list, its size gives a uid that hasn't
        // been used before.
        stack.uid = static_cast<int>(m_stacks.size()) + 1;
        m_stacks.push_back(stack);
    }
    // A fleet that brings a new owner restarts the count by which `showGreatSkills` picks
    // officers. With two guests, fleets 0, 1 and 2 do so, and later ones leave the mark alone.
    if (m_fleets[side] <= m_sides[side].guests.size())
        m_ownersSince[side] = m_rounds;
    ++m_fleets[side];
}

bool Battle::isBeaten(Side side) const
{
    return std::ranges::none_of(m_stacks, [side](const Stack& stack) { return stack.side == side && stack.count > 0; });
}

void Battle::fight()
{
    // A fresh fleet sets the round back to 1, so it gets the full number of rounds and the effects
    // of a first round apply again.
    for (int round = 1;; ++round) {
        for (Side side : { Attacker, Defender })
            while (isBeaten(side)) {
                Side other = side == Attacker ? Defender : Attacker;
                // With no fleet left, the other side has won. The attacker is examined first.
                if (m_fleets[side] >= m_sides[side].fleets.size()) {
                    m_winner = other;
                    return;
                }
                enter(side);
                writeEvent(CHANGE_FIGHTER);
                m_events.writeByte(other);
                writeStacks();
                round = 1;
            }
        // When the rounds run out, `m_winner` keeps the value it had before the fight.
        if (round > mostRounds)
            return;
        playRound(round);
    }
}

// The strike of spies: sinks some ships of each squadron.
void Battle::blowUp()
{
    constexpr int share = 8; // percent of a squadron's ships that the spies sink, at least one
    // The side isn't asked for, so ships given to the attacker would be struck as well.
    for (Stack& target : m_stacks) {
        // Of 50 ships 4 are sunk; of 12 it would be 0 after rounding down, and the lower bound
        // makes it 1.
        int hit = std::clamp(target.count * share / 100, 1, target.count);
        std::int64_t hurt = std::min(target.lifeOfOne * hit, target.life);
        target.count -= hit;
        target.life -= hurt;
        writeEvent(TORPEDO_BOOM);
        m_events.writeShort(0);
        m_events.writeInt(target.uid);
        m_events.writeInt(static_cast<int>(hurt));
        m_events.writeShort(hit);
    }
    m_winner = Attacker;
}

void Battle::playRound(int round)
{
    // `m_round` starts over with a fresh fleet and decides about first-round effects, while
    // `m_rounds` runs on through the whole battle.
    m_round = round;
    ++m_rounds;
    writeEvent(ROUND_START);
    m_events.writeByte(round);
    showGreatSkills();
    const Side beginner = round % 2 ? Attacker : Defender; // a side that always fired first would beat an equal enemy
    // By order of fire: the first squadrons of both sides, the faster one first, then the second squadrons, and so on.
    std::map<std::tuple<int, int, bool>, Stack*> turns;
    // `turn` counts the squadrons still afloat, not the slots: with ships in slots 2 and 5, a side
    // has turns 0 and 1. Speed is negated because the map sorts upwards, so 20 comes before 10. At
    // equal speed the beginner's squadron fires first, and this last part also keeps the two keys
    // apart.
    for (Side side : { Attacker, Defender })
        for (int slot = 0, turn = 0; slot < slotCount; ++slot)
            if (Stack* squadron = at(side, slot)) {
                const int speed = m_sides[side].ownerOf(squadron->fleet).bonusOf(*squadron->data, slot, Speed);
                turns[{ turn++, -speed, side != beginner }] = squadron;
            }
    // The order is fixed at the start of the round, so a squadron may have been sunk before its
    // turn. The pointers stay valid because no fleet enters during a round.
    for (const auto& [turn, actor] : turns)
        if (actor->count > 0 && !isBeaten(Attacker) && !isBeaten(Defender))
            attack(*actor);
    writeEvent(ROUND_OVER);
}

Battle::Stack* Battle::at(Side side, int slot)
{
    // Sunk squadrons of earlier fleets are still listed under the same slot, so the count has to
    // be tested too.
    auto found = std::ranges::find_if(
        m_stacks, [&](const Stack& stack) { return stack.side == side && stack.ships.slot == slot && stack.count > 0; });
    return found == m_stacks.end() ? nullptr : &*found;
}

// The slots that an attack hits: guns the first enemy ahead, torpedoes the strongest, aircraft a row, missiles a
// column.
std::vector<int> Battle::area(const Stack& actor) const
{
    auto enemies = [&](int slot) -> std::int64_t {
        for (const Stack& stack : m_stacks)
            if (stack.side != actor.side && stack.ships.slot == slot && stack.count > 0)
                return stack.life;
        return 0;
    };
    // Looks first straight ahead, then to the next columns, wrapping round. From slot 4 the
    // columns are tried in the order 1, 2, 0; the last is taken without a test, being the only one
    // left.
    int ahead = actor.ships.slot % columns;
    int column = 0;
    while (column < columns - 1 && !enemies((ahead + column) % columns) && !enemies((ahead + column) % columns + columns))
        ++column;
    column = (ahead + column) % columns;
    switch (actor.data->number("attackType")) {
    case Torpedoes: {
        std::vector<int> slots { 0, 1, 2, 3, 4, 5 };
        // The strongest is the squadron with the most life left in total. Empty slots count as 0,
        // and of equals the lowest slot is taken.
        return { *std::ranges::max_element(slots, {}, enemies) };
    }
    case Aircraft:
        // The rear row is reached only when the whole front row is empty.
        return enemies(0) || enemies(1) || enemies(2) ? std::vector { 0, 1, 2 } : std::vector { 3, 4, 5 };
    case Missiles:
        return { column, column + columns };
    default:
        // A rear squadron is covered as long as the one before it is afloat.
        return { enemies(column) ? column : column + columns };
    }
}

void Battle::attack(const Stack& actor)
{
    writeEvent(NEXT_FIGHTER);
    m_events.writeInt(actor.uid);
    writeEvent(SPREAD_START);
    m_events.writeShort(actor.data->number("normalAbilitySid"));
    // The slots are chosen once, before the first hit, so a squadron sunk by this attack doesn't
    // redirect the rest of it.
    std::vector<int> slots = area(actor);
    constexpr int shares[] = { 100, 65, 45 }; // percent of a ship's power that reaches each slot, by the number of slots that the ship hits
    for (int slot : slots) {
        if (Stack* target = at(actor.side == Attacker ? Defender : Attacker, slot)) {
            hit(actor, *target, shares[slots.size() - 1]);
        } else {
            // The share meant for an empty slot is lost; the other targets don't get more for it.
            writeEvent(ATTACK_EMPTY_SEA_AREA);
            m_events.writeByte(slot);
        }
    }
    writeEvent(SPREAD_OVER);
}

// Works in stages: how many ships hit, whether the volley is critical, the damage, then the ships
// it sinks. The number of firing ships is the actor's present count, so losses weaken its later
// volleys.
void Battle::hit(const Stack& actor, Stack& target, int share)
{
    constexpr double pace = 1.8; // chosen so that a battle takes about four rounds
    const Template& ship = *actor.data;
    const BattleSide& owner = m_sides[actor.side].ownerOf(actor.fleet);
    // Not const, because a skill of the target's owner can be used up below.
    BattleSide& enemy = m_sides[target.side].ownerOf(target.fleet);
    auto own = [&](int attribute) { return owner.bonusOf(ship, actor.ships.slot, attribute); };
    auto others = [&](int attribute) { return enemy.bonusOf(*target.data, target.ships.slot, attribute); };
    // These attributes are in hundredths, and `SilentOrders` raises them in ten-thousandths: 500
    // with 2000 gives 5 * 1.2 = 6.
    auto stealth = [](auto of, int attribute) { return of(attribute) / 100.0 * (1 + of(SilentOrders) / 10'000.0); };
    double accuracy = ship.number("accurate") + own(Accuracy) + stealth(own, HiddenApproach) - target.data->number("avoid")
        - others(Evasion) - stealth(others, Vanish) - (m_round == 1 ? enemy.skills[BattleSide::WeatherGauge] : 0)
        - enemy.skills[BattleSide::FairWind];
    // The cap leaves at least a tenth of the chance to hit, however high the skill.
    const int brave = 100 - std::min(enemy.skills[BattleSide::Thunderclap], 90);
    // Ships aim one by one. An accuracy of 85 against a `Thunderclap` of 20 gives each a chance of
    // 0.85 * 0.8 = 0.68. Without that skill the chance lies between 20 and 100 percent.
    std::binomial_distribution<int> aim(actor.count, std::clamp(accuracy, 20.0, 100.0) / 100 * brave / 100);
    const int hits = aim(m_random);
    // Leaving here keeps `m_hasHit` unset, so the effects of a side's first hit wait until
    // something really hits.
    if (hits == 0) {
        writeEvent(EXEMPT);
        m_events.writeInt(target.uid);
        return;
    }
    const int luck = ship.number("critical") + own(Critical), steadiness = target.data->number("decritical") + others(Steadiness);
    // The chance of a critical hit grows with each point of `luck`, until each hit is critical.
    const bool isCritical = draw(10'000) * (luck + steadiness) < 100 * luck * luck;
    // A squadron with an attack of its own, as `troops` can give it, doesn't use its owner's
    // value.
    double each = actor.ships.attack ? actor.ships.attack : owner.attackOf(ship);
    int more = owner.moreAttack + own(Attack) + own(AgainstAll) + (hunts(ship, *target.data) ? own(AgainstPrey) : 0);
    int less = others(Protection) + (hunts(ship, *target.data) ? others(AgainstHunter) : 0);
    // The attacker's percentages raise and the target's divide: 50 more and 20 less make 150 / 120
    // = 1.25.
    each *= (100.0 + more) / (100 + less);
    double defence = target.data->number("defence") * (100 + others(Defence)) / 100.0;
    // Defence weakens a hit but can't stop it: an attack of 100 against a defence of 100 keeps 100
    // / 150, two thirds.
    double armour = each / (each + defence / 2);
    double damage = each * hits * armour * share / 100 * pace * (90 + draw(21)) / 100 * (isCritical ? 1.5 : 1);
    // Holds once per side for the whole battle; a fresh fleet doesn't bring the first hit back.
    if (!std::exchange(m_hasHit[actor.side], true)) {
        constexpr int mostKeptOut = 90;
        damage *= (100 + owner.skills[BattleSide::OpeningSalvo]) / 100.0;
        damage *= (100 - std::min(enemy.skills[BattleSide::Bulkheads], mostKeptOut)) / 100.0;
    }
    // `m_round` is also 1 after a fresh fleet has entered, so an ambush can work several times in
    // a battle.
    if (m_round == 1)
        damage *= 1 + stealth(own, Ambush) / 100;
    damage *= 1 - stealth(others, RepairsUnderWay) / 100;
    // A hit does at least 1 damage. The upper bound is applied before the conversion, so the
    // number fits the int that is sent.
    auto hurt = static_cast<std::int64_t>(std::clamp(damage, 1.0, static_cast<double>(std::numeric_limits<int>::max())));

    // Turns a deadly hit into one that leaves 1 life: of 300 life, 299 are taken. Each rescue uses
    // up one of the owner's charges. At 1 life there is nothing left to spare, so no charge is
    // spent.
    if (int& planks = enemy.skills[BattleSide::LastPlank]; planks > 0 && hurt >= target.life && target.life > 1) {
        --planks;
        hurt = target.life - 1;
    }
    target.life = std::max<std::int64_t>(target.life - hurt, 0);
    // Rounds up, so a damaged ship still counts as a ship: 250 life at 100 each leaves 3. At 0
    // life none are left.
    auto left = static_cast<int>((target.life + target.lifeOfOne - 1) / target.lifeOfOne);
    writeEvent(isCritical ? ERUPT : HURT);
    m_events.writeInt(static_cast<int>(hurt));
    m_events.writeInt(target.uid);
    // Sends the ships sunk by this hit, so it must come before the count is overwritten.
    m_events.writeShort(target.count - left);
    target.count = left;
    if (left == 0) {
        writeEvent(DEAD);
        m_events.writeInt(target.uid);
    }
}

int Battle::stars() const
{
    if (!attackerWins())
        return 0;
    // A copy, so that the waiting fleets added below don't enter the battle itself.
    std::vector<Stack> stacks = m_stacks;
    for (std::size_t waiting = m_fleets[Attacker]; waiting < m_sides[Attacker].fleets.size(); ++waiting)
        std::ranges::copy(stacksOf(Attacker, waiting), std::back_inserter(stacks)); // fleets that never had to fight count as undamaged
    std::int64_t all = 0;
    std::int64_t left = 0;
    for (const Stack& stack : stacks)
        if (stack.side == Attacker) {
            all += stack.lifeOfOne * stack.ships.count;
            left += stack.life;
        }
    // Three stars for at least two thirds of the life left, two for at least a third, otherwise
    // one. Of 900 life, 600 still earn three and 300 still earn two. Multiplying avoids rounding
    // at these limits.
    return left * 3 >= all * 2 ? 3 : left * 3 >= all ? 2 : 1;
}

std::map<int, int> Battle::lost(Side side, std::optional<std::size_t> fleet) const
{
    std::map<int, int> numbers;
    // Without a given fleet, `value_or` compares the stack's fleet with itself, so the whole side
    // counts.
    for (const Stack& stack : m_stacks)
        if (stack.side == side && fleet.value_or(stack.fleet) == stack.fleet && stack.count < stack.ships.count)
            numbers[stack.ships.sid] += stack.ships.count - stack.count;
    return numbers;
}

int Battle::sunk(Side side) const
{
    auto ships = lost(side);
    return std::accumulate(ships.begin(), ships.end(), 0, [](int sum, const auto& entry) { return sum + entry.second; });
}

std::int64_t Battle::hurt(Side side) const
{
    std::int64_t lost = 0;
    // Counts lost life, so it includes damage to ships that stayed afloat, which `lost` leaves
    // out.
    for (const Stack& stack : m_stacks)
        if (stack.side == side)
            lost += stack.lifeOfOne * stack.ships.count - stack.life;
    return lost;
}

std::vector<FleetState> Battle::left(Side side, std::optional<std::size_t> fleet) const
{
    std::vector<FleetState> ships;
    // A damaged ship is returned as a whole one, since only the counts are passed on.
    for (const Stack& stack : m_stacks)
        if (stack.side == side && fleet.value_or(stack.fleet) == stack.fleet && stack.count > 0)
            ships.push_back({ stack.ships.sid, stack.count, stack.ships.slot });
    // Fleets that never entered have no stacks and are added from the side as they came.
    for (std::size_t waiting = m_fleets[side]; waiting < m_sides[side].fleets.size(); ++waiting)
        if (fleet.value_or(waiting) == waiting)
            for (const ShipStack& stack : m_sides[side].fleets[waiting])
                ships.push_back({ stack.sid, stack.count, stack.slot });
    return ships;
}

void Battle::writeStacks()
{
    auto isThere = [](const Stack& stack) { return stack.count > 0; };
    // The number must match the squadrons written below, so both use the same test.
    m_events.writeByte(static_cast<int>(std::ranges::count_if(m_stacks, isThere)));
    for (const Stack& stack : m_stacks) {
        if (!isThere(stack))
            continue;
        m_events.writeInt(stack.uid);
        m_events.writeByte(stack.side);
        m_events.writeByte(stack.ships.slot);
        m_events.writeShort(stack.ships.sid);
        m_events.writeShort(stack.count);
        // Fits an int because `stacksOf` limits the life of a squadron.
        m_events.writeInt(static_cast<int>(stack.life));
    }
}

// In each round, shows the great skill of another officer of each side, as long as officers with such skills are left.
void Battle::showGreatSkills()
{
    constexpr int fromKind = 5000 - 60000;
    for (Side side : { Attacker, Defender }) {
        // The number of this round since the current owner's fleet came, starting at 1.
        int left = m_rounds - m_ownersSince[side];
        for (const OfficerState& officer : officersOf(side)) {
            // The skill's sid follows from the officer's: 60007 becomes 5007.
            int skill = officer.sid + fromKind;
            if (OfficerSkill::of(officer.data().text("skill")).craft == OfficerSkill::fullHolds)
                continue; // the skill that fills a fleet's holds does nothing in a battle
            // Officers without a catalog skill are passed over without counting. In round 2 the
            // first with a skill brings `left` from 2 to 1 and is skipped, and the second is
            // shown. Once the rounds outnumber such officers, nothing is shown.
            if (!Catalog::shipped().find("skillFactory", skill) || --left > 0)
                continue;
            writeEvent(OFFICER_SKILL);
            m_events.writeShort(skill);
            m_events.writeInt(side);
            m_events.writeByte(officer.rank);
            break;
        }
    }
}

void Battle::writeOfficers(client::IoBuffer& buffer) const
{
    for (Side side : { Attacker, Defender }) {
        const std::vector<OfficerState>& officers = officersOf(side);
        buffer.writeInt(static_cast<int>(officers.size()));
        for (const OfficerState& officer : officers)
            officer.write(buffer);
        // This second list has no length of its own; it relies on the number written before the
        // first.
        for (const OfficerState& officer : officers) {
            buffer.writeInt(officer.id);
            buffer.writeShort(officer.location);
        }
    }
}

void Battle::writeSide(client::IoBuffer& buffer, const BattleSide& side) const
{
    buffer.writeUtf(side.name);
    buffer.writeByte(side.level);
    buffer.writeByte(static_cast<int>(side.services.size()));
    for (int sid : side.services)
        buffer.writeShort(sid);
}

// Changes nothing in the battle, so the same record can be written to several buffers.
void Battle::write(client::IoBuffer& buffer, int fightType) const
{
    buffer.writeBoolean(true);
    buffer.writeInt(reportVersion);
    buffer.writeByte(fightType);
    writeSide(buffer, m_sides[Attacker]);
    writeSide(buffer, m_sides[Defender]);
    writeEvents(buffer);
    writeOfficers(buffer);
}

void Battle::writeReport(client::IoBuffer& buffer, int fightType) const
{
    for (Side side : { Attacker, Defender }) {
        // Losses of all the side's fleets together, with the attacker's list first.
        std::map<int, int> losses = lost(side);
        buffer.writeByte(static_cast<int>(losses.size()));
        for (auto [sid, count] : losses) {
            buffer.writeShort(sid);
            buffer.writeShort(count);
        }
    }
    // The record goes into a buffer of its own first, because its size is known only once it is
    // written.
    client::IoBuffer battle;
    write(battle, fightType);
    buffer.writeData(battle.getArray(), battle.top());
}

} // namespace practice
