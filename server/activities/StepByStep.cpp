/*
 * Runs a chain of eight points beside which two more rewards lie, one free and one for players who
 * buy gems during the round. The chain's progress is in the shared ChainState, and the side
 * rewards have their own flags, which stateOf turns into the same kinds of step. advance mails a
 * finished point from an earlier round and then sets up the current one. arrive counts visits,
 * claim pays for points of both kinds, and tell pushes the state after a change or a purchase.
 */
#include "server/activities/StepByStep.h"

#include "common/ActivityTerms.h"
#include "common/ClientPort.h"
#include "common/PromotionKind.h"
#include "common/Pushes.h"
#include "kit/timeKit.h"
#include "server/LocalTime.h"
#include "server/activities/GemDays.h"
#include "server/mail/RewardMail.h"
#include "server/player/PlayerJson.h"
#include "server/tasks/Deeds.h"

#include <cstdio>

namespace practice {

template <class Archive> void fields(StepByStepState& state, Archive field)
{
    // The cast picks the overload for the chain's own fields. Without it this function would call
    // itself without end.
    fields(static_cast<ChainState&>(state), field);
    field("visits", state.visits);
    field("boughtBefore", state.boughtBefore);
    field("hasGreeted", state.hasGreeted);
    field("hasTraded", state.hasTraded);
    field("told", state.told);
}

namespace {

using client::IoBuffer;

constexpr int type = PromotionKind::StepByStep;
using enum StepBesideWay::Type;

// A running total that arrive raises. A new round doesn't set it back in advance, unlike the flags
// of the side rewards.
int visits(const PlayerState& player) { return player.part<StepByStepState>().visits; }

// What each point of the activity asks for, in the order of the static data, whose texts tell it to the player
constexpr ChainPoint points[] {
    { visits, 1 },
    { timesOf<Deed::Victory>, 1 },
    { timesOf<Deed::Ship>, 3 },
    { visits, 1 },
    { visits, 1 },
    { specialBattles, 1 },
    { timesOf<Deed::Search>, 1 },
    { achievementStages, 1 },
};

// Gems that the player has ever bought. VIP points would count too many, since some are given away.
int gemsBought(const PlayerState& player) { return static_cast<int>(player.part<GemDaysState>().bought); }

ChainStep::Step stateOf(const PlayerState& player, StepBesideWay::Type side)
{
    const StepByStepState& state = player.part<StepByStepState>();
    if (side == Login)
        return state.hasGreeted ? ChainState::Claimed : ChainState::Done;
    return state.hasTraded ? ChainState::Claimed : gemsBought(player) > state.boughtBefore ? ChainState::Done : ChainState::ToDo;
}

void advance(PlayerState& player, int now)
{
    StepByStepState& state = player.part<StepByStepState>();
    const Round round = roundOf(*player.realm, type, now);
    // Uses the point of the earlier round, so it has to run before beginChain. Only the chain's
    // own point is mailed; the side rewards are simply reset below. A point that the catalog
    // doesn't know is skipped.
    if (state.round != round.number && state.step == ChainState::Done)
        if (const Template* point = Catalog::shipped().find("progreesivePointFactory", state.point))
            mailUnclaimed(
                player, "From your last step", "This round of \"Step by step\" is over", contentOf(point->number("awardbag")), now);
    if (beginChain(state, player, points, round.number)) {
        state.hasGreeted = state.hasTraded = false;
        // told starts at the same total, so that purchases made before the round don't look like
        // news to tell.
        state.boughtBefore = state.told = gemsBought(player);
    }
    if (round.isOn(now))
        advanceChain(state, player, points);
}

std::string timeOfDay(int now)
{
    char text[16];
    const int time = toLocalTime(now) % secondsADay;
    // At 48600 seconds into the local day, 48600 / 3600 gives 13, and the remaining 1800 / 60
    // gives 30: "13:30".
    std::snprintf(text, sizeof text, "%02d:%02d", time / secondsAnHour, time % secondsAnHour / 60);
    return text;
}

void write(const PlayerState& player, const Round& round, IoBuffer& buffer, int now)
{
    const StepByStepState& state = player.part<StepByStepState>();
    buffer.writeInt(round.endsAt - now);
    buffer.writeUtf("From " + timeOfDay(round.startsAt) + " to " + timeOfDay(round.endsAt));
    buffer.writeUtf("steps_time_lighthouse");
    buffer.writeUtf("steps_time_trader");
    buffer.writeShort(state.point);
    buffer.writeByte(state.step);
    buffer.writeByte(stateOf(player, Login));
    buffer.writeByte(stateOf(player, Recharge));
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    StepByStepState& state = player.part<StepByStepState>();
    // exchange returns the total that was last told and stores the present one, so each purchase
    // counts as news once.
    const bool hasBought = std::exchange(state.told, gemsBought(player)) != gemsBought(player);
    const Round round = roundOf(*player.realm, type, now);
    // isNew is cleared before the other conditions are looked at. Outside a round the news is
    // therefore used up without a push.
    if ((std::exchange(state.isNew, false) || hasBought) && round.isOn(now))
        pushes.push_back(pushOf(ClientPort::activity, ActivityPush::Steps, [&](IoBuffer& push) { write(player, round, push, now); }));
}

void claim(CommandRequest& request)
{
    PlayerState& player = request.player();
    StepByStepState& state = player.part<StepByStepState>();
    checkIsOn(player, type);
    const int sid = request.body.readShort();
    const Template* point = Catalog::shipped().find("progreesivePointFactory", sid);
    // The point's type tells a side reward from a point of the chain. An unknown sid gets 0 here,
    // so that the lines below can run before it is refused.
    const int side = point ? point->number("type") : 0;
    const bool isBeside = side == Login || side == Recharge;
    // A point of the chain counts only if it is the one the player stands at. Any other sid gets 0
    // in place of a step.
    const int step = isBeside ? stateOf(player, static_cast<StepBesideWay::Type>(side)) : sid == state.point ? state.step : 0;
    if (!point)
        throw Refusal("not_now");
    if (step != ChainState::Done)
        throw Refusal("round_over");
    if (isBeside) {
        (side == Login ? state.hasGreeted : state.hasTraded) = true;
        // A side reward doesn't go through passPoint, so the flag is set here to make tell send
        // the changed state.
        state.isNew = true;
    }
    writeRewards(request.reply, player.openBag(point->number("awardbag")));
    if (!isBeside)
        passPoint(state, player, points);
}

// The game reports that the player has gone where a task led him. Some tasks ask for no more.
void arrive(CommandRequest& request)
{
    PlayerState& player = request.player();
    checkIsOn(player, type);
    ++player.part<StepByStepState>().visits;
    // Counts the visit towards the present point at once, instead of waiting for the next regular
    // call of advance.
    advance(player, player.clock);
}

} // namespace

// write serves both the list of activities and the push in tell, so the two have the same layout.
extern const Area stepByStepArea {
    .name = "step by step",
    .commands = { { { ServerPort::activity, ActivityRequest::ClaimStep }, claim },
        { { ServerPort::activity, ActivityRequest::ArriveAtStep }, arrive } },
    .player = { .kept = kept<StepByStepState>, .advance = advance },
    .tell = tell,
    .activities = { { type, write } },
};

} // namespace practice
