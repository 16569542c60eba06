#pragma once

#include "client/IoBuffer.h"
#include "common/MailType.h"
#include "server/Catalog.h"
#include "server/Records.h"
#include "server/activities/Bags.h"
#include "server/activities/FirstRanks.h"
#include "server/activities/FirstWeeks.h"
#include "server/activities/GemDays.h"
#include "server/activities/GiantShip.h"
#include "server/activities/GrowthPlan.h"
#include "server/activities/Invitations.h"
#include "server/activities/OldChart.h"
#include "server/activities/PointsRace.h"
#include "server/activities/Questionnaire.h"
#include "server/activities/Recruits.h"
#include "server/activities/SailingEra.h"
#include "server/activities/SeaDays.h"
#include "server/activities/StepByStep.h"
#include "server/activities/TreasureIsland.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancewar/WarChestState.h"
#include "server/arena/ArenaState.h"
#include "server/boss/LeviathanState.h"
#include "server/channel/ChannelState.h"
#include "server/comrades/ComradesState.h"
#include "server/crossserver/CrownState.h"
#include "server/crossserver/LadderState.h"
#include "server/escort/EscortState.h"
#include "server/friends/FriendsState.h"
#include "server/heads/HeadsState.h"
#include "server/lottery/LotteryState.h"
#include "server/masters/GameMasters.h"
#include "server/officers/OfficersState.h"
#include "server/quartermaster/QuartermasterState.h"
#include "server/spies/SpiesState.h"
#include "server/titles/TitlesState.h"
#include "server/tournament/TournamentState.h"
#include "server/welfare/WelfareState.h"

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace practice {

// What a building makes.
struct Order {
    int sid = 0;
    int count = 1;
    int seconds = 0;
    int endsAt = 0; // counts for the first one of a building only
};

struct BuildingState {
    enum Yard { Shipyard = 6, RefitYard = 14, AdvancementYard = 15 };

    int sid = 0;
    int level = 0;
    int endsAt = 0; // of its job; 0 without one
    int seconds = 0;
    std::vector<Order> orders;
    std::map<int, int> researched; // levels by technology
    int pretendType = 0;
    bool fights = true;

    const Template& data() const;
    bool isA(std::string_view kind) const { return data().kind == kind; }
};

// A fleet under way, as the game is told of it.
struct VoyageState {
    int id = 0;
    bool stays = false;
    bool returns = false;
    int startsAt = 0;
    int endsAt = 0;
    int target = 0; // cells of the world map
    int source = 0;
    int islandSid = 0;
    int mission = 0;
    std::string owner;
    std::string targetName;
    std::vector<FleetState> fleets;
    int gathered = 0; // when it came to stay
    int limit = 0;
    int returnsAt = 0; // percent of the limit; 0 where it waits to be called back
    std::array<std::int64_t, 6> cargo {}; // resources, in the order of the player's
    bool avenges = false; // an attack; nobody avenges that one
};

// What players do and tasks and achievements count. The numbers are stored.
enum class Deed {
    None,
    Upgrade,
    Ship,
    Research,
    Item,
    Victory,
    Sinking = 7,
    Attack,
    Haul,
    Scout,
    ArenaFight,
    Help,
    Order,
    Duel,
    Raid,
    Conquest,
    Convoy,
    Boss,
    AllianceBoss,
    Assault,
    Spending, // gems
    Donation,
    Present,
    Search // for officers, or a box with their letters
};

// The orders of the day, of which one can be taken at a time.
struct DailyState {
    std::vector<TaskState> orders;
    int current = 0; // a sid; 0: none
    int countedFrom = 0; // how often its deed had been done before it was taken
    bool isFinished = false;
    int freeAt = 0; // when they can be renewed for nothing
    int day = 0; // that the following belong to
    int done = 0;
    int resets = 0;
    int reputationClaims = 0;
};

struct EquipmentState {
    int uid = 0;
    int sid = 0;
    int exp = 0;
    bool isWorn = false;

    const Template& data() const;
    int level() const;
};

// A convoy that carries equipment.
struct ArmsConvoyState {
    int stars = 0;
    int fights = 0; // today
    int resets = 0;
};

// A mail in a player's box.
//   player.addMail({ .type = MailType::Report, .islandSid = sid, .target = name }).setDetails(buffer);
struct MailState {
    // From headquarters, without rewards
    static MailState notice(std::string title, std::string text, int sentAt);

    bool isReport() const { return type == MailType::Report || type == MailType::TorpedoReport; }
    bool isOfSystem() const { return type == MailType::SystemMail || type == MailType::SystemMail2 || type == MailType::Notice; }
    bool isDuel() const { return type == MailType::ArenaReport || type == MailType::PlunderReport; }
    void writeHead(client::IoBuffer& buffer) const;
    void writeDetails(client::IoBuffer& buffer) const;

    // What a report tells when it is opened, kept as digits, since the players' file can hold no bytes
    void setDetails(const client::IoBuffer& buffer);
    std::string getDetails() const;

    int id = 0;
    int type = MailType::PlayerMail;
    std::string title;
    std::string sender;
    std::string receiver;
    std::string text;
    int sentAt = 0;
    bool isSent = false; // by the owner of the box
    bool isForAll = false; // in an alliance
    bool isRead = false;
    std::vector<RewardState> rewards;
    bool isTaken = false; // the rewards are, or it has been answered
    int endsAt = 0; // until when it can be

    // Of a report
    int kind = 0;
    int fightType = 0;
    int islandSid = 0; // 0: a player's island
    std::string target;
    bool isWon = false; // of a fight
    std::string details;
};

// What has changed since the game was last told.
struct News {
    bool resources = false;
    std::int64_t gems = 0; // won or spent
    bool level = false;
    bool bag = false;
    bool equipment = false; // also materials and experience props
    bool troops = false;
    bool damagedShips = false;
    bool defence = false;
    std::set<int> voyages; // that have begun or changed
    std::set<int> endedVoyages;
    std::map<int, VoyageState> routes; // by id, of fleets that only cross his map
    bool services = false;
    bool energy = false;
    bool prosperity = false;
    bool reputation = false;
    bool offers = false;
    bool name = false;
    bool monthCard = false;
    int openings = 0; // the last level that has opened something
    bool day = false; // a new one, which changes much that only a login tells
    bool firstPurchase = false;
    bool discounts = false;
    bool packages = false;
    bool giftPack = false; // a new one is on offer
    int soldGiftPack = 0; // its sid
    std::set<int> sites;
    std::map<int, std::string> helpedJobs; // by site: which friend has helped
    std::map<int, std::string> helpedOrders;
    std::set<int> tasks;
    std::set<int> newTasks;
    std::set<int> achievements;
    std::set<int> chapterBuffs;
    std::map<int, std::string> alarms; // texts that tell who sails to attack, by the fleet's id
    std::set<int> reports; // mails
};

// How somebody came to be there, by which each area tells what he begins with. The numbers are stored.
enum class Past { Newcomer, Settled, Captain, Veteran, Skipper, Stranger, GameMaster };

class RealmState;

// All that the server knows of one player, and the rules by which it moves with the clock.
class PlayerState {
public:
    enum Resource { Metal, Oil, Silicon, Uranium, Money, Gems, GemsBought, HonourCoins = 9 };

    static constexpr int tutorialEnd = 100; // the mark of those who have it behind them
    static constexpr int dailySet = 1000; // its sid
    static constexpr int mostEnergy = 20;
    static constexpr int secondsForEnergy = 1800;

    // Someone who has just come: a command centre, and what the data gives to begin with.
    static PlayerState newcomer(int now);
    // Someone who has played for some days.
    static PlayerState settled(int now);
    // Someone who has just reached level 25: the slots for armour and the stealth yard are new to him.
    static PlayerState captain(int now);
    // Someone to whom nearly everything is open.
    static PlayerState veteran(int now);
    // Someone who has played up to a level, with a fleet and research to match. The variety makes some a little better.
    static PlayerState ofLevel(int level, int now, int variety = 0);
    // Someone whom a number tells; see Strangers.h.
    static PlayerState stranger(int number, int now);

    // Brings all that has become due: levels, orders, resources, energy.
    void advance(int now);
    // What they tell counts as told.
    std::vector<Push> takeNews(int now);
    // As the game reads a whole player.
    void write(client::IoBuffer& buffer, int now) const;
    // How long the next reinforcements take, and what they bring.
    void writeReinforcements(client::IoBuffer& buffer, int now) const;
    void writeBuilding(client::IoBuffer& buffer, int site, int now) const;
    void writeTask(client::IoBuffer& buffer, const TaskState& task) const;
    void writeTroops(client::IoBuffer& buffer) const;
    void writeDamagedShips(client::IoBuffer& buffer, const std::set<int>& sids) const;

    void addExp(int amount);
    void addProp(int sid, int count);
    // A resource, a prop, experience or energy
    void give(const RewardState& reward);
    // Gives what a bag of the static data holds, and sometimes one more thing.
    std::vector<RewardState> openBag(int sid);
    void offerGiftPack(int now);
    // What lies in it beside the gems, which are paid for
    void giveGiftPack(int now);
    // What a thing costs at a level, so many times; a negative number gives it back. False, and nothing is taken, where
    // the player has too little.
    bool pay(const Template& thing, int level, int times);
    // What can come back isn't spent yet: once it can't any more, it is counted.
    bool payGems(int amount, bool canComeBack = false);
    void countSpentGems(int amount);
    // The same for a refit, without the ships that it is made of
    bool payRefit(const Template& ship, int times);
    // The battle power: all that makes him stronger
    int strength() const;
    // In gems, as the shop sells it now; 0 where it doesn't.
    int priceOf(int sid) const;
    const std::set<int>& salesItems() const;
    const std::map<int, int>& discounts() const; // how many there are today, by sid
    int vipLevel() const;
    void addVipPoints(int points); // one for each gem that is bought
    bool removeProp(int sid, int count);
    // Pieces, materials and experience props, by what they are
    void addEquipment(int sid, int count);
    int countEquipment(int sid) const; // worn pieces don't count
    void removeEquipment(int sid, int count); // the least experienced pieces
    void writeEquipment(client::IoBuffer& buffer) const;
    std::map<std::pair<int, int>, int> equipmentBonuses() const; // by ship type and attribute
    int commandLevel() const;
    int highestLevel(int buildingType) const; // 0 without such a building
    // Begins the next level. Otherwise returns why not, as a key.
    const char* startJob(int site, BuildingState& building, int now);
    int runningJobs() const;
    void buildByItself(); // where the player has that service, and wants it
    // Friends answer after some seconds, once for each job.
    void askForHelp(int site, bool withOrder);
    void beHelped(int site, bool withOrder, const std::string& helper);
    std::int64_t capacity(int resource) const;
    // What raiders can take: half of what the warehouses don't keep
    std::int64_t loot(int resource) const;
    // What all that the player has researched and used adds to an attribute, in percent.
    int bonus(int attribute) const;
    bool hasMonthCard() const { return monthCardEndsAt > clock; }
    int monthCardDays(int now) const; // that it still lasts
    void mailCardGift(int now); // what it brings every day
    // How long work takes with the month card and a service that hurries it, as the game works it out beforehand.
    int shortened(float seconds, int service) const;
    int runningValue(int service) const; // percent; 0 where it doesn't run
    int sabotage() const; // of all output, and of the time that ships take
    bool hasShips(const std::vector<FleetState>& fleet) const; // at home, also in the defence
    // Replaces what the defence lacks by ships that lie idle at home, if the player wants that: by the same, or else the best.
    void refillDefence();
    // Takes these ships from home, also from the defence. False, and nothing changes, where there are too few.
    bool takeShips(const std::vector<FleetState>& fleet);
    void returnShips(const std::vector<FleetState>& fleet);
    // Ships that a battle has cost. Some can be repaired.
    void damageShips(const std::map<int, int>& lost);
    // These are built and repaired in a yard of their own.
    static bool isStealthShip(int sid);
    VoyageState* findVoyage(int id);
    MailState& addMail(MailState mail);
    void deliver(MailState mail); // the same, and the game hears of it
    void addFirstMails(int now);
    // The game tells how long each is kept. What is still in them is his.
    void dropOldMails(int now);

    // Tasks
    // Each command that lets the player do something which tasks ask for notes that deed, and so completes them.
    void note(Deed deed, int times = 1);
    // Without a look at the tasks, which follows later or isn't needed yet.
    void count(Deed deed, int times = 1) { deeds[static_cast<int>(deed)] += times; }
    int timesOf(Deed deed) const;
    // Who was there before his deeds were counted has done at least what is left of them.
    void countEarlierDeeds();
    void checkTasks();
    void giveFirstTasks();
    // False where it isn't finished.
    bool finishTask(int sid);
    int starsOf(int point) const; // of the campaign, the rift or the ruins
    void addReputation(int amount);
    void drawOrders();
    bool acceptOrder(int sid);
    void cancelOrder();
    void finishOrder();
    void writeTasks(client::IoBuffer& buffer) const;
    void writeDailySet(client::IoBuffer& buffer) const;
    bool claimAchievement(int sid);
    void writeAchievements(client::IoBuffer& buffer) const;
    void writeAchievement(client::IoBuffer& buffer, int sid) const;
    void writeAchievementPoints(client::IoBuffer& buffer) const;
    std::pair<int, int> achievementPoints() const; // and the most
    std::int64_t achievementValue(int sid) const; // what it counts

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
    int equipmentMark = tutorialEnd; // of the workshop's tutorial
    int headSid = 50001;
    int frameSid = 51001;
    int cell = 0; // on the world map
    int weather = 0;
    int fightScore = 0; // the strength that the game was told of
    int honour = 0;
    int luckyRate = 0;
    int prosperity = 0;
    int mostProsperity = 0;
    int planes = 3; // that can still be caught over the port
    bool buildsByItself = false; // while the player has that service
    int reinforcementsAt = -1; // when the gift for new players comes; -1 where there is none
    std::array<std::int64_t, 11> resources {};
    int energy = mostEnergy;
    int energyAt = 0; // when the next point comes
    int energyBought = 0;
    int buildQueues = 2;
    int options = -1;
    int monthCardEndsAt = 0;
    int giftPack = 0; // sid of the one that is on offer
    int giftPackLevel = 0; // that it is made for
    int giftPackEndsAt = 0;
    std::map<int, BuildingState> buildings; // by site
    std::map<int, int> ships; // numbers by sid
    std::map<int, int> damagedShips;
    std::map<int, int> torpedoedShips; // damaged, too, but cheaper to repair
    std::vector<FleetState> defence;
    std::vector<FleetState> guard; // the defence as the player has set it
    std::map<int, int> standingFleet; // of a neighbour, whom the server plays while nobody else does; never stored
    std::vector<VoyageState> voyages; // the player's own, and those of others that come to his home
    int lastVoyage = 0;
    int coverFleet = 0; // the voyage of the guest who defends the home
    std::map<int, std::vector<FleetState>> presets;
    std::map<int, int> props; // numbers by sid
    std::map<int, int> services; // their ends by sid
    std::map<int, int> skills; // levels by sid
    std::map<int, int> labSkills;
    std::map<int, int> chapterBuffs;
    std::vector<TaskState> tasks;
    std::set<int> finishedTasks;
    DailyState daily;
    std::map<int, int> deeds; // how often, by Deed
    std::array<std::int64_t, 5> earned {}; // resources
    std::map<int, int> achievementStages; // by sid
    std::map<int, std::int64_t> achievementValues; // that the game was last told
    int currentPoint = 0; // of the campaign
    std::map<int, int> stars; // marks by chapter, also of the rift and the ruins
    std::map<int, int> chests;
    std::map<int, int> beatenPoints; // of the rift and the ruins; a bit each, by chapter
    int riftResets = 0; // today
    std::map<int, ArmsConvoyState> armsConvoys;
    int ruinsEndAt = 0; // when they begin anew
    int ruinsSeed = 0; // of who holds them
    std::map<int, int> ruinsChests; // 1 where one is ready, 2 where it was opened
    std::map<int, std::vector<FleetState>> ruinsFleets; // last sent there
    std::vector<EquipmentState> equipment;
    std::map<int, int> materials;
    std::map<int, int> expProps; // sids by uid: each is one of its own
    int lastEquipmentUid = 0; // of pieces and experience props
    std::array<int, 6> equipmentRooms { 50, 50, 50, 50, 50, 50 }; // for the pieces of each ship type, and experience props
    std::vector<BookmarkState> bookmarks;
    std::vector<RewardState> reinforcements;
    int onlineRewardAt = 0;
    int onlineRewardsTaken = 0;
    std::map<int, int> jobHelp; // by site: when a friend shortens the job; 0 once he has
    std::map<int, int> orderHelp; // the same for what the building makes
    std::vector<MailState> mails; // in the order in which they came
    int lastMailId = 0;
    int bulletinsSince = 0; // when he first saw the board
    std::set<int> readBulletins;
    std::set<int> takenBulletins; // whose reward he has
    std::map<int, int> limitedBought; // numbers by sid
    int offersEndAt = 0; // limited ones and the sale
    std::set<int> creditedOrders; // of the store, by their serials
    int firstGems = 0; // that the first purchase has brought
    bool hasFirstRewards = false; // some of them wait
    int firstRewardsTaken = 0; // a bit each
    std::vector<std::string> usedCodes;
    int shopDay = 0; // of what these count
    std::map<int, int> discountsBought; // numbers by sid
    std::map<int, int> packagesBought;
    std::set<int> vipOffersBought; // levels
    bool hasFreePackage = true; // for the highest VIP level

    int clock = 0; // up to when all has been worked out

    News news;

    // What the players around him share with him. Until he joins them, he is alone.
    std::shared_ptr<RealmState> realm = alone();
    Past past = Past::Newcomer;
    std::set<std::string> begunAreas;

    // One value for each area, by the alphabet
    ArenaState arena;
    BagsState bags;
    ChannelState channel;
    ComradesState comrades;
    CrownFighterState crownFighter;
    DonorState donor;
    EscortState escort;
    FirstRanksState firstRanks;
    FirstWeeksState firstWeeks;
    FriendsState friends;
    GemDaysState gemDays;
    GiantShipState giantShip;
    GrowthPlanState growthPlan;
    HauntedState haunted;
    HeadsState heads;
    InvitationsState invitations;
    LadderState ladder;
    LotteryState lottery;
    OfficersState officers;
    OldChartState oldChart;
    PointsRaceState pointsRace;
    QuartermasterState quartermaster;
    QuestionnaireState questionnaire;
    RecruitsState recruits;
    SailingEraState sailingEra;
    SeaDaysState seaDays;
    SentenceState sentence;
    SpiesState spies;
    StepByStepState stepByStep;
    TitlesState titles;
    TournamentState tournament;
    TreasureIslandState treasureIsland;
    WarShareState warShare;
    WelfareState welfare;

private:
    static std::shared_ptr<RealmState> alone();
    static PlayerState fromData(int now);
    void outfit(); // gives equipment to play with
    // As if he had played up to there: with full stores, and all won and claimed that comes before. Ships and what is
    // already higher are his own; he needs them first.
    void rise(int now, int toLevel, int toRank, int buildingLevel);
    void fillStores(int share = 1); // one of so many
    void winCampaign();
    void claimFulfilledTasks();
    void countEarlierIncome(); // what lies there, and what the port has cost
    void post(int sid, const FleetState& wanted);
    int bestIdleShip() const;
    void giveTask(int sid);
    void reward(int task);
    void giveAwards(const std::string& list);
    void startDay(int now);
    void dropLateOrders();
    void checkOrder();
    int achievementStage(int sid) const;
    void startShopDay(int day);
    void endServices(int now);
    void finishJobs(int now);
    void finishOrders(int now);
    void produce(int minutes);
    void countProsperity();
    void letFriendsHelp(int now);
    void beHelped(int site, bool withOrder, const std::string& helper, int now);
    void recover(int now);
    void changeRuins(int now);
    int nextDue() const;
};

} // namespace practice
