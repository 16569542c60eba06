/*
 * Leads the player along a chain of ten points, each of which asks for a number of deeds and pays
 * an award. advance first mails the award of a finished point that was left over from an earlier
 * round, then lets the shared chain code begin the current round and count progress while it is
 * on. claim pays for a point that is Done and passes on to the next, and tell pushes the state
 * when isNew is set.
 */
#include "server/activities/SailingEra.h"

#include "common/ClientPort.h"
#include "common/PromotionKind.h"
#include "common/Pushes.h"
#include "server/activities/GemDays.h"
#include "server/friends/FriendsState.h"
#include "server/mail/RewardMail.h"
#include "server/player/PlayerJson.h"
#include "server/tasks/Deeds.h"

namespace practice {

namespace {

using client::IoBuffer;

constexpr int type = PromotionKind::SailingEra;

// The tasks at the route's points, in the order of the static data, whose texts tell them to the player
constexpr ChainPoint points[] {
    { timesOf<Deed::Ship>, 5, "7,10:8,2018,1" },
    { [](const PlayerState& player) { return static_cast<int>(player.part<FriendsState>().friends.size()); }, 1, "7,10:8,2051,1" },
    { timesOf<Deed::Victory>, 3, "7,15:8,2021,2" },
    { timesOf<Deed::Haul>, 1, "7,15:8,2018,2" },
    { specialBattles, 1, "7,20:8,4001,1" },
    { timesOf<Deed::Ship>, 10, "7,20:8,2021,3" },
    { timesOf<Deed::Haul>, 2, "7,25:8,2051,2" },
    { timesOf<Deed::Search>, 1, "7,25:8,2022,1" },
    { achievementStages, 1, "7,30:8,4002,1" },
    { [](const PlayerState& player) { return static_cast<int>(player.part<GemDaysState>().bought); }, 100, "7,50:8,2022,3" },
};

// Points count from 1, so point 1 reads points[0]. state.point has to lie between 1 and the number
// of points, or this reads outside the table.
std::vector<RewardState> awardsOf(const SailingEraState& state) { return rewardsIn(points[state.point - 1].award); }
bool isLast(const SailingEraState& state) { return state.point == static_cast<int>(std::size(points)); }

// The last point brings twice its gems.
std::vector<RewardState> wonBy(const SailingEraState& state)
{
    std::vector<RewardState> awards = awardsOf(state);
    // Relies on the last award naming its gems first: of "7,50:8,2022,3" the 50 becomes 100 and
    // the 3 stays.
    if (isLast(state))
        awards.front().amount *= 2;
    return awards;
}

void advance(PlayerState& player, int now)
{
    SailingEraState& state = player.part<SailingEraState>();
    const Round round = roundOf(*player.realm, type, now);
    // Has to come before beginChain, because wonBy still needs the point that the player had
    // reached in the earlier round.
    if (state.round != round.number && state.step == SailingEraState::Done)
        mailUnclaimed(player, "From the sailing era", "This round of the sailing era is over", wonBy(state), now);
    beginChain(state, player, points, round.number);
    if (round.isOn(now))
        advanceChain(state, player, points);
}

void write(const PlayerState& player, const Round& round, IoBuffer& buffer, int now)
{
    const SailingEraState& state = player.part<SailingEraState>();
    buffer.writeInt(round.endsAt - now);
    buffer.writeShort(state.point);
    buffer.writeByte(state.step);
    const std::vector<RewardState> awards = awardsOf(state);
    // Counts the numbers that follow, not the awards: two awards make 4. The amounts sent are
    // those of the table, since the doubling is done in wonBy alone.
    buffer.writeByte(static_cast<int>(2 * awards.size()));
    for (const RewardState& award : awards) {
        buffer.writeInt(award.sid);
        buffer.writeInt(static_cast<int>(award.amount));
    }
}

void claim(CommandRequest& request)
{
    PlayerState& player = request.player();
    SailingEraState& state = player.part<SailingEraState>();
    checkIsOn(player, type);
    // The game names the point it wants paid, so a claim that arrives after the chain has moved on
    // doesn't pay for another point.
    if (request.body.readShort() != state.point || state.step != SailingEraState::Done)
        throw Refusal("round_over");
    // wonBy reads state.point, so the award is worked out before passPoint gets the state.
    request.award(wonBy(state));
    passPoint(state, player, points);
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    if (std::exchange(player.part<SailingEraState>().isNew, false))
        pushes.push_back(pushOf(ClientPort::activity, ActivityPush::SailingEra,
            [&](IoBuffer& push) { write(player, roundOf(*player.realm, type, now), push, now); }));
}

} // namespace

extern const Area sailingEraArea {
    .name = "sailing era",
    .commands = { { { ServerPort::activity, ActivityRequest::ClaimSailingEra }, claim } },
    .player = { .kept = kept<SailingEraState>, .advance = advance },
    .tell = tell,
    .activities = { { type, write } },
};

} // namespace practice
