/*
 * Lets a player pay gems to join a plan, and hands out bags for levels and for the number of
 * members. Joining opens the bags for levels, while those for members depend on the count and the
 * player's level. The count isn't stored as such but worked out by one function, which the
 * messages and the claims share. The sets in the state hold what was taken, and `told` holds the
 * count last sent, so that only a change is pushed.
 */
#include "server/activities/GrowthPlan.h"

#include "common/ClientPort.h"
#include "common/OpeningLevels.h"
#include "common/Pushes.h"
#include "server/RealmState.h"
#include "server/player/PlayerJson.h"

#include <algorithm>

namespace practice {

template <class Archive> void fields(GrowthPlanState& state, Archive field)
{
    field("hasJoined", state.hasJoined);
    field("levels", state.levels);
    field("numbers", state.numbers);
    field("told", state.told);
}

namespace {

using client::IoBuffer;

// How many players have joined the growth plan. Besides the real ones, a captain whom the server has invented joins every few minutes.
int members(const PlayerState& player, int now)
{
    // The invented members grow from 96 by one every 300 seconds and stop at 1200 after 92 hours.
    // Real members come on top of that limit: 3000 seconds after the start, with 4 of them, the
    // count is 96 + 10 + 4 = 110.
    constexpr int first = 96, most = 1200, secondsForMember = 300;
    const auto& everybody = player.realm->everybody();
    const auto players = std::ranges::count_if(everybody, [](const PlayerState* one) { return one->part<GrowthPlanState>().hasJoined; });
    return std::min(first + (now - player.realm->part<CalendarState>().begunAt) / secondsForMember, most) + static_cast<int>(players);
}

void write(const PlayerState& player, IoBuffer& buffer, int now)
{
    const GrowthPlanState& state = player.part<GrowthPlanState>();
    buffer.writeBoolean(state.hasJoined);
    buffer.writeShort(static_cast<int>(state.levels.size()));
    // Only rewards that were taken are listed, so the flag after each is true.
    for (int level : state.levels) {
        buffer.writeByte(level);
        buffer.writeBoolean(true);
    }
    buffer.writeInt(members(player, now));
    buffer.writeShort(static_cast<int>(state.numbers.size()));
    for (int number : state.numbers) {
        buffer.writeInt(number);
        buffer.writeBoolean(true);
    }
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    const int number = members(player, now);
    // The exchange stores the new count and yields the old one, so an unchanged count sends
    // nothing.
    if (std::exchange(player.part<GrowthPlanState>().told, number) != number)
        pushes.push_back(pushOf(ClientPort::news, NewsPush::GrowthPlan, [number](IoBuffer& push) { push.writeInt(number); }));
}

// A veteran has joined the growth plan already and taken its first bags.
void begin(PlayerState& player, int now)
{
    if (player.past == Past::Veteran)
        player.part<GrowthPlanState>() = { .hasJoined = true, .levels = { 10, 20 }, .numbers = { 50 } };
    // Must follow the assignment above, which sets `told` back to 0. The first tell then pushes
    // only if the count has changed since.
    player.part<GrowthPlanState>().told = members(player, now);
}

const Template& rules() { return Catalog::shipped().rules("ActivityFactory"); }

void join(CommandRequest& request)
{
    PlayerState& player = request.player();
    if (player.part<GrowthPlanState>().hasJoined || player.level > OpeningLevels::lastForGrowthPlan)
        throw Refusal("not_now");
    // Payment comes before the flag, so a player whose payment throws hasn't joined.
    player.payGems(rules().number("growUpActivityCostGem"));
    player.part<GrowthPlanState>().hasJoined = true;
}

void give(PlayerState& player, std::set<int>& taken, int number, int bag)
{
    // Comes before the bag, so that a number refused here opens nothing.
    takeOnce(taken, number);
    player.openBag(bag);
}

void giveForLevel(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int level = request.body.readByte();
    const std::vector<int> steps = rules().list("growUpActivityLevelArray"); // by turns a level and the sid of the bag for it
    // The bound skips an incomplete pair at the end. The level comes from the request, so it must
    // be in the list and the player must have reached it.
    for (std::size_t i = 0; i + 1 < steps.size(); i += 2)
        if (steps[i] == level && player.part<GrowthPlanState>().hasJoined && player.level >= level) {
            give(player, player.part<GrowthPlanState>().levels, level, steps[i + 1]);
            return request.reply.writeByte(level);
        }
    throw Refusal("not_now");
}

void giveForMembers(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int number = request.body.readInt();
    // By turns a number of members, the sid of the bag for it, and the level that the player needs to take the bag.
    const std::vector<int> steps = rules().list("growUpActivityNumArray");
    // Steps by three. The count is taken at the player's clock, and a number that isn't in the
    // list ends in the refusal below.
    for (std::size_t i = 0; i + 2 < steps.size(); i += 3)
        if (steps[i] == number && members(player, player.clock) >= number && player.level >= steps[i + 2]) {
            give(player, player.part<GrowthPlanState>().numbers, number, steps[i + 1]);
            return request.reply.writeInt(number);
        }
    throw Refusal("not_now");
}

} // namespace

extern const Area growthPlanArea {
    .name = "growth plan",
    .commands = { { { ServerPort::player, PlayerRequest::JoinGrowthPlan }, join },
        { { ServerPort::player, PlayerRequest::ClaimPlanForLevel }, giveForLevel },
        { { ServerPort::player, PlayerRequest::ClaimPlanForMembers }, giveForMembers } },
    .player = { .kept = kept<GrowthPlanState>, .begin = begin },
    .block = { { "growth plan", write } },
    .tell = tell,
};

} // namespace practice
