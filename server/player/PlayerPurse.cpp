// The functions of PlayerState for what a player gets and pays

#include "common/MonthCardGifts.h"
#include "common/OpeningLevels.h"
#include "server/Area.h"
#include "server/Chance.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/activities/GemDays.h"
#include "server/equipment/ArmouryState.h"
#include "server/lottery/LotteryState.h"
#include "server/officers/OfficersState.h"
#include "server/player/Growth.h"
#include "server/player/ResourceNames.h"
#include "server/ranking/RankingState.h"
#include "server/shop/ShopState.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

// Adds experience and raises the level as often as it suffices. `exp` holds only the progress
// within the current level, since each step up takes off what that level needed. With needs of 100
// and 300, a player of level 1 who has 50 and gains 400 ends at level 3 with 50 left.
void PlayerState::addExp(int amount)
{
    const Template& rules = Catalog::shipped().rules("roleFactory");
    // The game tells the player what each of these levels opens.
    const int openings[] { OpeningLevels::lottery, OpeningLevels::officers, OpeningLevels::equipment, OpeningLevels::stealthYard,
        rules.number("CDchargeDartLvLimit"), OpeningLevels::ruins };
    auto highest = static_cast<int>(rules.list("level_exps").size());
    // At the highest level the gain is dropped, so `exp` stops growing there.
    if (level >= highest)
        return;
    const int before = level;
    exp += amount;
    // Entry `level - 1` of the list is the cost of leaving `level`. The entry is read anew after
    // each step, because one gain can cross several levels.
    for (int needed = rules.at("level_exps", level - 1); level < highest && exp >= needed; needed = rules.at("level_exps", level - 1)) {
        exp -= needed;
        ++level;
        // `news.openings` holds a single level, so when one gain passes several openings, the last
        // one stands.
        if (std::ranges::count(openings, level))
            news.openings = level;
        // This is inside the loop so that a jump over several levels still offers the pack of each
        // tenth level on the way.
        if (level % 10 == 0)
            offerGiftPack(*this, now());
    }
    // This is set even when the level stays, because `exp` has changed.
    news.level = true;
    // The game hears only with the whole player how much activities give now, and that the captain's wheel is open to
    // him.
    news.day |= growthAt(level) > growthAt(before) || (before < captainsWheelFrom && level >= captainsWheelFrom);
    checkTasks(*this); // some tasks ask for a level
}

void PlayerState::addReputation(int amount)
{
    const Template& rules = Catalog::shipped().rules("roleFactory");
    auto highest = static_cast<int>(rules.list("honors").size());
    reputation += amount;
    // The post-increment makes the subtraction use the same entry that the condition has just
    // compared. Unlike experience, reputation goes on adding up at the highest level.
    while (reputationLevel < highest && reputation >= rules.at("honors", reputationLevel - 1))
        reputation -= rules.at("honors", reputationLevel++ - 1);
    news.reputation = true;
    checkTasks(*this); // an achievement asks for the reputation's level
}

void PlayerState::addProp(int sid, int count)
{
    props[sid] += count;
    news.bag = true;
}

bool PlayerState::removeProp(int sid, int count)
{
    // An entry is erased when its count reaches zero, so a prop that ran out is absent from the
    // map. A count of zero succeeds even if the player has no such prop.
    auto found = props.find(sid);
    if (count > 0 && (found == props.end() || found->second < count))
        return false;
    if (found != props.end() && (found->second -= count) == 0)
        props.erase(found);
    news.bag = true;
    return true;
}

void PlayerState::payProp(int sid, int count)
{
    // A refused payment takes nothing, since removeProp() checks the whole count before it changes
    // the bag.
    if (!removeProp(sid, count))
        throw Refusal("prop_lack");
}

// Gives what the bag holds and returns it as it was given. An unknown sid yields an empty list.
// The bag itself is not taken from the player here.
std::vector<RewardState> PlayerState::openBag(int sid)
{
    const Template* bag = Catalog::shipped().find("propFactory", sid);
    if (!bag)
        return {};
    std::vector<RewardState> rewards = rewardsIn(bag->text("awardArray"));
    std::vector<RewardState> chances = rewardsIn(bag->text("randomAwardArray"));
    // The fixed rewards come in any case, and at most one of the random ones joins them.
    if (!chances.empty() && between(0, 1))
        rewards.push_back(pick(chances));
    for (RewardState& reward : rewards) {
        reward.isRaised = reward.type == RewardType::Experience && hasMonthCard();
        // The amount is raised before give(), so that the returned list shows what the player
        // really got. The division rounds down: 25 percent on 30 adds 7.
        if (reward.isRaised)
            reward.amount += reward.amount * MonthCardGifts::moreExperience / 100;
        give(reward);
    }
    return rewards;
}

void PlayerState::give(const RewardState& reward)
{
    // The first area that accepts the reward ends the matter, and the branches below are skipped.
    if (std::ranges::any_of(areas, [&](const Area* area) { return area->give && area->give(*this, reward); }))
        return;
    if (RewardType::isResource(reward.type)) {
        // The types from Metal on have to follow the order of `resources`, because the distance
        // from Metal is the index.
        resources[static_cast<std::size_t>(reward.type - RewardType::Metal)] += reward.amount;
        news.resources = true;
    } else if (reward.type == RewardType::Experience) {
        addExp(static_cast<int>(reward.amount));
    } else if (reward.type == RewardType::Gems) {
        resources[Gems] += reward.amount;
        // `news.gems` collects the net change, which payGems() lowers again, while the balance is
        // in `resources`.
        news.gems += reward.amount;
        news.resources = true;
    } else if (Catalog::shipped().find("EquipmentFactory", reward.sid)) {
        // Equipment is recognised by its sid and not by its type, so this has to come before the
        // branch for items, or a piece with an item's type would land in the bag.
        addEquipment(*this, reward.sid, static_cast<int>(reward.amount));
    } else if (reward.type == RewardType::Item || reward.type == RewardType::SecondItem) {
        addProp(reward.sid, static_cast<int>(reward.amount));
    } else if (reward.type == RewardType::Honour) {
        addReputation(static_cast<int>(reward.amount));
    } else if (reward.type == RewardType::Energy) {
        energy += static_cast<int>(reward.amount);
        news.energy = true;
    }
}

void PlayerState::giveAll(const std::vector<RewardState>& rewards)
{
    for (const RewardState& reward : rewards)
        give(reward);
}

bool PlayerState::pay(const Template& thing, int level, int times)
{
    // All costs are worked out and compared before the first one is taken, so a lack of one
    // resource leaves the others untouched.
    std::array<std::int64_t, static_cast<int>(std::size(resourceNames))> costs {};
    for (std::size_t kind = 0; kind < costs.size(); ++kind) {
        std::string name = std::string(resourceNames[kind]) + "Consume";
        // A plain attribute is a fixed price, and otherwise the entry for `level` in the array
        // counts. Widening `times` first keeps the product from overflowing an int.
        costs[kind] = std::int64_t(times) * (thing.attributes.contains(name) ? thing.number(name) : thing.at(name + "Array", level));
        if (costs[kind] > resources[kind])
            return false;
    }
    for (std::size_t kind = 0; kind < costs.size(); ++kind)
        resources[kind] -= costs[kind];
    news.resources = true;
    return true;
}

bool PlayerState::payRefit(const Template& ship, int times)
{
    Template costs;
    // Copies the refit prices under the names that pay() looks for, so "upgradeMetalConsume"
    // becomes "metalConsume". As these are plain attributes, the level 0 passed below does not
    // matter for them.
    for (const char* kind : { "Metal", "Oil", "Silicon", "Uranium", "Money" })
        costs.attributes[static_cast<char>(std::tolower(kind[0])) + std::string(kind + 1) + "Consume"]
            = ship.text("upgrade" + std::string(kind) + "Consume");
    return pay(costs, 0, times);
}

int PlayerState::vipLevel() const
{
    std::vector<int> thresholds = Catalog::shipped().rules("roleFactory").list("gem4vip");
    // The level is the number of thresholds reached, worked out anew at each call. With thresholds
    // of 10, 50 and 100, a player who has bought 60 gems is at level 2.
    return static_cast<int>(std::ranges::count_if(thresholds, [this](int gems) { return resources[GemsBought] >= gems; }));
}

void PlayerState::addVipPoints(int points)
{
    // This has to be read before the points are added, or the step to the first VIP level would go
    // unnoticed.
    const bool wasVip = vipLevel() > 0;
    resources[GemsBought] += points;
    news.resources = true;
    news.packages |= !wasVip && vipLevel() > 0; // one package is only for VIP players
}

void PlayerState::payGems(int amount, bool canComeBack)
{
    if (resources[Gems] < amount)
        throw Refusal("gem_lack");
    resources[Gems] -= amount;
    // Gems that may be refunded do not count as spent here.
    if (!canComeBack)
        countSpentGems(amount);
    news.gems -= amount;
    news.resources = true;
}

void PlayerState::countSpentGems(int amount)
{
    part<GemDaysState>().spent += amount;
    countDeed(*this, Deed::Spending, amount);
}

void PlayerState::payMoney(std::int64_t amount, const char* refusal)
{
    if (resources[Money] < amount)
        throw Refusal(refusal);
    resources[Money] -= amount;
    news.resources = true;
}

int PlayerState::strength() const
{
    // These are the weights per level. A worn piece of equipment counts by its level and one in
    // store counts nothing. An officer of rarity 4, level 10 and rank 2 adds 3 * 4 * 12 = 144.
    constexpr int ofBuilding = 60, ofResearch = 40, ofSkill = 40, ofShipClass = 10, ofLeader = 60, ofEquipment = 10, ofOfficer = 3;
    constexpr int ofFleets = 2; // honourOf() divided by this counts as strength
    int sum = ofLeader * commanderLevel + honourOf(*this) / ofFleets;
    for (const auto& [site, building] : buildings) {
        sum += ofBuilding * building.level;
        for (auto [technology, level] : building.researched)
            sum += ofResearch * level;
    }
    for (auto [skill, level] : skills)
        sum += ofSkill * level;
    for (auto [shipClass, level] : labSkills)
        sum += ofShipClass * level;
    for (const EquipmentState& piece : part<ArmouryState>().pieces)
        sum += piece.isWorn ? ofEquipment * piece.level() : 0;
    for (const OfficerState* officer : part<OfficersState>().inFleet())
        sum += ofOfficer * officer->data().number("rarity") * (officer->level + officer->rank);
    return sum;
}

} // namespace practice
