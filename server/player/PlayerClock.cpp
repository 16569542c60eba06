// How time changes what a player has

#include "common/AttributeId.h"
#include "common/EnergyRules.h"
#include "common/MonthCardGifts.h"
#include "common/PortSite.h"
#include "common/ServiceSid.h"
#include "kit/timeKit.h"
#include "server/Area.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceActs.h"
#include "server/campaign/CampaignState.h"
#include "server/friends/FriendsState.h"
#include "server/mail/MailboxState.h"
#include "server/player/ResourceNames.h"
#include "server/shop/ShopState.h"
#include "server/tasks/Deeds.h"
#include "server/tasks/TasksState.h"

#include <algorithm>
#include <cmath>

namespace practice {

namespace {

// The buildType of buildings that hold every kind of resource. A building for one kind has that
// kind's index + 1 as its type.
constexpr int storeType = 10;

int typeOf(const BuildingState& building) { return building.data().number("buildType"); }

} // namespace

// A sid that the catalog doesn't know gives an empty template, so callers can read from the result
// without looking for null. It is static because a reference to it is returned.
const Template& BuildingState::data() const
{
    static const Template unknown;
    const Template* found = Catalog::shipped().find("buildingFactory", sid);
    return found ? *found : unknown;
}

// The next time when something other than a minute's resources is due
int PlayerState::nextDue() const
{
    int due = nextDueOfAreas(*this);
    // The harbour master may start a job at every full minute. produce() lets him try only once a
    // call, however many minutes it covers, so here each minute must be due by itself: at 130 the
    // next one is 180.
    if (buildsByItself && services.contains(ServiceSid::harbourMaster))
        due = std::min(due, clock / secondsAMinute * secondsAMinute + secondsAMinute);
    for (const auto& [site, building] : buildings) {
        if (building.endsAt)
            due = std::min(due, building.endsAt);
        // Only the first order of a queue is at work; the next gets its end in finishOrders().
        if (!building.orders.empty())
            due = std::min(due, building.orders.front().endsAt);
    }
    // A time of 0 means that help was asked for but none is on its way, or that it has already
    // come.
    for (const auto* help : { &jobHelp, &orderHelp })
        for (auto [site, at] : *help)
            if (at)
                due = std::min(due, at);
    for (auto [sid, end] : services)
        due = std::min(due, end);
    // What is overdue is due at once, so advance() never turns the clock back.
    return std::max(due, clock);
}

std::shared_ptr<RealmState> PlayerState::alone() { return std::make_shared<RealmState>(); }

// The most prosperity that the port can have grows with its buildings. What a fight has cost the port stays lost until
// the player restores it.
void PlayerState::countProsperity()
{
    constexpr int worthOfLevel = 20;
    int most = 0;
    for (const auto& [site, building] : buildings)
        most += building.level * worthOfLevel;
    // Nothing is told while the buildings are worth the same, so this can be called as often as
    // needed.
    if (most == mostProsperity)
        return;
    // Prosperity moves by as much as its limit, which keeps the loss: 400 of 560 becomes 420 of
    // 580 when a building gains one level.
    prosperity = std::clamp(prosperity + most - mostProsperity, 0, most);
    mostProsperity = most;
    news.prosperity = true;
}

// Goes from one due time to the next up to `now`, so that each job, order and service takes effect
// at its own moment, even if the player was away for days. Full minutes between these times are
// produced together. What needs to be looked at only once, such as a new day, comes after the
// loop.
void PlayerState::advance(int now)
{
    // A clock of 0 has not started yet. It begins now, or the player would get resources for all
    // the minutes since 0.
    if (clock == 0)
        clock = now;
    beginAreas(*this, clock);
    for (;;) {
        // Asked anew in each round, since a finished order sets the end of the next one and a
        // friend's help moves an end forward.
        int due = nextDue();
        // each minute before the next due time brings the same resources
        if (int last = std::min(due - 1, now) / secondsAMinute * secondsAMinute; last > clock) {
            // Counts the full minutes passed: with the clock at 130, something due at 400 and now
            // at 1000, `last` is 360 and 6 - 2 = 4 minutes are produced. A minute that falls on
            // the due time itself is left for the end of the round.
            produce(last / secondsAMinute - clock / secondsAMinute);
            clock = last;
            checkTasks(*this); // some tasks count resources
        }
        if (due > now)
            break;
        // `due > clock` keeps a minute from being produced twice: when a second round has the same
        // due time, the clock already stands there.
        bool isMinute = due % secondsAMinute == 0 && due > clock;
        clock = due;
        // Services end first, so that a harbour master whose time is over starts no job when
        // finishJobs() frees a crew. Help comes before the jobs are finished, since finishing a
        // job removes the help asked for it.
        endServices(due); // a service can also end while the player is away
        letFriendsHelp(due);
        finishJobs(due);
        finishOrders(due);
        countProsperity(); // prosperity raises the output of mines
        advanceAreas(*this, due);
        if (isMinute)
            produce(1);
        else if (nextDue() == due)
            break; // what is still due can't be finished, and would keep the loop going for ever
    }
    // No part of a minute is lost by this jump, because produce() is given the full minutes
    // crossed: from 175 to 181 still counts one.
    clock = std::max(clock, now);
    refillDefence();
    countProsperity();
    // Comes after the loop, so that what was finished while the player was away is counted before
    // the day's counters go back to 0.
    startDay(now);
    recover(now);
    renewOffers(*this, now);
    renewRuins(*this, now);
    // The loop may have stopped early at something that can't be finished; services that have
    // ended since then go here.
    endServices(now);
    advanceAreas(*this, now);
}

// Begins a new day for the player if his last one is over.
void PlayerState::startDay(int now)
{
    const int today = dayOf(now);
    DailyState& daily = part<TasksState>().daily;
    // Stores today and keeps the former day in one step. A former day of 0 means that the player
    // has had none yet.
    if (const int before = std::exchange(daily.day, today); before != today) {
        constexpr int newPlanes = 3;
        daily.done = daily.resets = daily.reputationClaims = 0;
        part<CampaignState>().startDay();
        giveFirstTasks(*this);
        energyBought = 0;
        if (past == Past::Stranger) // the server plays this player, who reads no mails
            mailsOf(*this).clear();
        else if (!realm->isPlayed(*this)) // while the player is logged in, his game would still list the old mails
            dropOldMails(*this, now);
        // A first day brings no planes, card gifts or news. Otherwise the loop goes through the
        // missed days, oldest first, and ends with today: from day 100 to day 103, daysAgo is 2, 1
        // and 0. A gift is sent for each midnight at which the card was still running.
        if (before != 0) {
            planes = newPlanes;
            // The month card brings gifts also for the days on which the player was away
            for (int daysAgo = today - before - 1; daysAgo >= 0; --daysAgo)
                if (const int midnight = now + secondsToLocalTime((today - daysAgo) * secondsADay, now); monthCardEndsAt > midnight)
                    mailCardGift(*this, midnight);
            news.day = true;
        }
    }
    // Stands outside the check for a new day, so an empty list is also filled in the middle of
    // one.
    if (daily.orders.empty())
        drawOrders(*this);
}

void PlayerState::endServices(int now)
{
    std::erase_if(services, [this, now](const auto& service) {
        bool hasEnded = service.second <= now;
        // Only ever adds to the news: a service that goes on must not wipe out the word of one
        // that has ended.
        news.services |= hasEnded;
        return hasEnded;
    });
}

void PlayerState::finishJobs(int now)
{
    // Compared with the number after the loop, to see whether a crew has come free.
    const int before = runningJobs();
    for (auto& [site, building] : buildings) {
        if (!building.endsAt || building.endsAt > now)
            continue;
        // Uses the level before the upgrade: going from 3 to 4 takes entry 3.
        addExp(building.data().at("expRewardArray", building.level));
        if (++building.level > 1) // the first level is a new building, not an upgrade
            countDeed(*this, Deed::Upgrade);
        // An end of 0 marks the building as idle. runningJobs() and startJob() go by it.
        building.endsAt = building.seconds = 0;
        jobHelp.erase(site);
        news.sites.insert(site);
        news.resources = true;
        if (building.level == 1)
            giveFirstTasks(*this);
    }
    // Waits until all ended jobs are closed, so that new ones are chosen by the final levels and
    // with all free crews.
    if (runningJobs() < before)
        buildByItself();
    checkTasks(*this);
}

void PlayerState::finishOrders(int now)
{
    for (auto& [site, building] : buildings)
        while (!building.orders.empty() && building.orders.front().endsAt <= now) {
            // A copy, since the order is erased from the queue before its contents are used.
            Order order = building.orders.front();
            building.orders.erase(building.orders.begin());
            orderHelp.erase(site);
            if (building.isA("technologyBuilding")) {
                // The level before this research, 0 for a new technology, picks the experience.
                // The level rises even if the catalog doesn't know the technology.
                const int before = building.researched[order.sid]++;
                countDeed(*this, Deed::Research);
                if (const Template* technology = Catalog::shipped().find("technologyFactory", order.sid))
                    addExp(technology->at("expRewardArray", before));
            } else if (const Template* made = Catalog::shipped().find("propFactory", order.sid); made && made->kind == "ship") {
                ships[order.sid] += order.count;
                if (building.sid != BuildingState::RefitYard) // a refit yard only changes ships that were counted when they were built
                    countDeed(*this, Deed::Ship, order.count);
                news.troops = true;
            } else {
                // Takes whatever is neither research nor a ship.
                addProp(order.sid, order.count);
                countDeed(*this, Deed::Item, order.count);
            }
            // The next order starts when this one ended, not at `now`: after an end at 500, one of
            // 30 seconds ends at 530. If that has passed too, the loop finishes it in the same
            // call.
            if (!building.orders.empty())
                building.orders.front().endsAt = order.endsAt + building.orders.front().seconds;
            news.sites.insert(site);
        }
    checkTasks(*this);
}

// Adds up the percentages that technologies, skills, services, chapter buffs, prosperity and areas
// give to one attribute. The sum is plain: 10 and 5 make 15.
int PlayerState::bonus(int attribute) const
{
    const Catalog& catalog = Catalog::shipped();
    int percent = 0;
    // Leaves out a missing source and one with either type set. An attribute that the source lists
    // twice counts twice, so a value of 5 then adds 10.
    auto add = [&](const Template* source, const char* target, int value) {
        if (source && source->number("attrType") == 0 && source->number("attributeType") == 0) {
            std::vector<int> attributes = source->list(target);
            percent += static_cast<int>(std::ranges::count(attributes, attribute)) * value;
        }
    };
    // Technologies and chapter buffs read entry level - 1, so their first level is entry 0. Skills
    // read the entry of the level itself.
    for (const auto& [site, building] : buildings)
        for (auto [sid, reached] : building.researched)
            if (const Template* technology = catalog.find("technologyFactory", sid))
                add(technology, "baseType", technology->at("value", reached - 1));
    for (auto [sid, reached] : skillsFor(*this))
        if (const Template* skill = catalog.find("skillFactory", sid))
            add(skill, "skillBaseType", skill->at("value", reached));
    // The end isn't looked at: a service counts until endServices() has removed it.
    for (const auto& [sid, end] : services)
        if (const Template* service = catalog.find("serviceFactory", sid)) {
            // A service can give its own value and also that of a skill, which is taken at entry
            // 0.
            add(service, "baseType", service->number("value"));
            if (const Template* skill = catalog.find("skillFactory", service->number("skillId")))
                add(skill, "skillBaseType", skill->at("value", 0));
        }
    for (auto [sid, reached] : part<CampaignState>().chapterBuffs)
        if (const Template* buff = catalog.find("serviceFactory", sid))
            add(buff, "baseType", buff->at("value", reached - 1));
    // The level is the number of thresholds reached: with 100, 300 and 600, a prosperity of 400
    // gives level 2, and so entry 1 of the values.
    auto levelOfPort = [&](const char* table) {
        std::vector<int> thresholds = catalog.rules("roleFactory").list(table);
        return static_cast<int>(std::ranges::count_if(thresholds, [this](int threshold) { return threshold <= prosperity; }));
    };
    const Template& rules = catalog.rules("serviceFactory");
    if (const Template* buff = catalog.find("serviceFactory", rules.number("boomProductBuffSid")))
        add(buff, "baseType", buff->at("value", levelOfPort("boomProductBuffLevelArray") - 1));
    if (const Template* buff
        = catalog.find("serviceFactory", rules.at("boomFightBuffSidArray", levelOfPort("boomFightBuffLevelArray") - 1)))
        add(buff, "baseType", buff->number("value"));
    // An area need not have a bonus.
    for (const Area* area : areas)
        if (area->bonus)
            percent += area->bonus(*this, attribute);
    return percent;
}

// Rounds up, so that a card with one second left still has a day, and one that has ended has 0.
int PlayerState::monthCardDays(int now) const { return (std::max(monthCardEndsAt - now, 0) + secondsADay - 1) / secondsADay; }

// Measured by the clock, not by the present time, so that while advance() catches up a service
// counts just for the moments when it ran. A service that isn't there, has ended or is unknown
// gives 0.
int PlayerState::runningValue(int service) const
{
    auto running = services.find(service);
    const Template* data
        = running == services.end() || running->second <= clock ? nullptr : Catalog::shipped().find("serviceFactory", service);
    return data ? data->number("value") : 0;
}

// Spies lower the output of the port, and lengthen the building of ships. Their great sabotage replaces the usual one.
int PlayerState::sabotage() const
{
    int great = runningValue(ServiceSid::greatSabotage);
    return great ? great : runningValue(ServiceSid::sabotage);
}

int PlayerState::shortened(float seconds, int service) const
{
    // A service that the player's own spies bring has the sid of the usual one + ofSpies. It shortens the time that the
    // other bonuses leave.
    constexpr int ofSpies = 20;
    float share = static_cast<float>(hasMonthCard() ? MonthCardGifts::lessTime : 0) / 100 + static_cast<float>(runningValue(service)) / 100;
    // Sabotage is added like a bonus here and in produce(), so its value has to be below 0 to
    // lengthen the work.
    if (service == ServiceSid::masterShipwright)
        share += static_cast<float>(sabotage()) / 100;
    float late = static_cast<float>(runningValue(service + ofSpies)) / 100;
    // Each step is rounded up before the next: 101 seconds less 25% are 75.75, so 76, and a spies'
    // service of 50% leaves 38. The result is at least one second.
    return std::max(1, static_cast<int>(std::ceil(std::ceil(std::ceil(seconds) * (1 - share)) * (1 - late))));
}

// The command centre and the general stores count for every resource, other buildings only for
// their own. A building still at level 0 adds nothing.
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
    return total + total * bonus(AttributeId::storage) / 100;
}

// Only the general stores protect resources; what the command centre and the mines hold lies open.
// With 10000 in stock and 4000 kept, raiders can take 3000.
std::int64_t PlayerState::loot(int resource) const
{
    constexpr int share = 2; // raiders can take the resources that no warehouse keeps safe, divided by this
    std::int64_t kept = 0;
    for (const auto& [site, building] : buildings)
        if (typeOf(building) == storeType && building.level)
            kept += building.data().at("capacity", building.level - 1);
    kept += kept * bonus(AttributeId::storage) / 100;
    return std::max<std::int64_t>(resources[static_cast<std::size_t>(resource)] - kept, 0) / share;
}

void PlayerState::askForHelp(int site, bool withOrder)
{
    constexpr int friendsNeed = 8;
    // Asks only once for each job or order: the entry stays, with 0 if no friend will help, until
    // the job or order is finished and removes it. Otherwise nextDue() finds the time when the
    // help comes.
    if (auto [help, isNew] = (withOrder ? orderHelp : jobHelp).try_emplace(site); isNew)
        help->second = askFriends(*this, site, withOrder) ? now() + friendsNeed : 0;
}

void PlayerState::beHelped(int site, bool withOrder, const std::string& helper) { beHelped(site, withOrder, helper, now()); }

// A friend takes a part of the whole time off, but always leaves the last second: the clock ends jobs and orders, and
// tells the game.
void PlayerState::beHelped(int site, bool withOrder, const std::string& helper, int now)
{
    constexpr int share = 50; // a friend's help takes off the whole time divided by this, but at least a minute
    auto found = buildings.find(site);
    if (found == buildings.end() || (withOrder ? found->second.orders.empty() : !found->second.endsAt))
        return; // the job or order has ended before the help came
    BuildingState& building = found->second;
    int& end = withOrder ? building.orders.front().endsAt : building.endsAt;
    int& seconds = withOrder ? building.orders.front().seconds : building.seconds;
    // A whole time of 6000 seconds loses 120. One of 600 would lose 12, so it loses a minute
    // instead, but with 20 seconds left only 19. An end that has already come isn't moved.
    int less = std::clamp(end - now - 1, 0, std::max(seconds / share, secondsAMinute));
    end -= less;
    // Both values shrink alike, so the start that follows from them stays where it was. The next
    // friend's part is taken from the shorter time.
    seconds -= less;
    (withOrder ? news.helpedOrders : news.helpedJobs)[site] = helper;
}

void PlayerState::letFriendsHelp(int now)
{
    for (bool withOrder : { false, true })
        for (auto& [site, at] : withOrder ? orderHelp : jobHelp)
            if (at && at <= now) {
                // Set to 0 but not erased, so that the same site can't ask again for this job.
                at = 0;
                beHelped(site, withOrder, helpingFriend(*this), now);
            }
}

// Returns null when the job has started, otherwise the name of the reason why not.
const char* PlayerState::startJob(int site, BuildingState& building, int now)
{
    const Template& data = building.data();
    if (building.endsAt)
        return "work_in_progress";
    if (building.level >= data.number("maxLevel"))
        return "not_now";
    if (runningJobs() >= buildQueues)
        return "build_deque_prompt";
    // No building may rise above the command centre: with the centre at 5, another can go from 4
    // to 5 but not on to 6.
    if (!building.isA("commandCenter") && commandLevel() <= building.level)
        return "commandCenter_too_low";
    // The last check, so that a job refused for any other reason costs nothing.
    if (!pay(data, building.level, 1))
        return "not_enough_resources";
    // The bonus is a speed and divides the time: 1200 seconds at 20% become 1000. The card and the
    // services then shorten what is left.
    building.seconds = shortened(
        static_cast<float>(data.at("timeConsumeArray", building.level)) / (1 + static_cast<float>(bonus(AttributeId::buildingSpeed)) / 100),
        ServiceSid::masterBuilder);
    building.endsAt = now + building.seconds;
    news.sites.insert(site);
    return nullptr;
}

// Starts jobs for the lowest buildings that can get another level, as long as a building crew is free.
void PlayerState::buildByItself()
{
    if (!buildsByItself || !services.contains(ServiceSid::harbourMaster))
        return;
    std::vector<std::pair<int, int>> levels;
    for (const auto& [site, building] : buildings)
        levels.emplace_back(building.level, site);
    // Sorts by level, and by site where levels are equal.
    std::ranges::sort(levels);
    // The answers of startJob() are ignored on purpose: a building that can't be started, for want
    // of resources for instance, doesn't hold up the others.
    for (auto [level, site] : levels)
        startJob(site, buildings.at(site), clock);
}

// Adds the output of a number of minutes at today's levels and bonuses, so callers must not let a
// change of these fall within them.
void PlayerState::produce(int minutes)
{
    // Jobs are paid from the stock as it was before these minutes.
    buildByItself();
    const Template& rules = Catalog::shipped().rules("buildingFactory");
    for (int kind = 0; kind < static_cast<int>(std::size(resourceNames)); ++kind) {
        std::int64_t most = capacity(kind);
        // This percentage goes to the mines alone; the command centre's output stays as the table
        // has it.
        int more = bonus(AttributeId::output + 1 + kind) + sabotage();
        for (const auto& [site, building] : buildings) {
            int output = 0;
            if (building.isA("commandCenter")) {
                output = rules.at("commandProduce", building.level - 1);
            } else if (typeOf(building) == kind + 1) {
                output = rules.at(resourceNames[kind], building.level - 1);
                output += output * more / 100;
            }
            std::int64_t& stock = resources[static_cast<std::size_t>(kind)];
            // A stock above the capacity is left as it is, neither raised nor cut.
            if (stock >= most)
                continue;
            // Widened before the multiplication, since the minutes of a long absence could
            // overflow an int. With an output of 50, 10 minutes and room for 300, the gain is 300,
            // and only that counts as earned.
            std::int64_t gain = std::min(std::int64_t(output) * minutes, most - stock);
            stock += gain;
            part<TasksState>().earned[static_cast<std::size_t>(kind)] += gain;
        }
    }
}

void PlayerState::recover(int now)
{
    while (energy < EnergyRules::mostPoints && energyAt <= now) {
        ++energy;
        // Moves on from the former due time and not from `now`, so that the time already waited
        // counts towards the next point.
        energyAt += EnergyRules::secondsForPoint;
        news.energy = true;
    }
}

// Without a command centre this is 0, and startJob() then refuses all other buildings.
int PlayerState::commandLevel() const
{
    auto centre = buildings.find(PortSite::commandCentre);
    return centre == buildings.end() ? 0 : centre->second.level;
}

int PlayerState::highestLevel(int buildingType) const
{
    int highest = 0;
    for (const auto& [site, building] : buildings)
        if (building.sid == buildingType)
            highest = std::max(highest, building.level);
    return highest;
}

// A job counts until finishJobs() has closed it, even if its time is over.
int PlayerState::runningJobs() const
{
    return static_cast<int>(std::ranges::count_if(buildings, [](const auto& entry) { return entry.second.endsAt != 0; }));
}

} // namespace practice
