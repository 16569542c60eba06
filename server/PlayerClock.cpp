// How a player's things move with the clock.

#include "client/ClientHelpers.h"
#include "server/Area.h"
#include "server/Battle.h"
#include "server/Growth.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/ShopOffers.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceActs.h"
#include "server/ranking/RankingState.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <random>

namespace practice {

namespace {

// The order is that of the resource indexes. The names are also keys: alone for what mines bring,
// and with "Consume" or "ConsumeArray" for costs.
constexpr const char* outputs[] { "metal", "oil", "silicon", "uranium", "money" };
constexpr int storeType = 10;
constexpr int storageKinds = 5;
// The first of five attributes, one for each resource: 201 for metal up to 205 for money.
constexpr int outputBonus = 201;
constexpr int storageBonus = 214;
constexpr int buildingSpeed = 212;
constexpr int fasterBuilding = 2021; // services
constexpr int automaticBuilding = 501;
constexpr int secondsAMinute = 60;

int typeOf(const BuildingState& building) { return building.data().number("buildType"); }

} // namespace

const Template& BuildingState::data() const
{
    // Stands in for a sid that the catalog does not have, so callers get a template in either
    // case.
    static const Template unknown;
    const Template* found = Catalog::shipped().find("buildingFactory", sid);
    return found ? *found : unknown;
}

// When something changes what a minute brings
int PlayerState::nextDue() const
{
    // The earliest of all ends and helps that wait. advance treats the minutes before it as alike,
    // so anything new that changes output or storage at a certain time has to be counted here.
    int due = nextDueOfAreas(*this);
    // Automatic building may start a job at any full minute, so each one counts as a change: at
    // clock 130 the next is 180.
    if (buildsByItself && services.contains(automaticBuilding))
        due = std::min(due, clock / secondsAMinute * secondsAMinute + secondsAMinute);
    for (const auto& [site, building] : buildings) {
        if (building.endsAt)
            due = std::min(due, building.endsAt);
        if (!building.orders.empty())
            due = std::min(due, building.orders.front().endsAt);
    }
    // A time of 0 marks help that was asked for but will not come, or has come already.
    for (const auto* help : { &jobHelp, &orderHelp })
        for (auto [site, at] : *help)
            if (at)
                due = std::min(due, at);
    for (auto [sid, end] : services)
        due = std::min(due, end);
    // What should have ended earlier is due now; the clock must not run backwards.
    return std::max(due, clock);
}

std::shared_ptr<RealmState> PlayerState::alone() { return std::make_shared<RealmState>(); }

namespace {

// Each level of a building adds to it. What a fight has cost stays lost until it is restored.
void countProsperity(PlayerState& state)
{
    constexpr int worthOfLevel = 20;
    int most = 0;
    for (const auto& [site, building] : state.buildings)
        most += building.level * worthOfLevel;
    if (most == state.mostProsperity)
        return;
    // With 40 of 60 and one level more, most becomes 80 and prosperity 40 + 80 - 60 = 60: the new
    // level counts in full and the 20 lost stay lost.
    state.prosperity = std::clamp(state.prosperity + most - state.mostProsperity, 0, most);
    state.mostProsperity = most;
    state.news.prosperity = true;
}

} // namespace

// Brings the player from his clock to now in steps from one change to the next, so that a long
// absence gives the same as many short calls. Each round first produces for the quiet minutes,
// then ends what is due. What hangs on days or on the present moment comes after the loop.
void PlayerState::advance(int now)
{
    // A player who was never advanced starts now, without income for the time since 1970.
    if (clock == 0)
        clock = now;
    beginAreas(*this, clock);
    for (;;) {
        // At clock 100 with a change due at 400 and now at 1000, last is 360 and 6 - 1 = 5 minutes
        // are produced. The - 1 leaves out a full minute that falls on the change itself: it is
        // produced below, with the new state.
        int due = nextDue();
        // Until then, all minutes are alike.
        if (int last = std::min(due - 1, now) / secondsAMinute * secondsAMinute; last > clock) {
            produce(last / secondsAMinute - clock / secondsAMinute);
            clock = last;
            checkTasks(); // some count resources
        }
        if (due > now)
            break;
        // Once the clock stands on this minute, a further round at the same time must not produce
        // it again.
        bool isMinute = due % secondsAMinute == 0 && due > clock;
        clock = due;
        // Ends come before production, so that a service that stops at this minute no longer adds
        // to it.
        endServices(due); // while the player was away, too
        letFriendsHelp(due);
        finishJobs(due);
        finishOrders(due);
        countProsperity(*this); // mines bring more in a rich port
        advanceAreas(*this, due);
        if (isMinute)
            produce(1);
        else if (nextDue() == due)
            break; // nothing is left that could end now
    }
    // The loop leaves the clock at the last full minute or change; the remaining seconds are made
    // up here.
    clock = std::max(clock, now);
    refillDefence();
    countProsperity(*this);
    startDay(now);
    recover(now);
    if (int day = dayOf(now); day != shopDay)
        startShopDay(day);
    if (offersEndAt <= now) {
        // The offers end at the third midnight from now: with one hour left today, they run for
        // two days and one hour.
        offersEndAt = now + 2 * secondsADay + secondsToMidnight(now); // a new day tells the next ones
        limitedBought.clear();
    }
    if (ruinsEndAt <= now)
        changeRuins(now);
    endServices(now);
    advanceAreas(*this, now);
}

void PlayerState::endServices(int now)
{
    // The test notes the news as it goes, so the flag is set only if a service really ends.
    std::erase_if(services, [this, now](const auto& service) {
        bool hasEnded = service.second <= now;
        news.services |= hasEnded;
        return hasEnded;
    });
}

void PlayerState::finishJobs(int now)
{
    // Compared after the loop: if a crew has come free, automatic building may use it at once.
    const int before = runningJobs();
    for (auto& [site, building] : buildings) {
        if (!building.endsAt || building.endsAt > now)
            continue;
        // Read before the level rises, so the step from level 3 to 4 uses entry 3, as its time and
        // price did in startJob.
        addExp(building.data().at("expRewardArray", building.level));
        if (++building.level > 1) // the first is a new building
            ++deeds[static_cast<int>(Deed::Upgrade)];
        building.endsAt = building.seconds = 0;
        // Without this, askForHelp would find the old entry and not ask for the next job at this
        // site.
        jobHelp.erase(site);
        news.sites.insert(site);
        news.resources = true;
        if (building.level == 1)
            giveFirstTasks();
    }
    if (runningJobs() < before)
        buildByItself();
    checkTasks();
}

void PlayerState::finishOrders(int now)
{
    for (auto& [site, building] : buildings)
        while (!building.orders.empty() && building.orders.front().endsAt <= now) {
            // A copy, because the entry is erased before its values are used.
            Order order = building.orders.front();
            building.orders.erase(building.orders.begin());
            orderHelp.erase(site);
            if (building.isA("technologyBuilding")) {
                ++building.researched[order.sid];
                ++deeds[static_cast<int>(Deed::Research)];
            } else if (const Template* made = Catalog::shipped().find("propFactory", order.sid); made && made->kind == "ship") {
                ships[order.sid] += order.count;
                if (building.sid != BuildingState::RefitYard) // whose ships were built before
                    deeds[static_cast<int>(Deed::Ship)] += order.count;
                news.troops = true;
            } else {
                addProp(order.sid, order.count);
                deeds[static_cast<int>(Deed::Item)] += order.count;
            }
            // The next order starts when this one ended, not now. If one ended at 100 and the next
            // takes 30, it ends at 130, and the loop finishes it too when now is 200.
            if (!building.orders.empty())
                building.orders.front().endsAt = order.endsAt + building.orders.front().seconds;
            news.sites.insert(site);
        }
    checkTasks();
}

// Adds up, in percent, all that raises one attribute: research, skills, services, chapters, the
// port's prosperity and the areas. Nothing is stored, so a change in any of them counts from the
// next call on.
int PlayerState::bonus(int attribute) const
{
    const Catalog& catalog = Catalog::shipped();
    int percent = 0;
    auto add = [&](const Template* source, const char* target, int value) {
        // Sources with another type in either field are left out; a missing template adds nothing.
        if (source && source->number("attrType") == 0 && source->number("attributeType") == 0) {
            std::vector<int> attributes = source->list(target);
            // An attribute that a source lists twice gets the value twice.
            percent += static_cast<int>(std::ranges::count(attributes, attribute)) * value;
        }
    };
    for (const auto& [site, building] : buildings)
        for (auto [sid, reached] : building.researched)
            if (const Template* technology = catalog.find("technologyFactory", sid))
                add(technology, "baseType", technology->at("value", reached - 1));
    for (auto [sid, reached] : skillsFor(*this))
        if (const Template* skill = catalog.find("skillFactory", sid))
            add(skill, "skillBaseType", skill->at("value", reached));
    for (const auto& [sid, end] : services)
        if (const Template* service = catalog.find("serviceFactory", sid)) {
            add(service, "baseType", service->number("value"));
            if (const Template* skill = catalog.find("skillFactory", service->number("skillId")))
                add(skill, "skillBaseType", skill->at("value", 0));
        }
    for (auto [sid, reached] : chapterBuffs)
        if (const Template* buff = catalog.find("serviceFactory", sid))
            add(buff, "baseType", buff->at("value", reached - 1));
    auto levelOfPort = [&](const char* table) {
        std::vector<int> thresholds = catalog.rules("roleFactory").list(table);
        // Counts the thresholds reached: with 0, 100 and 300 and a prosperity of 150 the level is
        // 2, which reads entry 1.
        return static_cast<int>(std::ranges::count_if(thresholds, [this](int threshold) { return threshold <= prosperity; }));
    };
    const Template& rules = catalog.rules("serviceFactory");
    if (const Template* buff = catalog.find("serviceFactory", rules.number("boomProductBuffSid")))
        add(buff, "baseType", buff->at("value", levelOfPort("boomProductBuffLevelArray") - 1));
    if (const Template* buff
        = catalog.find("serviceFactory", rules.at("boomFightBuffSidArray", levelOfPort("boomFightBuffLevelArray") - 1)))
        add(buff, "baseType", buff->number("value"));
    for (const Area* area : areas)
        if (area->bonus)
            percent += area->bonus(*this, attribute);
    return percent;
}

// Rounds up: a card with one second left still counts one day, an ended one 0.
int PlayerState::monthCardDays(int now) const { return (std::max(monthCardEndsAt - now, 0) + secondsADay - 1) / secondsADay; }

int PlayerState::runningValue(int service) const
{
    auto running = services.find(service);
    // A service can have run out without having been erased yet, so its end is checked against the
    // clock.
    const Template* data
        = running == services.end() || running->second <= clock ? nullptr : Catalog::shipped().find("serviceFactory", service);
    return data ? data->number("value") : 0;
}

// By spies, who make everything in the port go worse
int PlayerState::sabotage() const
{
    // The value of 2044 replaces that of 2031; the two are not added.
    int great = runningValue(2044);
    return great ? great : runningValue(2031);
}

// The two shares work one after the other: 100 seconds with a card and a service of 20 become 75,
// and a spies' service of 10 then makes 67.5, rounded up to 68. The result is at least 1, so a job
// never ends at the moment it starts.
int PlayerState::shortened(float seconds, int service) const
{
    constexpr float cardShare = 0.05f;
    constexpr int fasterShips = 2022;
    constexpr int ofSpies = 20; // from a service to that which one's own spies bring, and which works on what is left
    float share = (hasMonthCard() ? cardShare : 0) + static_cast<float>(runningValue(service)) / 100;
    if (service == fasterShips)
        share += static_cast<float>(sabotage()) / 100;
    // The service's number plus 20: for 2021 it is 2041.
    float late = static_cast<float>(runningValue(service + ofSpies)) / 100;
    return std::max(1, static_cast<int>(std::ceil(std::ceil(std::ceil(seconds) * (1 - share)) * (1 - late))));
}

std::int64_t PlayerState::capacity(int resource) const
{
    const Template& rules = Catalog::shipped().rules("buildingFactory");
    std::int64_t total = 0;
    for (const auto& [site, building] : buildings) {
        if (building.isA("commandCenter"))
            total += rules.at("commandCapacity", building.level - 1);
        else if (typeOf(building) == storeType || typeOf(building) == resource + 1)
            total += building.level ? building.data().at("capacity", building.level - 1) : 0;
    }
    return total + total * bonus(storageBonus) / 100;
}

// Only stores protect, not mines or the command centre. With 1000 in stock and 400 protected, half
// of the other 600 can be taken: 300.
std::int64_t PlayerState::loot(int resource) const
{
    constexpr int share = 2; // one of so many
    std::int64_t kept = 0;
    for (const auto& [site, building] : buildings)
        if (typeOf(building) == storeType && building.level)
            kept += building.data().at("capacity", building.level - 1);
    kept += kept * bonus(storageBonus) / 100;
    return std::max<std::int64_t>(resources[static_cast<std::size_t>(resource)] - kept, 0) / share;
}

void PlayerState::askForHelp(int site, bool withOrder)
{
    constexpr int friendsNeed = 8;
    // try_emplace asks once for a site until the entry is erased. The entry is kept as 0 when
    // nobody could be asked, so a second call does not ask again.
    if (auto [help, isNew] = (withOrder ? orderHelp : jobHelp).try_emplace(site); isNew)
        help->second = askFriends(*this, site, withOrder) ? client::currentTimeSeconds() + friendsNeed : 0;
}

void PlayerState::beHelped(int site, bool withOrder, const std::string& helper)
{
    beHelped(site, withOrder, helper, client::currentTimeSeconds());
}

// Each takes a part of the whole time off, but for the last second: what ends is told in its own way.
void PlayerState::beHelped(int site, bool withOrder, const std::string& helper, int now)
{
    constexpr int share = 50; // one of so many
    auto found = buildings.find(site);
    if (found == buildings.end() || (withOrder ? found->second.orders.empty() : !found->second.endsAt))
        return; // it has ended meanwhile
    BuildingState& building = found->second;
    int& end = withOrder ? building.orders.front().endsAt : building.endsAt;
    int& seconds = withOrder ? building.orders.front().seconds : building.seconds;
    // 7200 seconds lose 144; 1200 would lose 24, but at least a minute is taken while enough is
    // left. The - 1 keeps the last second, and a job already past its end loses nothing.
    int less = std::clamp(end - now - 1, 0, std::max(seconds / share, secondsAMinute));
    end -= less;
    // The whole time shrinks as well, so the next helper's part is reckoned from what is left of
    // it.
    seconds -= less;
    (withOrder ? news.helpedOrders : news.helpedJobs)[site] = helper;
}

void PlayerState::letFriendsHelp(int now)
{
    for (bool withOrder : { false, true })
        for (auto& [site, at] : withOrder ? orderHelp : jobHelp)
            if (at && at <= now) {
                // Set to 0 and not erased: nextDue passes over it, and askForHelp still sees that
                // this site has asked.
                at = 0;
                beHelped(site, withOrder, helpingFriend(*this), now);
            }
}

// Returns null when the job has started, or else the key of the refusal. pay is the last check
// because it takes the resources: every refusal before it leaves the player as he was.
const char* PlayerState::startJob(int site, BuildingState& building, int now)
{
    const Template& data = building.data();
    if (building.endsAt)
        return "work_in_progress";
    if (building.level >= data.number("maxLevel"))
        return "not_now";
    if (runningJobs() >= buildQueues)
        return "build_deque_prompt";
    // Other buildings can reach the command centre's level but not pass it; the centre itself has
    // only its own maximum.
    if (!building.isA("commandCenter") && commandLevel() <= building.level)
        return "commandCenter_too_low";
    if (!pay(data, building.level, 1))
        return "not_enough_resources";
    // A bonus of 50 divides the time by 1.5, so 600 seconds become 400 before the card and the
    // services shorten them further.
    building.seconds
        = shortened(static_cast<float>(data.at("timeConsumeArray", building.level)) / (1 + static_cast<float>(bonus(buildingSpeed)) / 100),
            fasterBuilding);
    building.endsAt = now + building.seconds;
    news.sites.insert(site);
    return nullptr;
}

// The lowest ones that can be built up, as long as a crew is free
void PlayerState::buildByItself()
{
    if (!buildsByItself || !services.contains(automaticBuilding))
        return;
    // A pair sorts by level first and by site among equals, so the lowest buildings get the crews
    // and the resources first.
    std::vector<std::pair<int, int>> levels;
    for (const auto& [site, building] : buildings)
        levels.emplace_back(building.level, site);
    std::ranges::sort(levels);
    for (auto [level, site] : levels)
        startJob(site, buildings.at(site), clock);
}

void PlayerState::produce(int minutes)
{
    // Jobs are started and paid before the income of these minutes is added.
    buildByItself();
    const Template& rules = Catalog::shipped().rules("buildingFactory");
    for (int kind = 0; kind < storageKinds; ++kind) {
        // Storage and bonus are worked out once for all the minutes, which is right only while
        // nothing changes in between. advance sees to that.
        std::int64_t most = capacity(kind);
        int more = bonus(outputBonus + kind) + sabotage();
        for (const auto& [site, building] : buildings) {
            int output = 0;
            if (building.isA("commandCenter")) {
                // The command centre brings a little of everything, without the bonus.
                output = rules.at("commandProduce", building.level - 1);
            } else if (typeOf(building) == kind + 1) {
                output = rules.at(outputs[kind], building.level - 1);
                // 30 a minute with 25 percent more becomes 37, as the fraction is dropped.
                output += output * more / 100;
            }
            std::int64_t& stock = resources[static_cast<std::size_t>(kind)];
            // Rewards can lift the stock above the capacity. It then stays as it is: nothing is
            // added and nothing taken away.
            if (stock >= most)
                continue;
            std::int64_t gain = std::min(std::int64_t(output) * minutes, most - stock);
            stock += gain;
            // Only what found room counts as earned.
            earned[static_cast<std::size_t>(kind)] += gain;
        }
    }
}

void PlayerState::recover(int now)
{
    while (energy < mostEnergy && energyAt <= now) {
        ++energy;
        // Moves on from the time that was due, not from now, so a late call neither loses nor
        // delays a point.
        energyAt += secondsForEnergy;
        news.energy = true;
    }
}

void PlayerState::addExp(int amount)
{
    constexpr int openings[] { 5, 10, 20, 25, 30, 50 }; // the game has a word to say about what each brings
    const Template& rules = Catalog::shipped().rules("roleFactory");
    // The highest level is the number of entries; from there on experience adds up without a rise.
    auto highest = static_cast<int>(rules.list("level_exps").size());
    const int before = level;
    exp += amount;
    // Entry level - 1 is what the next level needs. With 10, 20, 40 and 35 points at level 1, 10
    // and then 20 are taken, and level 3 starts with 5.
    for (int needed = rules.at("level_exps", level - 1); level < highest && exp >= needed; needed = rules.at("level_exps", level - 1)) {
        exp -= needed;
        ++level;
        if (std::ranges::count(openings, level))
            news.openings = level;
        if (level % 10 == 0)
            offerGiftPack(client::currentTimeSeconds());
    }
    // Told even without a new level, because the experience has changed.
    news.level = true;
    // Only the whole player tells what the activities give now, and that he has a wheel of his own.
    news.day |= growthAt(level) > growthAt(before) || (before < captainsWheelFrom && level >= captainsWheelFrom);
    checkTasks(); // some ask for a level
}

void PlayerState::offerGiftPack(int now)
{
    constexpr int bags = 9650; // one for each ten levels
    constexpr int days = 2;
    // Level 34 gives 9653. Levels below 10 use the first bag and those above 100 the tenth.
    giftPack = bags + std::clamp(level / 10, 1, 10);
    giftPackLevel = level;
    giftPackEndsAt = now + days * secondsADay;
    news.giftPack = true;
}

void PlayerState::giveGiftPack(int now)
{
    if (giftPack == 0 || giftPackEndsAt <= now)
        return;
    for (const RewardState& reward : rewardsIn(Catalog::shipped().find("propFactory", giftPack)->text("awardArray")))
        if (reward.type != RewardType::Gems)
            give(reward);
    // Setting it to 0 keeps the pack from being given twice.
    news.soldGiftPack = std::exchange(giftPack, 0);
}

void PlayerState::addProp(int sid, int count)
{
    props[sid] += count;
    news.bag = true;
}

// Others hold the ruins now.
void PlayerState::changeRuins(int now)
{
    constexpr int period = 3 * secondsADay;
    constexpr int firstRuins = 101;
    ruinsEndAt = now + period;
    // The shift drops two bits, so the value always fits a positive int.
    ruinsSeed = static_cast<int>(std::random_device {}() >> 2);
    ruinsChests.clear();
    // Forgets the points from 101 on and keeps those below.
    beatenPoints.erase(beatenPoints.lower_bound(firstRuins), beatenPoints.end());
}

std::vector<RewardState> PlayerState::openBag(int sid)
{
    static std::mt19937 random(std::random_device {}());
    const Template* bag = Catalog::shipped().find("propFactory", sid);
    if (!bag)
        return {};
    std::vector<RewardState> rewards = rewardsIn(bag->text("awardArray"));
    std::vector<RewardState> chances = rewardsIn(bag->text("randomAwardArray"));
    // In about half the cases one more reward comes, each in the list being equally likely.
    if (!chances.empty() && random() % 2)
        rewards.push_back(chances[random() % chances.size()]);
    for (RewardState& reward : rewards) {
        constexpr int more = 5; // percent
        reward.isRaised = reward.type == RewardType::Experience && hasMonthCard();
        // 200 points become 210.
        if (reward.isRaised)
            reward.amount += reward.amount * more / 100;
        give(reward);
    }
    return rewards;
}

// Puts a reward where its kind belongs. The areas are asked first, and the first one that takes it
// ends the matter, so nothing is given twice.
void PlayerState::give(const RewardState& reward)
{
    if (std::ranges::any_of(areas, [&](const Area* area) { return area->give && area->give(*this, reward); }))
        return;
    if (RewardType::isResource(reward.type)) {
        resources[static_cast<std::size_t>(reward.type - RewardType::Metal)] += reward.amount;
        news.resources = true;
    } else if (reward.type == RewardType::Experience) {
        addExp(static_cast<int>(reward.amount));
    } else if (reward.type == RewardType::Gems) {
        resources[Gems] += reward.amount;
        news.gems += reward.amount;
        // Equipment is known by its sid alone, so this test has to stand before those for items,
        // or a piece would land in the bag.
        news.resources = true;
    } else if (Catalog::shipped().find("EquipmentFactory", reward.sid)) {
        addEquipment(reward.sid, static_cast<int>(reward.amount));
    } else if (reward.type == RewardType::Item || reward.type == RewardType::SecondItem) {
        addProp(reward.sid, static_cast<int>(reward.amount));
    } else if (reward.type == RewardType::Honour) {
        addReputation(static_cast<int>(reward.amount));
    } else if (reward.type == RewardType::Energy) {
        // Not limited to mostEnergy; recover adds nothing until the player is below it again.
        energy += static_cast<int>(reward.amount);
        news.energy = true;
    }
}

bool PlayerState::pay(const Template& thing, int level, int times)
{
    std::array<std::int64_t, storageKinds> costs {};
    // All five costs are checked before any is taken, so a refusal leaves the stock whole.
    for (std::size_t kind = 0; kind < costs.size(); ++kind) {
        std::string name = std::string(outputs[kind]) + "Consume";
        // A thing has either one price under the plain name or a list for each level; the plain
        // one wins, and the level is then not used.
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
    // Makes a template that pay can read: "upgradeMetalConsume" of the ship becomes
    // "metalConsume". Since all five plain names are there, the level 0 given below is never
    // looked at.
    Template costs;
    for (const char* kind : { "Metal", "Oil", "Silicon", "Uranium", "Money" })
        costs.attributes[static_cast<char>(std::tolower(kind[0])) + std::string(kind + 1) + "Consume"]
            = ship.text("upgrade" + std::string(kind) + "Consume");
    return pay(costs, 0, times);
}

int PlayerState::vipLevel() const
{
    // The number of thresholds reached: with 10, 50 and 100, 60 gems bought make level 2.
    std::vector<int> thresholds = Catalog::shipped().rules("roleFactory").list("gem4vip");
    return static_cast<int>(std::ranges::count_if(thresholds, [this](int gems) { return resources[GemsBought] >= gems; }));
}

void PlayerState::addVipPoints(int points)
{
    // Read before the points are added, so that only the step from no VIP to VIP sets the news.
    const bool wasVip = vipLevel() > 0;
    resources[GemsBought] += points;
    news.resources = true;
    news.packages |= !wasVip && vipLevel() > 0; // one is for VIP players only
}

bool PlayerState::payGems(int amount)
{
    if (resources[Gems] < amount)
        return false;
    resources[Gems] -= amount;
    gemDays.spent += amount;
    deeds[static_cast<int>(Deed::Spending)] += amount;
    news.gems -= amount;
    news.resources = true;
    return true;
}

int PlayerState::strength() const
{
    constexpr int ofBuilding = 60, ofResearch = 40, ofSkill = 40, ofShipClass = 10, ofLeader = 60, ofEquipment = 10, ofOfficer = 3;
    constexpr int ofFleets = 2; // one of so many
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
    for (const EquipmentState& piece : equipment)
        sum += piece.isWorn ? ofEquipment * piece.level() : 0;
    for (const OfficerState* officer : officers.inFleet())
        sum += ofOfficer * officer->data().number("rarity") * (officer->level + officer->rank);
    return sum;
}

void PlayerState::startShopDay(int day)
{
    // Must be compared before shopDay takes the new day at the end.
    bool isNewWeek = weekOfDay(day) != weekOfDay(shopDay);
    // Packages with a sid below firstWeekly can be bought again each day, the others only from a
    // new week on.
    std::erase_if(packagesBought, [isNewWeek](const auto& package) { return isNewWeek || package.first < firstWeekly; });
    discountsBought.clear();
    hasFreePackage = true;
    // A player whose shop has had no day yet is not told of a change.
    news.discounts = news.packages = shopDay != 0;
    shopDay = day;
}

const std::set<int>& PlayerState::salesItems() const
{
    constexpr int threeDays = 3 * secondsADay;
    // The choice hangs only on the end of the offers, so it stays the same while they run.
    return offerSales[static_cast<std::size_t>(offersEndAt / threeDays) % std::size(offerSales)];
}

const std::map<int, int>& PlayerState::discounts() const
{
    return dailyDiscounts[static_cast<std::size_t>(shopDay) % std::size(dailyDiscounts)];
}

int PlayerState::priceOf(int sid) const
{
    const Template* prop = Catalog::shipped().find("propFactory", sid);
    auto isLimited = limitedOffers.find(sid);
    auto bought = limitedBought.find(sid);
    // A price of 0 means that it cannot be bought: the item is unknown, or the player has used up
    // its limited number.
    if (!prop || (isLimited != limitedOffers.end() && bought != limitedBought.end() && bought->second >= isLimited->second))
        return 0;
    return salesItems().contains(sid) ? practice::priceOf(Good { sid }.content(), saleShare) : prop->number("gemCost");
}

bool PlayerState::removeProp(int sid, int count)
{
    auto found = props.find(sid);
    // Taking 0 succeeds even if the player has none.
    if (count > 0 && (found == props.end() || found->second < count))
        return false;
    if (found != props.end() && (found->second -= count) == 0)
        props.erase(found);
    news.bag = true;
    return true;
}

int PlayerState::commandLevel() const
{
    auto centre = buildings.find(0);
    return centre == buildings.end() ? 0 : centre->second.level;
}

int PlayerState::highestLevel(int buildingType) const
{
    int highest = 0;
    // The argument is compared with the building's sid, not with the buildType that typeOf reads.
    for (const auto& [site, building] : buildings)
        if (building.sid == buildingType)
            highest = std::max(highest, building.level);
    return highest;
}

int PlayerState::runningJobs() const
{
    return static_cast<int>(std::ranges::count_if(buildings, [](const auto& entry) { return entry.second.endsAt != 0; }));
}

bool PlayerState::hasShips(const std::vector<FleetState>& fleet) const
{
    // Stacks of one kind are added first: two stacks of 30 need 60 ships, though each alone might
    // be covered by 40. Ships in the defence count as well as idle ones.
    std::map<int, int> wanted;
    for (const FleetState& stack : fleet)
        wanted[stack.sid] += stack.count;
    return std::ranges::all_of(wanted, [this](const auto& entry) {
        int count = ships.contains(entry.first) ? ships.at(entry.first) : 0;
        for (const FleetState& stack : defence)
            count += stack.sid == entry.first ? stack.count : 0;
        return count >= entry.second;
    });
}

// Sends idle ships to a place of the defence, up to the number that the player wants there.
void PlayerState::post(int sid, const FleetState& wanted)
{
    auto place = std::ranges::find(defence, wanted.slot, &FleetState::slot);
    // With 20 wanted, 15 in place and 3 idle, 3 are added. An entry may stay behind with 0 ships;
    // refillDefence clears those at its end.
    int missing = wanted.count - (place == defence.end() ? 0 : place->count);
    auto idle = ships.find(sid);
    int added = idle == ships.end() ? 0 : std::min(missing, idle->second);
    if (added <= 0)
        return;
    idle->second -= added;
    if (place == defence.end())
        defence.push_back({ sid, added, wanted.slot });
    else
        place->count += added;
    news.troops = news.defence = true;
}

int PlayerState::bestIdleShip() const
{
    std::pair<double, int> best;
    // The product of attack and life decides, and the higher sid among equals. Without an idle
    // ship the result is 0.
    for (auto [sid, count] : ships)
        if (const Template* ship = Catalog::shipped().find("propFactory", sid); ship && count > 0 && !isStealthShip(sid))
            best = std::max(best, { ship->fraction("attack") * ship->fraction("life"), sid });
    return best.second;
}

void PlayerState::refillDefence()
{
    constexpr int autoDefence = 1 << 0;
    if (!(options & autoDefence))
        return;
    auto placeOf = [this](const FleetState& wanted) { return std::ranges::find(defence, wanted.slot, &FleetState::slot); };
    for (const FleetState& wanted : guard) {
        auto place = placeOf(wanted);
        if (place != defence.end() && place->sid != wanted.sid) {
            auto own = ships.find(wanted.sid);
            if (own == ships.end() || own->second < place->count)
                continue;
            ships[place->sid] += place->count;
            defence.erase(place);
        }
        post(wanted.sid, wanted);
    }
    // Others hold a place until its own ships are back.
    for (const FleetState& wanted : guard)
        if (placeOf(wanted) == defence.end())
            post(bestIdleShip(), wanted);
    std::erase_if(ships, [](const auto& entry) { return entry.second == 0; });
}

bool PlayerState::takeShips(const std::vector<FleetState>& fleet)
{
    // Checked for the whole fleet first, so either all its ships are taken or none.
    if (!hasShips(fleet))
        return false;
    for (const FleetState& taken : fleet) {
        int count = taken.count;
        auto take = [&count](int& from) {
            int part = std::min(from, count);
            from -= part;
            count -= part;
        };
        // Idle ships go first, then those in the defence: 50 taken from 30 idle and 40 posted
        // leave 20 posted. A kind without idle ships gets an empty entry here, which is erased
        // below.
        take(ships[taken.sid]);
        for (FleetState& stack : defence)
            if (stack.sid == taken.sid)
                take(stack.count);
    }
    std::erase_if(ships, [](const auto& entry) { return entry.second == 0; });
    std::erase_if(defence, [](const FleetState& stack) { return stack.count == 0; });
    news.troops = news.defence = true;
    return true;
}

void PlayerState::returnShips(const std::vector<FleetState>& fleet)
{
    for (const FleetState& stack : fleet)
        if (stack.count > 0)
            ships[stack.sid] += stack.count;
    news.troops = true;
}

void PlayerState::damageShips(const std::map<int, int>& lost)
{
    constexpr int torpedoShare = 5; // one of so many
    int rate = Catalog::shipped().find("islandFactory", 1)->at("repairRate", commandLevel());
    for (auto [sid, count] : lost) {
        // Rounds up: 30 lost at a rate of 50 make 15, of which 3 count as torpedoed and 12 as
        // damaged. 7 lost make 4, too few for a torpedoed one.
        int repairable = (count * rate + 99) / 100;
        if (int hit = repairable / torpedoShare; hit > 0)
            torpedoedShips[sid] += hit;
        if (int rest = repairable - repairable / torpedoShare; rest > 0)
            damagedShips[sid] += rest;
    }
    news.damagedShips = true;
}

bool PlayerState::isStealthShip(int sid)
{
    constexpr int stealth = 16;
    const Template* ship = Catalog::shipped().find("propFactory", sid);
    return ship && ship->kind == "ship" && ship->number("type") == stealth;
}

VoyageState* PlayerState::findVoyage(int id)
{
    auto found = std::ranges::find(voyages, id, &VoyageState::id);
    return found == voyages.end() ? nullptr : &*found;
}

// The common start of all the players made below: stocks from the rules, the first point of the
// campaign and a command centre of level 1.
PlayerState PlayerState::fromData(int now)
{
    PlayerState state;
    state.clock = now;
    for (const auto& [sid, data] : Catalog::shipped().all("roleFactory")) {
        if (data.kind != "player")
            continue;
        // Each place is an index into resources, so the order must stay that of the Resource
        // values.
        static constexpr const char* names[] = { "metal", "oil", "silicon", "uranium", "money", "gemNum", "maxGemNum" };
        for (std::size_t i = 0; i < std::size(names); ++i)
            state.resources[i] = data.number(names[i]);
    }
    for (const auto& [sid, data] : Catalog::shipped().all("checkPointFactory"))
        if (data.kind == "checkPoint" && data.number("chapter") == 1 && data.number("prevPoint") == 0)
            state.currentPoint = sid;
    // Site 0 is the command centre's: commandLevel reads it there.
    state.buildings[0] = { 7, 1 };
    return state;
}

PlayerState PlayerState::newcomer(int now)
{
    PlayerState state = fromData(now);
    state.isCreated = false;
    state.reinforcementsAt = now + 60;
    state.reinforcements = rewardsIn("1,2000:2,2000:5,5000:7,50:8,2021,3:8,2041,2");
    state.addFirstMails(now);
    state.startDay(now);
    countProsperity(state);
    state.fightScore = state.strength();
    state.news = {}; // the game hears of all that as it logs in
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
    countProsperity(state);
    // Taken off after the count: the 28 levels make 560 the most, and later counts keep the 160
    // missing.
    state.prosperity -= 160; // lost in a fight
    // Fills half of what the buildings above can hold, so it has to come after them.
    state.fillStores(2);
    state.resources[Gems] = 1000;
    state.resources[GemsBought] = 50; // VIP 1
    state.resources[HonourCoins] = 120;
    state.ships = { { 10001, 40 }, { 10002, 12 } };
    state.damagedShips = { { 10001, 6 } };
    state.torpedoedShips = { { 10001, 2 } };
    state.addFirstMails(now);
    state.props = { { 2021, 5 }, { 2041, 3 }, { 2009, 60 }, { 2018, 2 }, { 2051, 4 }, { 1101, 3 }, { 4001, 12 }, { 900, 1 }, { 1005, 1 },
        { 3001, 1 } };
    for (int sid : { 40601, 40201, 40301, 40702, 40801, 43001 })
        state.finishedTasks.insert(sid);
    state.startDay(now);
    state.offerGiftPack(now);
    state.countEarlierDeeds();
    state.countEarlierIncome();
    state.past = Past::Settled;
    state.fightScore = state.strength();
    state.news = {}; // the game hears of all that as it logs in
    return state;
}

int PlayerState::starsOf(int point) const
{
    const Template* data = Catalog::shipped().find("checkPointFactory", point);
    auto marks = stars.find(data ? data->number("chapter") : 0);
    // Each point has two bits in its chapter's number: from 0b1110, index 0 reads 2 stars and
    // index 1 reads 3.
    return marks == stars.end() ? 0 : marks->second >> 2 * data->number("index") & 3;
}

namespace {

// How many ships wait at a point of the campaign. Hundreds of strangers have won there, so they are counted once.
int enemiesAt(int point)
{
    static const std::map<int, int> all = [] {
        std::map<int, int> counts;
        // Every entry of the table gets a count, even if it stays 0, so at() finds each point of
        // the catalog.
        for (const auto& [sid, data] : Catalog::shipped().all("checkPointFactory"))
            if (int& count = counts[sid]; data.kind == "checkPoint")
                for (const ShipStack& ships : BattleSide::troops(data.list("troopArray")))
                    count += ships.count;
        return counts;
    }();
    return all.at(point);
}

} // namespace

// All that lower levels may fight for, with every star and what those bring
void PlayerState::winCampaign()
{
    constexpr int allStars = 3;
    std::map<int, int> won;
    auto find = [](int point) { return Catalog::shipped().find("checkPointFactory", point); };
    // Stops at a point whose level limit the player has not passed, or after the last one, which
    // stays the current point.
    for (const Template* point = find(currentPoint); point && point->number("levelLimit") < level; point = find(currentPoint)) {
        int chapter = point->number("chapter");
        // Sets both bits of the point and keeps the others: index 2 adds 3 << 4 = 48.
        stars[chapter]
            = static_cast<int>(static_cast<unsigned>(stars[chapter]) | static_cast<unsigned>(allStars) << 2 * point->number("index"));
        won[chapter] += allStars;
        deeds[static_cast<int>(Deed::Sinking)] += enemiesAt(currentPoint);
        int next = point->number("nextPoint");
        if (!next)
            break;
        currentPoint = next;
    }
    for (const auto& [sid, data] : Catalog::shipped().all("serviceFactory"))
        if (data.kind == "chapterService")
            if (auto steps = std::ranges::count_if(data.list("star"), [&](int needed) { return needed <= won[data.number("chapter")]; }))
                chapterBuffs[sid] = static_cast<int>(steps);
}

// Takes as earned what lies in store plus what the building levels have cost. It sets the sums
// anew, so it can be called again after the stocks or buildings have changed, and has to be.
void PlayerState::countEarlierIncome()
{
    for (std::size_t kind = 0; kind < earned.size(); ++kind) {
        earned[kind] = resources[kind];
        for (const auto& [site, building] : buildings)
            for (int level = 0; level < building.level; ++level)
                earned[kind] += building.data().at(std::string(outputs[kind]) + "ConsumeArray", level);
    }
}

// Lifts a player to a level with what goes with it. The order matters: skills and campaign depend
// on the level, and the stores are filled after buildings, skills and chapter buffs, which all add
// to their capacity.
void PlayerState::rise(int now, int toLevel, int toRank, int buildingLevel)
{
    constexpr int researchCentre = 8;
    constexpr int commandersSkills = 2000; // end before this sid
    constexpr int share = 2; // of the skill levels that are open to him, one of so many
    level = toLevel;
    rank = toRank;
    for (auto& [site, building] : buildings)
        building.level = std::max(building.level, buildingLevel);
    reputationLevel = std::max(highestLevel(researchCentre), 1);
    // Half of the open levels are learnt: with 1, 5, 10 and 15 required, level 12 opens three and
    // gives one. A skill with fewer than two open is left out.
    for (const auto& [sid, skill] : Catalog::shipped().all("skillFactory"))
        if (auto open = std::ranges::count_if(skill.list("levelRequire"), [&](int least) { return least <= level; });
            sid < commandersSkills && open >= share)
            skills[sid] = static_cast<int>(open) / share;
    winCampaign();
    claimFulfilledTasks();
    countProsperity(*this);
    fillStores();
    offerGiftPack(now);
}

void PlayerState::fillStores(int share)
{
    // Sets the stocks and does not add to them, so what was there before is replaced.
    for (Resource kind : { Metal, Oil, Silicon, Uranium, Money })
        resources[static_cast<std::size_t>(kind)] = capacity(kind) / share;
}

namespace {
constexpr int partOfStores = 4; // is full, one of so many: beside full ones no reward counts
}

PlayerState PlayerState::captain(int now)
{
    constexpr int commandLevel = 15, lowestLevel = 11; // he has something to build
    PlayerState state = settled(now);
    state.ships = { { 10004, 300 }, { 10014, 200 }, { 10024, 100 } };
    for (int site : { 0, 1, 2, 10 })
        state.buildings[site].level = commandLevel;
    // Sites 17, 16, 15 and 3 get levels 11, 12, 13 and 14, all below the command centre's 15, so
    // startJob can still raise them.
    for (int level = lowestLevel; int site : { 17, 16, 15, 3 })
        state.buildings[site].level = level++;
    state.rise(now, 25, 5, lowestLevel);
    // rise has filled the stores as well; this brings them down to a quarter.
    state.fillStores(partOfStores);
    for (auto [sid, count] : { std::pair { 40111, 2 }, { 40121, 1 }, { 40211, 1 }, { 41101, 30 }, { 41102, 6 }, { 41201, 10 } })
        state.addEquipment(sid, count);
    // settled has counted these already, but for the smaller player he was then.
    state.countEarlierDeeds();
    state.countEarlierIncome();
    state.past = Past::Captain;
    state.fightScore = state.strength();
    state.news = {}; // the game hears of all that as it logs in
    return state;
}

PlayerState PlayerState::veteran(int now)
{
    constexpr int shipClasses = 4;
    constexpr int newestModel = 9;
    constexpr int researched = 20;
    PlayerState state = settled(now);
    // Only the kinds are set here: rise lifts every building to at least 25, and the centre keeps
    // its 30.
    state.buildings[5].sid = 9;
    state.buildings[12].sid = 14;
    state.buildings[13].sid = 15;
    state.buildings[45].sid = 4;
    state.buildings[0].level = 30;
    for (const auto& [sid, technology] : Catalog::shipped().all("technologyFactory"))
        if (technology.number("attributeType"))
            state.buildings[2].researched[sid] = researched;
    for (int shipClass = 0; shipClass < shipClasses; ++shipClass)
        state.ships[10000 + 10 * shipClass + newestModel] = 2000;
    state.ships[10007] = 20; // for a flagship
    state.ships[10081] = 12;
    state.ships[10082] = 5;
    state.rise(now, 70, 12, 25);
    state.fillStores(partOfStores);
    state.resources[Gems] = 50000;
    state.resources[GemsBought] = 10000;
    // All four bits are set, so noteFirst does nothing when he buys again.
    state.firstRewardsTaken = 0b1111; // that his first purchase brought, long ago
    state.damagedShips[10081] = 4;
    state.torpedoedShips[10081] = 1;
    state.props[902] = 20;
    state.props[2009] = 2000;
    state.props[2021] = 60;
    state.outfit();
    state.countEarlierDeeds();
    state.countEarlierIncome();
    state.past = Past::Veteran;
    state.fightScore = state.strength();
    state.news = {}; // the game hears of all that as it logs in
    return state;
}

} // namespace practice
