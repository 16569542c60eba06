#pragma once

#include "client/IoBuffer.h"
#include "common/BuildingType.h"
#include "common/EnergyRules.h"
#include "server/Catalog.h"
#include "server/Parts.h"
#include "server/Records.h"

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace practice {

// Something that a building makes, as one entry of its queue
struct Order {
    int sid = 0;
    int count = 1;
    int seconds = 0;
    int endsAt = 0; // when the order ends, if it is the first one of its building
};

struct BuildingState {
    using enum BuildingType::Type;

    int sid = 0;
    int level = 0;
    int endsAt = 0; // when the building's job ends; 0 where no job runs
    int seconds = 0;
    std::vector<Order> orders;
    std::map<int, int> researched; // the levels that the player has reached, by technology
    int pretendType = 0;
    bool fights = true;

    const Template& data() const;
    bool isA(std::string_view kind) const { return data().kind == kind; }
};

// A fleet under way, with all that the server tells the game of it
struct VoyageState {
    int id = 0;
    bool stays = false;
    bool returns = false;
    int startsAt = 0;
    int endsAt = 0;
    int target = 0; // this and the source are cells of the world map
    int source = 0;
    int islandSid = 0;
    int mission = 0;
    std::string owner;
    std::string targetName;
    std::vector<FleetState> fleets;
    int gathered = 0; // how much cargo the fleet already had when its stay began
    int limit = 0;
    int returnsAt = 0; // the fleet comes home when its holds are so full, in percent (for gems, see endOfGems()); 0: when called
    std::array<std::int64_t, 6> cargo {}; // resources, in the order of PlayerState::Resource
    bool avenges = false; // the fleet avenges an attack; nobody avenges such a fleet's attack in turn
};

// What has changed since the server last told the player's game. takeNews() and the areas make pushes of it.
struct News {
    bool resources = false;
    std::int64_t gems = 0; // by how much the number of the player's gems has changed
    std::int64_t honourCoins = 0; // by how much that of his doubloons has changed
    bool level = false;
    bool bag = false;
    bool equipment = false; // equipment, materials or experience props have changed
    bool troops = false;
    bool damagedShips = false;
    bool defence = false;
    std::set<int> voyages; // ids of voyages that have begun or changed
    std::set<int> endedVoyages;
    std::map<int, VoyageState> routes; // fleets that only cross the player's map, by the voyage's id
    bool services = false;
    bool energy = false;
    bool prosperity = false;
    bool reputation = false;
    bool offers = false;
    bool name = false;
    bool monthCard = false;
    int openings = 0; // the last player level that has opened something new
    bool day = false; // a new day, or any change that the game can only hear of with the whole player
    bool firstPurchase = false;
    bool discounts = false;
    bool packages = false;
    bool giftPack = false; // a new gift pack is on offer
    int soldGiftPack = 0; // the sid of the gift pack that the player has paid for and just received
    std::set<int> sites;
    std::map<int, std::string> helpedJobs; // which friend has helped with the job on each site
    std::map<int, std::string> helpedOrders;
    std::set<int> tasks;
    std::set<int> newTasks;
    std::set<int> achievements;
    std::set<int> chapterBuffs;
    std::map<int, std::string> alarms; // warnings of attacks, by the id of the fleet
    std::set<int> reports; // ids of mails that have come
};

// What kind of player the server has made. Each area gives him a beginning to match. The players' file has these
// numbers.
enum class Past { Newcomer, Settled, Captain, Veteran, Skipper, Stranger, GameMaster };

class RealmState;

// All that the server knows of one player, and the rules by which his things change with time.
class PlayerState : public Parts<PlayerState> {
public:
    enum Resource { Metal, Oil, Silicon, Uranium, Money, Gems, GemsBought, HonourCoins = 9 };

    static constexpr int tutorialEnd = 100; // the taskMark of players who have finished the tutorial

    // A player who has just come. He has a command centre, and what the data gives newcomers.
    static PlayerState newcomer(int now);
    // A player who has played for some days.
    static PlayerState settled(int now);
    // A player who has just reached level 25, so the slots for armour and the stealth yard are new to him.
    static PlayerState captain(int now);
    // A player to whom nearly everything is open.
    static PlayerState veteran(int now);
    // A player who has played up to this level, with ships and research to match. The variety keeps players of the same level from being
    // equally strong.
    static PlayerState ofLevel(int level, int now, int variety = 0);
    // The invented player with this number; see Strangers.h.
    static PlayerState stranger(int number, int now);

    // Brings the player up to date: jobs, orders, resources, energy.
    void advance(int now);
    // Returns the pushes that tell the game what has changed, and forgets these changes.
    std::vector<Push> takeNews(int now);
    // Writes the whole player, in the order in which the game reads him.
    void write(client::IoBuffer& buffer, int now) const;
    // Writes how long the next reinforcements take, and what they bring.
    void writeReinforcements(client::IoBuffer& buffer, int now) const;
    void writeBuilding(client::IoBuffer& buffer, int site, int now) const;
    void writeTroops(client::IoBuffer& buffer) const;
    void writeDamagedShips(client::IoBuffer& buffer, const std::set<int>& sids) const;

    void addExp(int amount);
    void addReputation(int amount);
    void addProp(int sid, int count);
    // Gives the player a reward of any kind: a resource, a prop, experience, energy and so on.
    void give(const RewardState& reward);
    void giveAll(const std::vector<RewardState>& rewards);
    // Gives the player what a bag of the static data holds, by chance with one more reward. Returns these rewards.
    std::vector<RewardState> openBag(int sid);
    // Takes the price of a thing at this level so many times; a negative number gives it back. Where the player has too
    // little, nothing changes, and the function returns false.
    bool pay(const Template& thing, int level, int times);
    // Takes gems, or refuses the request where the player has too few. Gems that can come back don't count as spent until
    // somebody calls countSpentGems().
    void payGems(int amount, bool canComeBack = false);
    void countSpentGems(int amount);
    // Takes money, or refuses the request with this text where the player has too little.
    void payMoney(std::int64_t amount, const char* refusal = "not_enough_resources");
    // Takes the resources that a refit costs, as pay() does, but not the ships that the refit uses up.
    bool payRefit(const Template& ship, int times);
    // The player's battle power: the sum of all that makes him stronger
    int strength() const;
    int vipLevel() const;
    void addVipPoints(int points); // each point counts as a bought gem
    bool removeProp(int sid, int count); // false where the player has too few
    void payProp(int sid, int count); // refuses the request where the player has too few
    int commandLevel() const;
    int highestLevel(int buildingType) const; // 0 without such a building
    // Starts the job for the building's next level. Where that is impossible, returns the key of the text that tells
    // why.
    const char* startJob(int site, BuildingState& building, int now);
    int runningJobs() const;
    void buildByItself(); // starts jobs if the player has switched that on, and has the service for it
    // Asks the player's friends for help. They answer after some seconds, once for each job.
    void askForHelp(int site, bool withOrder);
    void beHelped(int site, bool withOrder, const std::string& helper);
    std::int64_t capacity(int resource) const;
    // How much of a resource raiders can take: half of what the warehouses don't keep safe.
    std::int64_t loot(int resource) const;
    // The sum of the player's bonuses for an attribute, in percent
    int bonus(int attribute) const;
    bool hasMonthCard() const { return monthCardEndsAt > clock; }
    int monthCardDays(int now) const;
    // How many seconds a job takes with the month card and with a service that shortens it. The game works out the same
    // number before it asks for the job.
    int shortened(float seconds, int service) const;
    int runningValue(int service) const; // the value of a service in percent; 0 where it doesn't run
    int sabotage() const; // what spies add to the output of mines, in percent: 0 or less. Ships take longer to build by as much.
    bool hasShips(const std::vector<FleetState>& fleet) const; // whether all these ships are at home or in the defence
    // Fills gaps in the defence with idle ships at home, if the player has chosen so: with ships of the wanted kind, or
    // else with the best ones.
    void refillDefence();
    // Takes these ships from home, also from the defence. Where there are too few, nothing changes, and the function
    // returns false.
    bool takeShips(const std::vector<FleetState>& fleet);
    void returnShips(const std::vector<FleetState>& fleet);
    // Notes the ships that a battle has cost. The player can repair some of them.
    void damageShips(const std::map<int, int>& lost);
    // Stealth ships are built and repaired in a yard of their own.
    static bool isStealthShip(int sid);
    VoyageState* findVoyage(int id);

    int id = 0;
    std::string name;
    std::vector<std::string> formerNames;
    bool isCreated = true; // the player has chosen the name
    int level = 1;
    std::int64_t exp = 0;
    int rank = 1;
    int commanderLevel = 0;
    int reputation = 0;
    int reputationLevel = 1;
    int taskMark = tutorialEnd;
    int headSid = 50001;
    int frameSid = 51001;
    int cell = 0; // the player's place on the world map
    int weather = 0;
    int fightScore = 0; // the player's strength, as his game was last told
    int honour = 0;
    int luckyRate = 0;
    int prosperity = 0;
    int mostProsperity = 0;
    int planes = 3; // how many planes the player can still catch over the port
    bool buildsByItself = false; // the player wants jobs to start by themselves while he has the service for that
    int reinforcementsAt = -1; // when the next gift for new players comes; -1 where there is none
    std::array<std::int64_t, 11> resources {};
    int energy = EnergyRules::mostPoints;
    int energyAt = 0; // when the next point of energy comes
    int energyBought = 0;
    int buildQueues = 2;
    int options = -1;
    int monthCardEndsAt = 0;
    std::map<int, BuildingState> buildings; // the building on each site
    std::map<int, int> ships; // how many ships of each sid are at home
    std::map<int, int> damagedShips;
    std::map<int, int> torpedoedShips; // torpedoes have damaged these ships, so their repair costs less
    std::vector<FleetState> defence;
    std::vector<FleetState> guard; // the defence as the player has set it
    // The full fleet of a player whom the server can play: it replaces his losses while nobody else plays him. Empty for
    // others, and not saved.
    std::map<int, int> standingFleet;
    std::vector<VoyageState> voyages; // the player's own voyages, and those of others that lead to his home
    int lastVoyage = 0;
    int coverFleet = 0; // the voyage of the guest who defends the home
    std::map<int, std::vector<FleetState>> presets;
    std::map<int, int> props; // how many props the player has, by sid
    std::map<int, int> services; // when each service ends, by sid
    std::map<int, int> skills; // the level of each skill, by sid
    std::map<int, int> labSkills;
    std::vector<RewardState> reinforcements;
    int onlineRewardAt = 0;
    int onlineRewardsTaken = 0;
    std::map<int, int> jobHelp; // by site where the player has asked for help: when an invented friend will shorten the job; 0 if none will
    std::map<int, int> orderHelp; // the same for orders

    int clock = 0; // the time up to which the player's things have been worked out

    News news;

    // What the player shares with the others on his game server. Until he joins a server, he has a realm of his own.
    std::shared_ptr<RealmState> realm = alone();
    Past past = Past::Newcomer;
    std::set<std::string> begunAreas;

private:
    static std::shared_ptr<RealmState> alone();
    static PlayerState fromData(int now);
    // Makes the player as if he had played up to this level: with full stores, and all points of the campaign and tasks
    // behind him that belong to lower levels. Higher buildings stay as they are. Give him his ships first, since some
    // tasks ask for them.
    void rise(int now, int toLevel, int toRank, int buildingLevel);
    void fillStores(int share = 1); // fills the stores; a share of 4 fills a quarter of them
    void post(int sid, const FleetState& wanted);
    int bestIdleShip() const;
    void startDay(int now);
    void endServices(int now);
    void finishJobs(int now);
    void finishOrders(int now);
    void produce(int minutes);
    void countProsperity();
    void letFriendsHelp(int now);
    void beHelped(int site, bool withOrder, const std::string& helper, int now);
    void recover(int now);
    int nextDue() const;
};

} // namespace practice
