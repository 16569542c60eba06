#pragma once

#include "server/Records.h"

#include <cstdint>
#include <map>
#include <set>
#include <vector>

namespace practice {

struct Area;
class PlayerState;
class Template;
struct BattleSide;
extern const Area officersArea;

struct OfficerState {
    const Template& data() const;
    void write(client::IoBuffer& buffer) const;
    void takeSuperChips(); // empty ones, as soon as his level allows

    int id = 0;
    int sid = 0;
    int rank = 1;
    int level = 1;
    int exp = 0;
    int location = 0; // in the fleet, from 1
    std::vector<int> superChips;
};

// One that is active
struct FormationState {
    int level = 1;
    int exp = 0;
};

// The officers' house of a player
struct OfficersState {
    static constexpr int mostOfficers = 200;
    static constexpr int places = 6;
    static constexpr int renewalsADay = 3; // of the shop, for gems
    static constexpr int chipSid = 1000; // from an officer to his chips

    // What the game wasn't told yet
    struct News {
        bool state = false;
        bool goods = false;
        bool fieldGuide = false;
        bool formations = false;
        bool mines = false;
        bool fleet = false; // what those in it bring
    };

    OfficerState& add(int sid, int rank = 1, int level = 1);
    void remove(const std::vector<int>& ids);
    // Who has neither learned nor done anything can be given away for another of his kind. Refuses where there are too few.
    std::vector<int> spareCopies(const OfficerState& officer, int count) const;
    OfficerState* find(int id);
    bool has(int sid) const; // also awakened
    std::vector<const OfficerState*> inFleet() const;
    std::set<int> combinations() const; // of those in the fleet
    int leadership() const; // ships more in each fleet
    static int expLimit(int playerLevel); // of the pool
    void addExp(int feats, int playerLevel); // as far as it holds them
    void openHouse(int now); // a new day, new goods
    int nextOpening(int now) const;
    void renewGoods();

    std::vector<OfficerState> hired;
    int lastId = 0;
    std::map<int, int> chips; // numbers by their sids
    std::set<int> known; // kinds that he has had
    int expPool = 0;
    std::int64_t spirit = 60;
    std::map<int, FormationState> formations;
    std::map<int, int> readings; // their ends by shelf
    std::map<int, int> boxes; // how often each was opened today
    int duels = 0; // won today
    std::map<int, int> duelStars;
    std::map<int, int> materials; // of super chips, by sid
    bool hasSuperChips = false; // the mines stay open, whatever becomes of the officer who was the first
    int mine = 0; // that is being dug; 0: none
    int mineStart = 0;
    int deepDigs = 0; // today
    bool hasSearchedTen = false; // the first time is free
    int day = 0; // that boxes, duels and renewals belong to
    int period = 0; // of the shop's goods
    int renewals = 0; // of today
    int goods = 0; // which turn of them is on sale
    std::set<int> bought; // places in the shop
    int guideMark = 0;
    bool hasSkippedGuide = false;
    News news;
};

// Of the field guide, 1 to 4
const std::map<int, std::vector<int>>& kindsByQuality();
// Whether he has all whom a formation asks for
bool isComplete(const OfficersState& state, const Template& formation);

// What a box holds: letters for one officer of a quality that is drawn
struct BoxPrize {
    int chance = 0; // in percent
    std::vector<int> chips; // whose it can be
    int fewest = 0;
    int most = 0;
};
std::vector<BoxPrize> prizesOf(const Template& box);

// What the shop sells now, for gems or for spirit
struct OfficerGood {
    RewardState content;
    int spirit = 0;
    int gems = 0;
};
std::vector<OfficerGood> goodsOf(const OfficersState& state);

// As the game reads it
void writeState(client::IoBuffer& buffer, const OfficersState& state, int now);
void writeOfficers(client::IoBuffer& buffer, const std::vector<const OfficerState*>& officers);
void writePlaces(client::IoBuffer& buffer, const OfficersState& state);
void writeCombinations(client::IoBuffer& buffer, const OfficersState& state);
void writeChips(client::IoBuffer& buffer, const std::vector<RewardState>& chips);
void writeShop(client::IoBuffer& buffer, const OfficersState& state);
void writeFieldGuide(client::IoBuffer& buffer, const OfficersState& state);
void writeMines(client::IoBuffer& buffer, const OfficersState& state);
void writeFormations(client::IoBuffer& buffer, const OfficersState& state);

// What officers and formations add in battle
void addOfficers(const PlayerState& player, BattleSide& side);

} // namespace practice
