// Makes new players, and such as have played for a while

#include "common/PortSite.h"
#include "server/PlayerState.h"
#include "server/campaign/CampaignState.h"
#include "server/equipment/ArmouryState.h"
#include "server/mail/MailboxState.h"
#include "server/player/ResourceNames.h"
#include "server/shop/PaymentState.h"
#include "server/shop/ShopState.h"
#include "server/tasks/Deeds.h"
#include "server/tasks/TasksState.h"

#include <algorithm>

namespace practice {

namespace {

// Counts as earned the resources in the stores and those that the port has cost.
void countEarlierIncome(PlayerState& player)
{
    auto& earned = player.part<TasksState>().earned;
    for (std::size_t kind = 0; kind < earned.size(); ++kind) {
        earned[kind] = player.resources[kind];
        for (const auto& [site, building] : player.buildings)
            for (int level = 0; level < building.level; ++level)
                earned[kind] += building.data().at(std::string(resourceNames[kind]) + "ConsumeArray", level);
    }
}

} // namespace

PlayerState PlayerState::fromData(int now)
{
    PlayerState state;
    state.clock = now;
    for (const auto& [sid, data] : Catalog::shipped().all("roleFactory")) {
        if (data.kind != "player")
            continue;
        static constexpr const char* names[] = { "metal", "oil", "silicon", "uranium", "money", "gemNum", "maxGemNum" };
        for (std::size_t i = 0; i < std::size(names); ++i)
            state.resources[i] = data.number(names[i]);
    }
    for (const auto& [sid, data] : Catalog::shipped().all("checkPointFactory"))
        if (data.kind == "checkPoint" && data.number("chapter") == 1 && data.number("prevPoint") == 0)
            state.part<CampaignState>().currentPoint = sid;
    state.buildings[0] = { 7, 1 };
    return state;
}

PlayerState PlayerState::newcomer(int now)
{
    PlayerState state = fromData(now);
    state.isCreated = false;
    state.reinforcementsAt = now + 60;
    state.reinforcements = rewardsIn("1,2000:2,2000:5,2000:7,50:8,2021,3:8,2041,2");
    addFirstMails(state, now);
    state.startDay(now);
    state.countProsperity();
    state.fightScore = state.strength();
    state.news = {}; // the whole player is sent at login, so there is no news to tell
    return state;
}

PlayerState PlayerState::settled(int now)
{
    PlayerState state = fromData(now);
    state.level = 12;
    state.rank = 2;
    state.reputationLevel = 3;
    state.buildings[0] = { 7, 5 };
    state.buildings[1] = { 5, 4 };
    state.buildings[2] = { 8, 3 };
    state.buildings[3] = { 10, 3 };
    state.buildings[10] = { 6, 4 };
    for (int type = 1; type <= 3; ++type)
        state.buildings[14 + type] = { type, 3 };
    state.countProsperity();
    state.prosperity -= 160; // the player has lost this in a fight
    state.fillStores(2);
    state.resources[Gems] = 1000;
    state.resources[GemsBought] = 50; // reaches VIP level 1
    state.resources[HonourCoins] = 120;
    state.ships = { { 10001, 40 }, { 10002, 12 } };
    state.damagedShips = { { 10001, 6 } };
    state.torpedoedShips = { { 10001, 2 } };
    addFirstMails(state, now);
    state.props = { { 2021, 5 }, { 2041, 3 }, { 2009, 60 }, { 2018, 2 }, { 2051, 4 }, { 1101, 3 }, { 4001, 12 }, { 900, 1 }, { 1005, 1 },
        { 3001, 1 } };
    for (int sid : { 40601, 40201, 40301, 40702, 40801, 43001 })
        state.part<TasksState>().finished.insert(sid);
    state.startDay(now);
    offerGiftPack(state, now);
    countEarlierDeeds(state);
    countEarlierIncome(state);
    state.past = Past::Settled;
    state.fightScore = state.strength();
    state.news = {};
    return state;
}

void PlayerState::rise(int now, int toLevel, int toRank, int buildingLevel)
{
    constexpr int commandersSkills = 2000; // the commander's own skills have sids below this number
    constexpr int share = 2; // the player has learned half of the skill levels open to him: their number divided by this
    level = toLevel;
    rank = toRank;
    for (auto& [site, building] : buildings)
        building.level = std::max(building.level, buildingLevel);
    reputationLevel = std::max(highestLevel(BuildingState::Research), 1);
    for (const auto& [sid, skill] : Catalog::shipped().all("skillFactory"))
        if (auto open = std::ranges::count_if(skill.list("levelRequire"), [&](int least) { return least <= level; });
            sid < commandersSkills && open >= share)
            skills[sid] = static_cast<int>(open) / share;
    winCampaign(*this);
    claimFulfilledTasks(*this);
    countProsperity();
    fillStores();
    offerGiftPack(*this, now);
}

void PlayerState::fillStores(int share)
{
    for (Resource kind : { Metal, Oil, Silicon, Uranium, Money })
        resources[static_cast<std::size_t>(kind)] = capacity(kind) / share;
}

namespace {
constexpr int partOfStores = 4; // the stores are filled to a quarter, since rewards would be worth nothing beside full ones
}

PlayerState PlayerState::captain(int now)
{
    // Most buildings are lower than the command centre, so that the player has something to build.
    constexpr int commandLevel = 15, lowestLevel = 11;
    constexpr int researched = 10;
    PlayerState state = settled(now);
    state.ships = { { 10004, 300 }, { 10014, 200 }, { 10024, 100 } };
    for (int site : { 0, 1, 2, 10 })
        state.buildings[site].level = commandLevel;
    for (int level = lowestLevel; int site : { 17, 16, 15, 3 })
        state.buildings[site].level = level++;
    state.buildings[5].sid = 9;
    state.buildings[12].sid = 14;
    for (int technology : { 201, 202, 203, 205 }) // technologies that don't change battles
        state.buildings[PortSite::research].researched[technology] = researched;
    state.rise(now, 25, 5, lowestLevel);
    state.fillStores(partOfStores);
    for (auto [sid, count] : { std::pair { 40111, 2 }, { 40121, 1 }, { 40211, 1 }, { 41101, 30 }, { 41102, 6 }, { 41201, 10 } })
        addEquipment(state, sid, count);
    countEarlierDeeds(state);
    countEarlierIncome(state);
    state.past = Past::Captain;
    state.fightScore = state.strength();
    state.news = {};
    return state;
}

PlayerState PlayerState::veteran(int now)
{
    constexpr int shipClasses = 4;
    constexpr int newestModel = 9;
    constexpr int researched = 20;
    PlayerState state = settled(now);
    state.buildings[4].sid = 10;
    state.buildings[5].sid = 9;
    state.buildings[11].sid = 6;
    state.buildings[12].sid = 14;
    state.buildings[13].sid = 15;
    state.buildings[45].sid = 4;
    state.buildings[PortSite::commandCentre].level = 30;
    for (const auto& [sid, technology] : Catalog::shipped().all("technologyFactory"))
        if (technology.number("attributeType"))
            state.buildings[PortSite::research].researched[sid] = researched;
    for (int shipClass = 0; shipClass < shipClasses; ++shipClass)
        state.ships[10000 + 10 * shipClass + newestModel] = 2000;
    state.ships[10007] = 20; // ships that a flagship is made of
    state.ships[10081] = 12;
    state.ships[10082] = 5;
    state.rise(now, 70, 12, 25);
    state.fillStores(partOfStores);
    state.resources[Gems] = 50000;
    state.resources[GemsBought] = 10000;
    state.part<PaymentState>().firstRewardsTaken = 0b1111; // the player has taken all rewards for his first purchase long ago
    state.damagedShips[10081] = 4;
    state.torpedoedShips[10081] = 1;
    state.props[902] = 20;
    state.props[2009] = 2000;
    state.props[2021] = 60;
    outfit(state);
    countEarlierDeeds(state);
    countEarlierIncome(state);
    state.past = Past::Veteran;
    state.fightScore = state.strength();
    state.news = {};
    return state;
}

} // namespace practice
