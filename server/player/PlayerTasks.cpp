/*
 * Follows a player's progress in tasks, orders of the day and achievements, and rewards him for
 * it. Deeds are counted first, and then checkTasks() compares the new progress with the stored one
 * and puts what changed into `news`. Tasks and achievements are worked out from the player's
 * state, whereas an accepted order counts only deeds done since it was accepted. Claims pay
 * through giveAwards() and then move on to the next task, order or stage. startDay() resets the
 * daily counts, and the writing functions put the present state into a buffer.
 */
#include "common/CampaignRules.h"
#include "common/ClaimState.h"
#include "common/DailyOrders.h"
#include "common/TaskSid.h"
#include "kit/str_kit.h"
#include "server/Chance.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/campaign/CampaignState.h"
#include "server/friends/FriendsState.h"
#include "server/mail/MailboxState.h"
#include "server/ranking/RankingState.h"

#include <algorithm>

namespace practice {

namespace {

int typeOf(const BuildingState& building) { return building.data().number("buildType"); }

// A task's sid says what the player has to do: see the head of tasks.xml.
TaskState taskOf(int sid, const PlayerState& state)
{
    int goal = sid % 10000;
    TaskState task { sid, false, 0, 1 };
    if (goal < 2000) {
        // The hundreds are the building's type and the rest is the level: sid 10305 asks for a
        // building of type 3 at level 5. Among several of the type, the highest counts.
        task.want = goal % 100;
        for (const auto& [site, building] : state.buildings)
            if (typeOf(building) == goal / 100)
                task.have = std::max(task.have, building.level);
    } else if (goal < 3000) {
        task.want = goal - 2000;
        for (const auto& [ship, count] : state.ships)
            task.have += count;
        task.have = std::max(task.have, state.timesOf(Deed::Ship)); // counts also ships that are at sea or lost
    } else if (goal < 4000) {
        task.want = goal - 3000;
        for (const auto& [site, building] : state.buildings)
            for (const auto& [technology, level] : building.researched)
                task.have += level;
    } else if (goal < 5000) {
        task.want = goal - 4000;
        task.have = state.level;
    } else {
        // Sid 15103 gives point 1103, the third of chapter 11. The loop counts points 1102 and
        // 1101 if they have stars, which makes 2 of 3 at most. Only a star at the point itself
        // finishes the task, and it does so even if earlier points have none.
        const int point = goal - 4000;
        task.want = point % 100; // the point's place in its chapter
        for (int before = 1; before < task.want; ++before)
            task.have += state.part<CampaignState>().starsOf(point - before) > 0;
        if (state.part<CampaignState>().starsOf(point) > 0)
            task.have = task.want;
    }
    // The cut keeps progress from passing the goal, and the comparison below relies on it.
    task.have = std::min(task.have, task.want);
    task.isFinished = task.have == task.want;
    return task;
}

// Returns the line of tasks that a task belongs to. A player has one task of each line at a time.
int lineOf(const Template& task)
{
    constexpr int firstOfChapters = 15000;
    int sid = task.number("sid");
    switch (task.number("type")) {
    case 1:
        return sid < firstOfChapters ? 1 : 2;
    case 2:
        return sid / 100;
    case 3:
        return sid / 1000;
    case 6:
        return 6;
    // Zero means that the task belongs to no line, and callers leave such tasks out. Orders of the
    // day, which have type 4, end up here.
    default:
        return 0;
    }
}

// Only a player who has a building is asked to raise it.
bool isThereYet(const Template& task, const PlayerState& state)
{
    constexpr int buildingTask = 2;
    // These are the same digits that taskOf() reads as the building's type.
    int type = task.number("sid") % 10000 / 100;
    return task.number("type") != buildingTask || std::ranges::any_of(state.buildings, [type](const auto& entry) {
        return entry.second.level > 0 && typeOf(entry.second) == type;
    });
}

// The deeds that orders of the day count, by the order's number; see tasks.xml.
constexpr Deed ordered[] = { Deed::None, Deed::Victory, Deed::Victory, Deed::Victory, Deed::Upgrade, Deed::Upgrade, Deed::Ship, Deed::Ship,
    Deed::Research, Deed::Research, Deed::Haul, Deed::Attack, Deed::Scout, Deed::Item, Deed::ArenaFight, Deed::Help };
// The player's level from which on he can do the deed
constexpr std::pair<Deed, int> firstLevels[] = { { Deed::Item, 5 }, { Deed::ArenaFight, 10 } };

// The hundreds of an order's sid choose the deed: 20405 gives entry 4, an upgrade. The clamp keeps
// other numbers inside the table.
Deed deedOf(int order) { return ordered[std::clamp<int>(order / 100 % 100, 0, std::size(ordered) - 1)]; }

// Only the entry of the last claimed stage is read, so the entries have to be running totals.
int totalPoints(const Template& achievement, int stages) { return stages ? achievement.at("achievementPoints", stages - 1) : 0; }

const std::map<int, Template>& achievements() { return Catalog::shipped().all("achievementFactory"); }

// Sums up what the stars at the campaign's points are worth, without the rift and the ruins.
int sumOfStars(const PlayerState& player, unsigned (*worth)(unsigned stars))
{
    // Each point takes two bits, the lowest bits first. Marks of binary 1101 are one star and then
    // three, so the shift by two reaches the next point. Points without stars also go through
    // `worth`, as long as higher bits are left.
    unsigned sum = 0;
    for (const auto& [chapter, marks] : player.part<CampaignState>().stars)
        // Unsigned, since the last point's stars use the sign bit
        for (auto left = chapter < CampaignRules::rift ? static_cast<unsigned>(marks) : 0; left; left >>= 2)
            sum += worth(left & 3);
    return static_cast<int>(sum);
}

int differentBattlesWon(const PlayerState& player)
{
    // Any number of stars becomes one, so a battle counts once however well it was won.
    return sumOfStars(player, [](unsigned won) { return std::min(won, 1u); });
}

int upgradesStanding(const PlayerState& player)
{
    int sum = 0;
    // The first level comes from building and is no upgrade. The maximum keeps a building of level
    // 0 from taking one off the sum.
    for (const auto& [site, building] : player.buildings)
        sum += std::max(building.level - 1, 0);
    return sum;
}

// Counts also ships that wait for their repair, or they would count as newly built after it.
int shipsOwned(const PlayerState& player)
{
    const std::map<int, int> afloat = shipsOf(player);
    int sum = 0;
    for (const auto* ships : { &afloat, &player.damagedShips, &player.torpedoedShips })
        for (const auto& [sid, count] : *ships)
            sum += count;
    return sum;
}

int levelsResearched(const PlayerState& player)
{
    int sum = 0;
    for (const auto& [site, building] : player.buildings)
        for (const auto& [technology, level] : building.researched)
            sum += level;
    return sum;
}

int upgradesLeft(const PlayerState& player)
{
    int sum = 0;
    for (const auto& [site, building] : player.buildings)
        sum += building.data().number("maxLevel") - building.level;
    return sum;
}

// How many levels the player can still research, with his research centre and his reputation as they are
int researchLeft(const PlayerState& player)
{
    int sum = 0;
    for (const auto& [site, building] : player.buildings) {
        if (!building.isA("technologyBuilding"))
            continue;
        // In pairs: the level that a technology needs, and its sid
        const std::vector<int> technologies = building.data().list("buildPropSids");
        // The bound `i + 1` skips an incomplete pair at the end.
        for (std::size_t i = 0; i + 1 < technologies.size(); i += 2) {
            const int sid = technologies[i + 1];
            const int last = Catalog::shipped().find("technologyFactory", sid)->number("maxLevel");
            const int reached = building.researched.contains(sid) ? building.researched.at(sid) : 0;
            // The lowest of the three limits decides. With a last level of 10, a building of level
            // 6, a reputation of 4 and 1 level reached, 3 are left. A technology already past the
            // limit counts zero and not less.
            if (technologies[i] <= building.level)
                sum += std::max(std::min({ last, building.level, player.reputationLevel }) - reached, 0);
        }
    }
    return sum;
}

bool isOpenTo(const PlayerState& player, int order)
{
    // Order 20807 asks for 7 levels of research, so it is open only while at least 7 are left.
    // Orders to help need a friend on the list.
    const Deed deed = deedOf(order);
    const int times = order % 100;
    const bool isTooEarly
        = std::ranges::any_of(firstLevels, [&](const auto& first) { return first.first == deed && player.level < first.second; });
    const bool isTooLate
        = (deed == Deed::Upgrade && upgradesLeft(player) < times) || (deed == Deed::Research && researchLeft(player) < times);
    return !isTooEarly && !isTooLate && (deed != Deed::Help || !player.part<FriendsState>().friends.empty());
}

} // namespace

void PlayerState::note(Deed deed, int times)
{
    // The count has to come first, since checkTasks() reads it.
    count(deed, times);
    checkTasks();
}

int PlayerState::timesOf(Deed deed) const
{
    auto found = deeds.find(static_cast<int>(deed));
    return found == deeds.end() ? 0 : found->second;
}

void PlayerState::countEarlierDeeds()
{
    // What a player owns shows the least he must have done, so the counters are only ever raised
    // here and a second call changes nothing.
    const std::pair<Deed, int> traces[] { { Deed::Upgrade, upgradesStanding(*this) }, { Deed::Research, levelsResearched(*this) },
        { Deed::Victory, differentBattlesWon(*this) }, { Deed::Ship, shipsOwned(*this) } };
    for (auto [deed, times] : traces)
        if (times > timesOf(deed))
            deeds[static_cast<int>(deed)] = times;
}

// The progress is worked out at once, so a new task can already be finished when it is given.
void PlayerState::giveTask(int sid) { tasks.push_back(taskOf(sid, *this)); }

void PlayerState::checkTasks()
{
    for (TaskState& task : tasks) {
        TaskState current = taskOf(task.sid, *this);
        // A finished task stays finished, even if the ships or levels behind it are gone later. An
        // unfinished one can also lose progress.
        if (current.have == task.have || task.isFinished)
            continue;
        task = current;
        news.tasks.insert(task.sid);
    }
    dropLateOrders();
    checkOrder();
    for (const auto& [sid, data] : achievements()) {
        std::int64_t value = achievementValue(sid);
        // The first value seen is only stored, so that nothing is reported until it changes. After
        // that the exchange stores the new value and compares it with the old one in one step.
        auto [known, isFirst] = achievementValues.emplace(sid, value);
        if (!isFirst && std::exchange(known->second, value) != value)
            news.achievements.insert(sid);
    }
}

// Unless the player has accepted an order, draws new ones if one can no longer be fulfilled, such as research after the last level.
void PlayerState::dropLateOrders()
{
    // One order that is no longer open replaces the whole set. An accepted order protects all of
    // them until it is finished or cancelled.
    if (daily.current || std::ranges::all_of(daily.orders, [this](const TaskState& order) { return isOpenTo(*this, order.sid); }))
        return;
    drawOrders();
    news.tasks.insert(TaskSid::dailySet);
}

void PlayerState::checkOrder()
{
    // Without an accepted order `current` is 0, which matches none of the offered ones.
    auto order = std::ranges::find(daily.orders, daily.current, &TaskState::sid);
    if (order == daily.orders.end() || daily.isFinished)
        return;
    // `countedFrom` is the deed's total at the time of acceptance. If it was 40 and is now 46, an
    // order for 10 stands at 6.
    int have = std::min(timesOf(deedOf(order->sid)) - daily.countedFrom, order->want);
    if (have == order->have)
        return;
    order->have = have;
    daily.isFinished = have == order->want;
    news.tasks.insert(TaskSid::dailySet);
}

// Gives the player the first open task of each line, also of lines that an update has added.
void PlayerState::giveFirstTasks()
{
    std::map<int, const Template*> first;
    for (const auto& [sid, data] : Catalog::shipped().all("taskFactory")) {
        int line = data.attributes.contains("schedule") ? lineOf(data) : 0;
        if (!line || finishedTasks.contains(sid) || !isThereYet(data, *this))
            continue;
        // The reference leads into the map, so setting `best` stores the choice for the line. The
        // lowest `sortId` wins, and the sid settles a tie.
        const Template*& best = first[line];
        auto order = [](const Template& task) { return std::pair(task.number("sortId"), task.number("sid")); };
        if (!best || order(data) < order(*best))
            best = &data;
    }
    for (const auto& [line, data] : first) {
        // A line that already has a task is left alone, which makes it harmless to call this as
        // often as needed.
        bool hasOne = std::ranges::any_of(tasks, [line = line](const TaskState& task) {
            const Template* own = Catalog::shipped().find("taskFactory", task.sid);
            return own && lineOf(*own) == line;
        });
        if (hasOne)
            continue;
        giveTask(data->number("sid"));
        news.newTasks.insert(data->number("sid"));
    }
}

// Counts all fulfilled tasks as claimed, without giving their rewards.
void PlayerState::claimFulfilledTasks()
{
    for (const auto& [sid, data] : Catalog::shipped().all("taskFactory"))
        if (data.attributes.contains("schedule") && lineOf(data) && taskOf(sid, *this).isFinished)
            finishedTasks.insert(sid);
    // The old tasks have to go first, or giveFirstTasks() would take their lines for occupied and
    // leave fulfilled tasks in them.
    tasks.clear();
    giveFirstTasks();
}

bool PlayerState::finishTask(int sid)
{
    auto task = std::ranges::find(tasks, sid, &TaskState::sid);
    if (task == tasks.end() || !task->isFinished)
        return false;
    // The task has to leave the list and count as finished before giveFirstTasks() runs, or its
    // line would get no successor. The reward comes in between, so that the progress of the next
    // task already includes it.
    tasks.erase(task);
    finishedTasks.insert(sid);
    reward(sid);
    giveFirstTasks();
    return true;
}

void PlayerState::reward(int sid)
{
    if (const Template* task = Catalog::shipped().find("taskFactory", sid))
        giveAwards(task->text("award"));
}

// `list` has a name, an amount and a picture for each reward. An amount can be a list with an entry for each player level.
void PlayerState::giveAwards(const std::string& list)
{
    // The position in this list is the reward's type: "oil" is 2 and "gem" is 7. The order
    // therefore has to match RewardType, and the empty first name fills place 0.
    static constexpr const char* names[] = { "", "metal", "oil", "silicon", "uranium", "money", "exp", "gem" };
    constexpr std::string_view prop = "sample_prop_name_";
    std::vector<std::string> fields = str_kit::split(list, ",");
    for (std::size_t i = 0; i + 2 < fields.size(); i += 3) {
        std::vector<int> amounts;
        str_kit::setIntArrayContent(amounts, fields[i + 1], ":");
        // A level beyond the list gets its last entry. With "100:200:300", level 2 gets 200 and
        // level 9 gets 300, while a single number holds for every level.
        int amount = amounts[std::min(amounts.size(), static_cast<std::size_t>(level)) - 1];
        // The digits after the prefix are the prop's sid, so "sample_prop_name_12" gives prop 12.
        if (fields[i].starts_with(prop))
            give({ RewardType::Item, amount, std::atoi(fields[i].c_str() + prop.size()) });
        else if (fields[i] == "sample_general_honour")
            addReputation(amount);
        else if (auto name = std::ranges::find(names, fields[i].substr(std::string_view("sample_general_").size()));
                 name != std::end(names))
            give({ static_cast<int>(name - names), amount });
    }
}

void PlayerState::addReputation(int amount)
{
    const Template& rules = Catalog::shipped().rules("roleFactory");
    auto highest = static_cast<int>(rules.list("honors").size());
    reputation += amount;
    // With costs of 100 and 250, a player of level 1 who reaches 380 pays both and stands at level
    // 3 with 30 left, if there are that many levels.
    while (reputationLevel < highest && reputation >= rules.at("honors", reputationLevel - 1))
        reputation -= rules.at("honors", reputationLevel++ - 1);
    news.reputation = true;
    checkTasks(); // an achievement asks for the reputation's level
}

// Begins a new day for the player if his last one is over.
void PlayerState::startDay(int now)
{
    const int today = dayOf(now);
    // The exchange stores today at once, so further calls on the same day skip the whole block.
    if (const int before = std::exchange(daily.day, today); before != today) {
        constexpr int newPlanes = 3;
        daily.done = daily.resets = daily.reputationClaims = 0;
        part<CampaignState>().startDay();
        giveFirstTasks();
        energyBought = 0;
        if (past == Past::Stranger) // the server plays this player, who reads no mails
            mailsOf(*this).clear();
        else if (!realm->isPlayed(*this)) // while the player is logged in, his game would still list the old mails
            dropOldMails(*this, now);
        // A stored day of 0 means that there was no earlier day, so such a player gets neither
        // planes nor gifts here. For others the gifts run from the day after the last one up to
        // today, oldest first: last seen on day 100 and back on day 103, the player gets those of
        // 101, 102 and 103, as far as the card was still valid at each midnight.
        if (before != 0) {
            planes = newPlanes;
            // The month card brings gifts also for the days on which the player was away
            for (int daysAgo = today - before - 1; daysAgo >= 0; --daysAgo)
                if (const int midnight = now + secondsToLocalTime((today - daysAgo) * secondsADay, now); monthCardEndsAt > midnight)
                    mailCardGift(*this, midnight);
            news.day = true;
        }
    }
    // Orders are not drawn anew with the day. Unfinished ones, even an accepted one, carry over,
    // and only an empty set is filled.
    if (daily.orders.empty())
        drawOrders();
}

void PlayerState::drawOrders()
{
    constexpr std::size_t offered = 5;
    std::vector<TaskState> all;
    // The last two digits of the sid are how often the deed has to be done.
    for (const auto& [sid, data] : Catalog::shipped().all("taskFactory"))
        if (data.kind == "task" && data.number("type") == 4 && isOpenTo(*this, sid))
            all.push_back({ sid, false, 0, sid % 100 });
    // Shuffling and cutting picks the orders at random without repeating one. There are fewer than
    // five if fewer are open, and sorting afterwards only settles how they are listed.
    std::ranges::shuffle(all, chance());
    all.resize(std::min(all.size(), offered));
    std::ranges::sort(all, {}, &TaskState::sid);
    daily.orders = all;
    daily.current = 0;
    daily.isFinished = false;
}

bool PlayerState::acceptOrder(int sid)
{
    // Only one order runs at a time, it has to be among those offered, and the number finished
    // today is limited.
    if (daily.current || daily.done >= DailyOrders::most || !std::ranges::count(daily.orders, sid, &TaskState::sid))
        return false;
    daily.current = sid;
    // Deeds done before acceptance must not count, so their total is kept as the starting point.
    daily.countedFrom = timesOf(deedOf(sid));
    return true;
}

void PlayerState::cancelOrder()
{
    daily.current = 0;
    daily.isFinished = false;
    // The same orders stay on offer, but their progress is lost.
    for (TaskState& order : daily.orders)
        order.have = 0;
}

void PlayerState::finishOrder()
{
    // This has to come before drawOrders(), which sets `current` back to 0. Call finishOrder()
    // only once `daily.isFinished` is set, as nothing here looks at it.
    reward(daily.current);
    ++daily.done;
    count(Deed::Order);
    drawOrders();
}

std::int64_t PlayerState::achievementValue(int sid) const
{
    switch (sid) {
    case 1:
        return level;
    case 2:
        return commandLevel();
    case 3:
        return timesOf(Deed::Upgrade);
    case 4:
        return timesOf(Deed::Research);
    case 5:
    case 6:
    case 7:
    case 8:
    case 9:
        // The sids 5 to 9 stand for entries 0 to 4 of `earned`.
        return earned[static_cast<std::size_t>(sid - 5)];
    case 10:
        return timesOf(Deed::Item);
    case 21:
        return timesOf(Deed::Victory);
    case 22:
        return timesOf(Deed::Ship);
    case 23:
        return timesOf(Deed::Sinking);
    case 24:
        return differentBattlesWon(*this);
    case 25:
        return sumOfStars(*this, [](unsigned won) { return won; });
    case 26:
        return timesOf(Deed::Boss);
    case 27: {
        constexpr int titan = 10009;
        const std::map<int, int> all = shipsOf(*this);
        auto titans = all.find(titan);
        return titans == all.end() ? 0 : titans->second;
    }
    case 41:
        return timesOf(Deed::ArenaFight);
    case 42:
        return timesOf(Deed::Donation);
    case 43:
        return timesOf(Deed::Present);
    case 44:
        return reputationLevel;
    case 45:
        return timesOf(Deed::Haul);
    default:
        return 0;
    }
}

int PlayerState::achievementStage(int sid) const
{
    // The stage is the number of stages already claimed, and so also the index of the next one.
    auto found = achievementStages.find(sid);
    return found == achievementStages.end() ? 0 : found->second;
}

bool PlayerState::claimAchievement(int sid)
{
    const Template* data = Catalog::shipped().find("achievementFactory", sid);
    int stage = achievementStage(sid);
    // The test for the last stage has to come before at(), which would otherwise read past the end
    // of the thresholds.
    if (!data || stage >= static_cast<int>(data->list("troopArray").size()) || achievementValue(sid) < data->at("troopArray", stage))
        return false;
    // The award has one part for each stage, parted by "|". A call claims a single stage, so a
    // player who has passed several thresholds claims them one after another.
    giveAwards(str_kit::split(data->text("award"), "|")[static_cast<std::size_t>(stage)]);
    achievementStages[sid] = stage + 1;
    news.achievements.insert(sid);
    return true;
}

std::pair<int, int> PlayerState::achievementPoints() const
{
    constexpr int highestLevel = 100;
    int points = 0;
    int most = 0;
    for (const auto& [sid, data] : achievements()) {
        points += totalPoints(data, achievementStage(sid));
        most += totalPoints(data, static_cast<int>(data.list("troopArray").size()));
    }
    // For a Stranger the points are estimated from his level instead of his claims: at level 40,
    // with 500 to be had, he shows 200.
    return { past == Past::Stranger ? most * level / highestLevel : points, most };
}

void PlayerState::writeAchievementPoints(client::IoBuffer& buffer) const
{
    auto [points, most] = achievementPoints();
    buffer.writeInt(points);
    buffer.writeInt(most);
    buffer.writeInt(achievementPlaceOf(*this));
}

void PlayerState::writeAchievement(client::IoBuffer& buffer, int sid) const
{
    buffer.writeShort(sid);
    buffer.writeByte(achievementStage(sid));
    buffer.writeLongLong(achievementValue(sid));
}

void PlayerState::writeAchievements(client::IoBuffer& buffer) const
{
    using enum AchievementGroup::Group;
    for (int category = 1; category <= 3; ++category) {
        std::map<int, std::vector<int>> groups;
        for (const auto& [sid, data] : achievements()) {
            int stage = achievementStage(sid);
            if (data.number("type") != category)
                continue;
            bool isDone = stage >= static_cast<int>(data.list("troopArray").size());
            // Done is settled first, because a finished achievement has no further threshold to
            // compare with.
            groups[isDone ? Done : achievementValue(sid) >= data.at("troopArray", stage) ? Claimable : InProgress].push_back(sid);
        }
        buffer.writeByte(0);
        // Each group is written with its size in front, and the index creates a missing group, so
        // an empty one still sends a zero.
        for (int group = Claimable; group <= Done; ++group) {
            buffer.writeShort(static_cast<int>(groups[group].size()));
            for (int sid : groups[group])
                writeAchievement(buffer, sid);
        }
    }
    writeAchievementPoints(buffer);
}

void PlayerState::writeTask(client::IoBuffer& buffer, const TaskState& task) const
{
    buffer.writeShort(task.sid);
    buffer.writeBoolean(task.isFinished);
    buffer.writeInt(task.have);
    buffer.writeInt(task.want);
}

void PlayerState::writeDailySet(client::IoBuffer& buffer) const
{
    buffer.writeShort(TaskSid::dailySet);
    buffer.writeBoolean(daily.isFinished);
    buffer.writeShort(daily.current);
    buffer.writeByte(static_cast<int>(daily.orders.size()));
    for (const TaskState& order : daily.orders) {
        buffer.writeShort(order.sid);
        // Whether an order is done is derived from its progress here, as `daily.isFinished` speaks
        // only for the accepted one.
        buffer.writeBoolean(order.have == order.want);
        buffer.writeInt(order.have);
    }
}

void PlayerState::writeTasks(client::IoBuffer& buffer) const
{
    // The one more is the daily set, which follows the tasks as the last entry.
    buffer.writeByte(static_cast<int>(tasks.size()) + 1);
    for (const TaskState& task : tasks)
        writeTask(buffer, task);
    writeDailySet(buffer);
}

} // namespace practice
