#pragma once

// A battle, fought as soon as it is made. A command uses it so:
//   Battle battle(BattleSide::of(player, fleet), { "Pirates", 7, { BattleSide::troops(point.list("troopArray")) } }, seed);
//   if (battle.attackerWins()) ...                         battle.stars() tells how well, from 1 to 3
//   for (auto [sid, count] : battle.lost(Battle::Attacker)) ...          battle.left(side) holds the ships that remain
//   battle.write(visit.reply, fightType);                  where the game reads the battle; a mail takes writeReport

#include "client/IoBuffer.h"
#include "server/PlayerState.h"

#include <random>

namespace practice {

// Ships of one kind. Enemies of the static data have an attack and a life of their own; 0 is what their kind has.
struct ShipStack {
    int slot = 0; // 0 to 5, the first three in front
    int sid = 0;
    int count = 0;
    int attack = 0;
    int life = 0;
};

struct BattleSide {
    using Fleet = std::vector<ShipStack>;

    // With what the player has researched and used
    static BattleSide of(const PlayerState& player, const std::vector<FleetState>& fleet);
    static Fleet ships(const std::vector<FleetState>& fleet);
    // Of a troopArray: place (0 for any), ship, attack, life and number for each; entries can be longer.
    static Fleet troops(const std::vector<int>& numbers, std::size_t each = 5);

    std::string name;
    int level = 1;
    std::vector<Fleet> fleets; // one after the other
    std::vector<int> services; // whose icons the game shows
    int moreAttack = 0; // percent
    int moreLife = 0;
    std::map<std::pair<int, int>, int> bonuses; // by ship type and attribute, in percent
    std::map<int, int> laboratory; // the levels of what strengthens single ships
    std::vector<OfficerState> officers;
    std::map<std::pair<int, int>, int> ofPlaces; // what officers add there, by slot and attribute
    enum Skill { OpeningSalvo, Bulkheads, WeatherGauge, FullHolds, Thunderclap, FairWind, LastPlank };
    std::array<int, 7> skills {}; // of all officers together, in percent; the last one in ships that it saves
    std::vector<BattleSide> guests; // who own the first fleets

    // Whose research, skills and officers count for a fleet
    const BattleSide& ownerOf(std::size_t fleet) const { return fleet < guests.size() ? guests[fleet] : *this; }
    BattleSide& ownerOf(std::size_t fleet) { return fleet < guests.size() ? guests[fleet] : *this; }
    void addSkill(int sid, int level); // where it helps ships of some types
    int bonusOf(const Template& ship, int slot, int attribute) const;
    // Of one of the player's ships, with what the laboratory adds to it
    double attackOf(const Template& ship) const { return ship.number("attack") + fromLaboratory(ship, "attackArray"); }
    double lifeOf(const Template& ship) const { return ship.number("life", 1) + fromLaboratory(ship, "lifeArray"); }

private:
    double fromLaboratory(const Template& ship, const char* values) const;
};

class Battle {
public:
    enum Side { Attacker, Defender };
    enum Kind { AtSea, TorpedoStrike }; // by which spies hit ships in port, whose owner can't answer
    static constexpr int mostRounds = 40; // for a fleet; then the defender has held out

    Battle(BattleSide attacker, BattleSide defender, unsigned seed, Kind kind = AtSea);

    bool attackerWins() const { return m_winner == Attacker; }
    int stars() const; // 0 for a defeat
    int rounds() const { return m_rounds; } // of all fleets together
    // Numbers by sid, and the ships that remain: of all fleets of a side, or of one
    std::map<int, int> lost(Side side, std::optional<std::size_t> fleet = {}) const;
    int sunk(Side side) const; // how many of them
    std::int64_t hurt(Side side) const; // the life that it has lost
    std::vector<FleetState> left(Side side, std::optional<std::size_t> fleet = {}) const;

    void write(client::IoBuffer& buffer, int fightType) const;
    // What happened, alone
    void writeEvents(client::IoBuffer& buffer) const { buffer.write(m_events.getArray(), m_events.top()); }
    void writeOfficers(client::IoBuffer& buffer) const; // of both sides
    // Behind the losses of both sides
    void writeReport(client::IoBuffer& buffer, int fightType) const;

private:
    struct Stack {
        int uid = 0;
        Side side = Attacker;
        std::size_t fleet = 0;
        ShipStack ships; // as they came
        int count = 0; // that are left
        std::int64_t life = 0; // of all of them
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
    void showGreatSkills();
    void writeSide(client::IoBuffer& buffer, const BattleSide& side) const;
    void writeEvent(int type) { m_events.writeByte(type); }
    int draw(int limit) { return static_cast<int>(m_random() % static_cast<unsigned>(limit)); }

    BattleSide m_sides[2];
    std::size_t m_fleets[2] {}; // that have entered
    int m_ownersSince[2] {}; // the rounds before whose fleet it is now
    std::vector<Stack> m_stacks;
    int m_round = 0;
    int m_rounds = 0;
    bool m_hasHit[2] {};
    Side m_winner = Defender;
    client::IoBuffer m_events;
    std::mt19937 m_random;
};

} // namespace practice
