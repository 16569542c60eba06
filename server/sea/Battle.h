#pragma once

// A battle, which is fought in its constructor. A command uses it so:
//   Battle battle(BattleSide::of(player, fleet), { "Pirates", 7, { BattleSide::troops(point.list("troopArray")) } }, seed);
//   if (battle.attackerWins()) ...                         battle.stars() tells how well, from 1 to 3
//   for (auto [sid, count] : battle.lost(Battle::Attacker)) ...          battle.left(side) holds the ships that remain
//   battle.write(request.reply, fightType);                  where the game reads the battle; a mail takes writeReport

#include "client/IoBuffer.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"

#include <optional>
#include <random>

namespace practice {

// Ships of one kind. If `attack` or `life` is 0, the kind's own value counts; enemies in the static data bring their
// own.
struct ShipStack {
    int slot = 0; // from 0 to 5; the first three slots are the front row
    int sid = 0;
    int count = 0;
    int attack = 0;
    int life = 0;
};

struct BattleSide {
    using Fleet = std::vector<ShipStack>;

    // The player's fleet, with his research, skills, equipment and officers.
    static BattleSide of(const PlayerState& player, const std::vector<FleetState>& fleet);
    static Fleet ships(const std::vector<FleetState>& fleet);
    // Reads a `troopArray` of the static data. Each entry has a slot (0 for any), ship, attack, life and number; it can
    // be longer.
    static Fleet troops(const std::vector<int>& numbers, std::size_t each = 5);

    std::string name;
    int level = 1;
    std::vector<Fleet> fleets; // the side's fleets, which fight one after the other
    std::vector<int> services; // services whose icons the game shows over the battle
    bool isRaided = false; // whether aircraft have sunk some of the ships before the battle
    int moreAttack = 0; // bonus on the attack of all ships of this side, in percent
    int moreLife = 0;
    std::map<std::pair<int, int>, int> bonuses; // in percent, by ship type and attribute
    std::map<int, int> laboratory; // levels of the laboratory's skills, by sid
    std::vector<OfficerState> officers;
    std::map<std::pair<int, int>, int> ofPlaces; // bonuses in percent, by slot and attribute
    enum Skill { OpeningSalvo, Bulkheads, WeatherGauge, FullHolds, Thunderclap, FairWind, LastPlank };
    std::array<int, 7> skills {}; // sum of all officers' skills in percent; for `LastPlank`, the number of ships that are saved
    std::vector<BattleSide> guests; // other players who protect this side; each owns one of the first fleets

    // The side whose research, skills and officers count for a fleet.
    const BattleSide& ownerOf(std::size_t fleet) const { return fleet < guests.size() ? guests[fleet] : *this; }
    BattleSide& ownerOf(std::size_t fleet) { return fleet < guests.size() ? guests[fleet] : *this; }
    void addSkill(int sid, int level);
    int bonusOf(const Template& ship, int slot, int attribute) const;
    double attackOf(const Template& ship) const { return ship.number("attack") + fromLaboratory(ship, "attackArray"); }
    double lifeOf(const Template& ship) const { return ship.number("life", 1) + fromLaboratory(ship, "lifeArray"); }

private:
    double fromLaboratory(const Template& ship, const char* values) const;
};

class Battle {
public:
    enum Side { Attacker, Defender };
    enum Kind { AtSea, TorpedoStrike }; // in a TorpedoStrike, spies hit ships in port, which can't fire back
    static constexpr int mostRounds = 40; // after so many rounds against one fleet, the defender has won

    Battle(BattleSide attacker, BattleSide defender, unsigned seed, Kind kind = AtSea);

    bool attackerWins() const { return m_winner == Attacker; }
    int stars() const; // from 1 to 3, 0 for a defeat
    int rounds() const { return m_rounds; } // the sum of the rounds of all fleets
    // Numbers of sunk ships by sid, of one fleet or of the whole side.
    std::map<int, int> lost(Side side, std::optional<std::size_t> fleet = {}) const;
    int sunk(Side side) const;
    std::int64_t hurt(Side side) const; // the life that the side's ships have lost
    std::vector<FleetState> left(Side side, std::optional<std::size_t> fleet = {}) const;

    void write(client::IoBuffer& buffer, int fightType) const;
    // Writes only the course of the battle.
    void writeEvents(client::IoBuffer& buffer) const { buffer.write(m_events.getArray(), m_events.top()); }
    void writeOfficers(client::IoBuffer& buffer) const;
    // Writes the losses of both sides, and then the battle.
    void writeReport(client::IoBuffer& buffer, int fightType) const;

private:
    struct Stack {
        int uid = 0;
        Side side = Attacker;
        std::size_t fleet = 0;
        ShipStack ships; // the squadron's ships before the battle
        int count = 0; // number of ships that are left
        std::int64_t life = 0; // life of all ships that are left, together
        std::int64_t lifeOfOne = 1;
        const Template* data = nullptr;
    };

    std::vector<Stack> stacksOf(Side side, std::size_t fleet) const;
    void enter(Side side);
    void fight();
    void blowUp();
    void playRound(int round);
    void attack(const Stack& actor);
    void hit(const Stack& actor, Stack& target, int share);
    std::vector<int> area(const Stack& actor) const;
    Stack* at(Side side, int slot);
    bool isBeaten(Side side) const;
    void writeStacks();
    // Officers of the player whose fleet is fighting now.
    const std::vector<OfficerState>& officersOf(Side side) const { return m_sides[side].ownerOf(m_fleets[side] - 1).officers; }
    void showGreatSkills();
    void writeSide(client::IoBuffer& buffer, const BattleSide& side) const;
    void writeEvent(int type) { m_events.writeByte(type); }
    int draw(int limit) { return static_cast<int>(m_random() % static_cast<unsigned>(limit)); }

    BattleSide m_sides[2];
    std::size_t m_fleets[2] {}; // number of fleets that have entered the battle, by side
    int m_ownersSince[2] {}; // number of rounds that were over when the first fleet of the present owner came, by side
    std::vector<Stack> m_stacks;
    int m_round = 0;
    int m_rounds = 0;
    bool m_hasHit[2] {};
    Side m_winner = Defender;
    client::IoBuffer m_events;
    std::mt19937 m_random;
};

} // namespace practice
