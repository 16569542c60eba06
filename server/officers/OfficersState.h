#pragma once

#include "server/Records.h"

#include <cstdint>
#include <map>
#include <set>
#include <vector>

namespace practice {

class PlayerState;
class Template;
struct BattleSide;

struct OfficerState {
    const Template& data() const;
    void write(client::IoBuffer& buffer) const;
    void takeSuperChips(); // gives the officer an empty chip for each slot, if his level allows super chips

    int id = 0;
    int sid = 0;
    int rank = 1;
    int level = 1;
    int exp = 0;
    int location = 0; // the officer's place in the fleet, 1 to 6; 0 if he stays ashore
    std::vector<int> superChips;
};

struct FormationState {
    int level = 1;
    int exp = 0;
};

struct OfficersState {
    using Owner = PlayerState;
    static constexpr int places = 6;
    static constexpr int renewalsADay = 3; // how often a player can renew the shop's goods for gems
    static constexpr int chipSid = 1000; // difference between the sid of an officer's kind and that of his chips

    // What has changed since the server last told the game
    struct News {
        bool state = false;
        bool goods = false;
        bool fieldGuide = false;
        bool formations = false;
        bool mines = false;
        bool fleet = false; // whether the number of ships that officers add to each fleet has changed
    };

    OfficerState& add(int sid, int rank = 1, int level = 1);
    void remove(const std::vector<int>& ids);
    // Finds so many untrained officers of the same kind, to be used up for this officer. Throws a Refusal if there are too few.
    std::vector<int> spareCopies(const OfficerState& officer, int count) const;
    OfficerState* find(int id);
    bool has(int sid) const; // whether the player has an officer of this kind, awakened or not
    std::vector<const OfficerState*> inFleet() const;
    std::set<int> combinations() const; // sids of the combinations of officers in the fleet
    int leadership() const; // how many more ships officers add to each fleet
    static int expLimit(int playerLevel); // how many merits the officers' pool can hold
    void addExp(int feats, int playerLevel); // adds merits to the officers' pool, as many as it can hold
    void openHouse(int now); // begins a new day or renews the shop's goods, if it is time
    int nextOpening(int now) const;
    void renewGoods();

    std::vector<OfficerState> hired;
    int lastId = 0;
    std::map<int, int> chips; // how many chips of each officer the player has, by the chips' sid
    std::set<int> known; // sids of all kinds of officers that the player has ever had
    int expPool = 0;
    std::int64_t spirit = 60;
    std::map<int, FormationState> formations;
    std::map<int, int> readings; // when each book will be read, by the sid of its shelf
    std::map<int, int> boxes; // how often the player has opened each officers' box today, by sid
    int duels = 0; // duels that the player has won today
    std::map<int, int> duelStars;
    std::map<int, int> materials; // numbers of materials for super chips, by sid
    // keeps the mines open to the player after an officer has lost his super chips by writing a book
    bool hasSuperChips = false;
    int mine = 0; // sid of the mine where the player digs; 0 if there is none
    int mineStart = 0;
    int deepDigs = 0; // deep digs that the player has made in the mines today
    bool hasSearchedTen = false; // whether the player has made his first ten high searches at once, which are free
    int day = 0; // the day for which boxes, duels, deep digs and renewals are counted
    int period = 0; // number of the period in which the shop sells its present goods
    int renewals = 0; // how often the player has renewed the shop's goods today
    int goods = 0; // counts how often the shop's goods have changed, and decides which goods it sells
    std::set<int> bought; // places in the shop whose good the player has bought
    int guideMark = 0;
    bool hasSkippedGuide = false;
    News news;
};

// The kinds of officers in the field guide, by quality (1 to 4)
const std::map<int, std::vector<int>>& kindsByQuality();
bool isComplete(const OfficersState& state, const Template& formation);

// A possible content of a box: chips of one of several officers
struct BoxPrize {
    int chance = 0; // how likely this prize is, in percent
    std::vector<int> chips; // sids of kinds of chips; the player gets chips of only one of these kinds
    int fewest = 0;
    int most = 0;
};
std::vector<BoxPrize> prizesOf(const Template& box);

// A good in the officers' shop, which costs gems or spirit
struct OfficerGood {
    RewardState content;
    int spirit = 0;
    int gems = 0;
};
std::vector<OfficerGood> goodsOf(const OfficersState& state);

// These functions write the player's officers as the game reads them.
void writeState(client::IoBuffer& buffer, const OfficersState& state, int now);
void writeOfficers(client::IoBuffer& buffer, const std::vector<const OfficerState*>& officers);
void writePlaces(client::IoBuffer& buffer, const OfficersState& state);
void writeCombinations(client::IoBuffer& buffer, const OfficersState& state);
void writeChips(client::IoBuffer& buffer, const std::vector<RewardState>& chips);
void writeShop(client::IoBuffer& buffer, const OfficersState& state);
void writeFieldGuide(client::IoBuffer& buffer, const OfficersState& state);
void writeMines(client::IoBuffer& buffer, const OfficersState& state);
void writeFormations(client::IoBuffer& buffer, const OfficersState& state);

// Adds to a side of a battle what the player's officers and formations bring.
void addOfficers(const PlayerState& player, BattleSide& side);

} // namespace practice
