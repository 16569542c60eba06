/*
 * Works out how far a player is with his tasks and orders of the day, and pays for those he
 * finishes. Tasks are mostly measured by what the player has, while an order counts deeds from the
 * moment it is accepted. checkTasks() brings tasks, orders and achievements up to date in this
 * order and marks changes in `player.news`. finishTask() frees a line of tasks, which
 * giveFirstTasks() then fills with the next one. Orders pass from drawOrders() through
 * acceptOrder() to finishOrder(), which draws again.
 */
#include "server/tasks/TasksState.h"

#include "common/DailyOrders.h"
#include "common/TaskSid.h"
#include "kit/str_kit.h"
#include "server/Chance.h"
#include "server/PlayerState.h"
#include "server/campaign/CampaignState.h"
#include "server/friends/FriendsState.h"
#include "server/tasks/Achievements.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

namespace {

int typeOf(const BuildingState& building) { return building.data().number("buildType"); }

// A task's sid says what the player has to do: see the head of tasks.xml.
TaskState taskOf(int sid, const PlayerState& state)
{
    // The last four digits hold the goal. For a building they are type and level: 10312 gives 312,
    // so type 3 has to reach level 12, and the highest building of that type counts.
    int goal = sid % 10000;
    TaskState task { sid, false, 0, 1 };
    if (goal < 2000) {
        task.want = goal % 100;
        for (const auto& [site, building] : state.buildings)
            if (typeOf(building) == goal / 100)
                task.have = std::max(task.have, building.level);
    } else if (goal < 3000) {
        task.want = goal - 2000;
        for (const auto& [ship, count] : state.ships)
            task.have += count;
        task.have = std::max(task.have, timesOf(state, Deed::Ship)); // counts also ships that are at sea or lost
    } else if (goal < 4000) {
        // All researched levels in all buildings are added up: 13020 asks for 20 of them, in
        // whichever technologies.
        task.want = goal - 3000;
        for (const auto& [site, building] : state.buildings)
            for (const auto& [technology, level] : building.researched)
                task.have += level;
    } else if (goal < 5000) {
        task.want = goal - 4000;
        task.have = state.level;
    } else {
        // Campaign tasks count the points won on the way. For 15003 the point is 1003 and `want`
        // is 3; points 1002 and 1001 add one each if they have stars.
        const int point = goal - 4000;
        task.want = point % 100; // the point's place in its chapter
        for (int before = 1; before < task.want; ++before)
            task.have += state.part<CampaignState>().starsOf(point - before) > 0;
        // The loop above reaches at most `want` - 1, so the task is finished only by the point
        // itself. Winning it is enough, even if an earlier one has no stars.
        if (state.part<CampaignState>().starsOf(point) > 0)
            task.have = task.want;
    }
    // Anything beyond the goal is cut off, so the comparison for equality in the next line is
    // enough.
    task.have = std::min(task.have, task.want);
    task.isFinished = task.have == task.want;
    return task;
}

// Returns the line of tasks that a task belongs to. A player has one task of each line at a time.
int lineOf(const Template& task)
{
    // Tasks of type 1 form two lines, so a chapter task from 15000 on runs beside another main
    // one.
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
    default:
        // A 0 means that the task belongs to no line; callers leave such tasks out.
        return 0;
    }
}

// Only a player who has a building is asked to raise it.
bool isThereYet(const Template& task, const PlayerState& state)
{
    constexpr int buildingTask = 2;
    // Takes the building's type from the sid in the same way as taskOf(): 10312 gives 312 and then
    // 3.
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

// The hundreds of the sid choose the deed and its last two digits the times: 40805 gives 8,
// research, and 5 levels. The clamp keeps a number beyond the table on its last entry.
Deed deedOf(int order) { return ordered[std::clamp<int>(order / 100 % 100, 0, std::size(ordered) - 1)]; }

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
        // The condition on i + 1 leaves out a last entry that has no partner.
        for (std::size_t i = 0; i + 1 < technologies.size(); i += 2) {
            const int sid = technologies[i + 1];
            const int last = Catalog::shipped().find("technologyFactory", sid)->number("maxLevel");
            const int reached = entryOf(building.researched, sid);
            // The lowest of three limits counts. With a last level of 20, a building at 12 and
            // reputation 9, a technology at 7 has 2 levels left. One already above the limit adds
            // 0, so it takes nothing away from the others.
            if (technologies[i] <= building.level)
                sum += std::max(std::min({ last, building.level, player.reputationLevel }) - reached, 0);
        }
    }
    return sum;
}

// Tells whether the player can still fulfil an order: his level must allow the deed, enough
// upgrades or research must be left, and help needs at least one friend. An order for 5 research
// levels is closed when only 3 are left.
bool isOpenTo(const PlayerState& player, int order)
{
    const Deed deed = deedOf(order);
    const int times = order % 100;
    const bool isTooEarly
        = std::ranges::any_of(firstLevels, [&](const auto& first) { return first.first == deed && player.level < first.second; });
    const bool isTooLate
        = (deed == Deed::Upgrade && upgradesLeft(player) < times) || (deed == Deed::Research && researchLeft(player) < times);
    return !isTooEarly && !isTooLate && (deed != Deed::Help || !player.part<FriendsState>().friends.empty());
}

// Unless the player has accepted an order, draws new ones if one can no longer be fulfilled, such as research after the last level.
void dropLateOrders(PlayerState& player)
{
    DailyState& daily = player.part<TasksState>().daily;
    // An accepted order protects the whole set, so the player doesn't lose it halfway. An empty
    // set counts as open throughout and isn't drawn anew here.
    if (daily.current || std::ranges::all_of(daily.orders, [&player](const TaskState& order) { return isOpenTo(player, order.sid); }))
        return;
    drawOrders(player);
    player.news.tasks.insert(TaskSid::dailySet);
}

void checkOrder(PlayerState& player)
{
    DailyState& daily = player.part<TasksState>().daily;
    // Without an accepted order `current` is 0 and the search finds nothing.
    auto order = std::ranges::find(daily.orders, daily.current, &TaskState::sid);
    if (order == daily.orders.end() || daily.isFinished)
        return;
    // Only deeds since the acceptance count: accepted at 40 and now at 43, an order for 5 stands
    // at 3. The cap lets the comparison below recognise the end.
    int have = std::min(timesOf(player, deedOf(order->sid)) - daily.countedFrom, order->want);
    if (have == order->have)
        return;
    order->have = have;
    daily.isFinished = have == order->want;
    player.news.tasks.insert(TaskSid::dailySet);
}

void reward(PlayerState& player, int sid)
{
    if (const Template* task = Catalog::shipped().find("taskFactory", sid))
        giveAwards(player, task->text("award"));
}

} // namespace

void checkTasks(PlayerState& player)
{
    TasksState& state = player.part<TasksState>();
    for (TaskState& task : state.tasks) {
        TaskState current = taskOf(task.sid, player);
        // A finished task stays finished, even if what it measures falls again before the player
        // claims it, such as the number of his ships.
        if (current.have == task.have || task.isFinished)
            continue;
        task = current;
        player.news.tasks.insert(task.sid);
    }
    dropLateOrders(player);
    checkOrder(player);
    checkAchievements(player);
}

// Gives the player a task in each line where he has none: the first in order that he hasn't
// finished and that suits his buildings.
void giveFirstTasks(PlayerState& player)
{
    TasksState& state = player.part<TasksState>();
    std::map<int, const Template*> first;
    for (const auto& [sid, data] : Catalog::shipped().all("taskFactory")) {
        int line = data.attributes.contains("schedule") ? lineOf(data) : 0;
        if (!line || state.finished.contains(sid) || !isThereYet(data, player))
            continue;
        // A reference into the map, empty for a new line, so that the assignment below stores the
        // better task there.
        const Template*& best = first[line];
        // Compares `sortId` first and the sid only for equal ones, which makes the choice clear in
        // every case.
        auto order = [](const Template& task) { return std::pair(task.number("sortId"), task.number("sid")); };
        if (!best || order(data) < order(*best))
            best = &data;
    }
    for (const auto& [line, data] : first) {
        bool hasOne = std::ranges::any_of(state.tasks, [line = line](const TaskState& task) {
            const Template* own = Catalog::shipped().find("taskFactory", task.sid);
            return own && lineOf(*own) == line;
        });
        if (hasOne)
            continue;
        // The task is measured at once, so it can be finished from the start if the player already
        // has what it asks for.
        state.tasks.push_back(taskOf(data->number("sid"), player));
        player.news.newTasks.insert(data->number("sid"));
    }
}

// Marks every scheduled task whose goal is already met as finished, without paying for it, and
// then starts each line with what is left.
void claimFulfilledTasks(PlayerState& player)
{
    TasksState& state = player.part<TasksState>();
    for (const auto& [sid, data] : Catalog::shipped().all("taskFactory"))
        if (data.attributes.contains("schedule") && lineOf(data) && taskOf(sid, player).isFinished)
            state.finished.insert(sid);
    // The old tasks have to go first, because giveFirstTasks() passes over lines that still have
    // one.
    state.tasks.clear();
    giveFirstTasks(player);
}

bool finishTask(PlayerState& player, int sid)
{
    TasksState& state = player.part<TasksState>();
    auto task = std::ranges::find(state.tasks, sid, &TaskState::sid);
    if (task == state.tasks.end() || !task->isFinished)
        return false;
    // Erasing frees the line and `finished` keeps the same task from being given again, so both
    // must come before giveFirstTasks(). From here on only `sid` may be used, as the iterator is
    // no longer valid.
    state.tasks.erase(task);
    state.finished.insert(sid);
    // Paid before the next task is chosen, so that a level gained by the reward already counts for
    // it.
    reward(player, sid);
    giveFirstTasks(player);
    return true;
}

// Reads awards in groups of three fields separated by commas: the name, the amounts and a third
// field that isn't used. An incomplete group at the end is passed over.
void giveAwards(PlayerState& player, const std::string& list)
{
    // The place of a name is the reward type handed to give(), so the order matters: "oil" is 2.
    // The empty name only fills place 0.
    static constexpr const char* names[] = { "", "metal", "oil", "silicon", "uranium", "money", "exp", "gem" };
    constexpr std::string_view prop = "sample_prop_name_";
    std::vector<std::string> fields = str_kit::split(list, ",");
    for (std::size_t i = 0; i + 2 < fields.size(); i += 3) {
        std::vector<int> amounts;
        str_kit::setIntArrayContent(amounts, fields[i + 1], ":");
        // The amounts go by the player's level, and the last holds for all higher levels. With
        // "10:20:30", level 2 gets 20 and level 9 gets 30; a single amount is the same for
        // everybody.
        int amount = amounts[std::min(amounts.size(), static_cast<std::size_t>(player.level)) - 1];
        if (fields[i].starts_with(prop))
            player.give({ RewardType::Item, amount, std::atoi(fields[i].c_str() + prop.size()) });
        else if (fields[i] == "sample_general_honour")
            player.addReputation(amount);
        else if (auto name = std::ranges::find(names, fields[i].substr(std::string_view("sample_general_").size()));
                 name != std::end(names))
            player.give({ static_cast<int>(name - names), amount });
    }
}

void drawOrders(PlayerState& player)
{
    DailyState& daily = player.part<TasksState>().daily;
    constexpr std::size_t offered = 5;
    std::vector<TaskState> all;
    for (const auto& [sid, data] : Catalog::shipped().all("taskFactory"))
        if (data.kind == "task" && data.number("type") == 4 && isOpenTo(player, sid))
            all.push_back({ sid, false, 0, sid % 100 });
    // Shuffling all open orders and keeping the first five gives a random choice without repeats.
    // If fewer are open, all of them are offered. The sorting afterwards only affects how they are
    // listed.
    std::ranges::shuffle(all, chance());
    all.resize(std::min(all.size(), offered));
    std::ranges::sort(all, {}, &TaskState::sid);
    daily.orders = all;
    // A new draw also drops the accepted order, so that `current` never points to one that is no
    // longer offered.
    daily.current = 0;
    daily.isFinished = false;
}

bool acceptOrder(PlayerState& player, int sid)
{
    DailyState& daily = player.part<TasksState>().daily;
    // Refuses while another order is running, when the limit of finished orders is reached, and
    // for an order that isn't on offer.
    if (daily.current || daily.done >= DailyOrders::most || !std::ranges::count(daily.orders, sid, &TaskState::sid))
        return false;
    daily.current = sid;
    // Remembers the count at this moment, so that checkOrder() leaves out everything done before.
    daily.countedFrom = timesOf(player, deedOf(sid));
    return true;
}

// Gives up the accepted order but keeps the offer, so the same order can be taken again from 0.
// The number of orders done stays as it is.
void cancelOrder(PlayerState& player)
{
    DailyState& daily = player.part<TasksState>().daily;
    daily.current = 0;
    daily.isFinished = false;
    for (TaskState& order : daily.orders)
        order.have = 0;
}

// The caller has to make sure that the order is fulfilled or paid for; nothing is checked here.
void finishOrder(PlayerState& player)
{
    DailyState& daily = player.part<TasksState>().daily;
    // Must come before drawOrders(), which sets `current` to 0 and so would leave nothing to pay
    // for.
    reward(player, daily.current);
    ++daily.done;
    countDeed(player, Deed::Order);
    drawOrders(player);
}

void writeTask(client::IoBuffer& buffer, const TaskState& task)
{
    buffer.writeShort(task.sid);
    buffer.writeBoolean(task.isFinished);
    buffer.writeInt(task.have);
    buffer.writeInt(task.want);
}

void writeDailySet(const PlayerState& player, client::IoBuffer& buffer)
{
    const DailyState& daily = player.part<TasksState>().daily;
    // The set begins with its sid and a flag like a single task, and tell() sends both with the
    // same type of push. So it is the sid that tells the game which form follows.
    buffer.writeShort(TaskSid::dailySet);
    buffer.writeBoolean(daily.isFinished);
    buffer.writeShort(daily.current);
    buffer.writeByte(static_cast<int>(daily.orders.size()));
    for (const TaskState& order : daily.orders) {
        buffer.writeShort(order.sid);
        buffer.writeBoolean(order.have == order.want);
        buffer.writeInt(order.have);
    }
}

void writeTasksAndOrders(const PlayerState& player, client::IoBuffer& buffer, int)
{
    const TasksState& state = player.part<TasksState>();
    // The daily set is written as the last entry of the list, hence the one more: 4 tasks give a
    // count of 5.
    buffer.writeByte(static_cast<int>(state.tasks.size()) + 1);
    for (const TaskState& task : state.tasks)
        writeTask(buffer, task);
    writeDailySet(player, buffer);
}

} // namespace practice
