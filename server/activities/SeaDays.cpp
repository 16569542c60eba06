/*
 * Rewards a player for each day of a week on which he was aboard, and sells him the rewards of
 * days he missed. begin sets up the week, noteDay fills aboard, and statusOf derives a day's state
 * from aboard, taken and the calendar. The commands claim and buyBack both pass through readDay,
 * which checks the day, and give, which marks it as taken. Once the time for claims is over,
 * advance mails what is left and clears the state when a new week starts.
 */
#include "server/activities/SeaDays.h"

#include "common/ActivityTerms.h"
#include "common/PromotionKind.h"
#include "server/mail/RewardMail.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"
#include "server/shop/ShopOffers.h"

#include <algorithm>

namespace practice {

template <class Archive> void fields(SeaDaysState& state, Archive field)
{
    field("firstDay", state.week.firstDay);
    field("aboard", state.aboard);
    field("taken", state.taken);
    field("boughtBack", state.boughtBack);
}

namespace {

using client::IoBuffer;

constexpr int promotion = PromotionKind::DaysAtSea;
using enum DayAtSea::State;

// Settled players and veterans begin the activity as if they had already missed a day.
void begin(PlayerState& player, int now)
{
    SeaDaysState& state = player.part<SeaDaysState>();
    state.week = Week::of(player.past, now);
    // Days count from 0, so { 0, 2 } leaves out day 1, which statusOf calls Missed as soon as the
    // week is past it.
    if (player.past == Past::Settled || player.past == Past::Veteran)
        state.aboard = { 0, 2 };
    // Replaces the set that the check above has just given to veterans too. Here day 4 is the one
    // left out.
    if (player.past == Past::Veteran)
        state.aboard = { 0, 1, 2, 3, 5, 6 };
    // Players who got days above count as paid for day 0, so they can't claim it again.
    if (!state.aboard.empty())
        state.taken = { 0 };
}

// Notes that the player is aboard today. Called only for connected players, since the server looks for news for nobody else.
void noteDay(PlayerState& player, std::vector<Push>&, int now)
{
    SeaDaysState& state = player.part<SeaDaysState>();
    // This may run many times a day, but the set keeps one entry. The days noted here later index
    // seaDayAwards, so none may be noted outside the week.
    if (state.week.isOn(now))
        state.aboard.insert(state.week.day(now));
}

void advance(PlayerState& player, int now)
{
    SeaDaysState& state = player.part<SeaDaysState>();
    // insert tells whether the day was still unpaid and marks it as paid in the same step, so a
    // later call finds nothing more to mail. The mail has to come before week.advance below, after
    // which aboard and taken are wiped.
    if (!state.week.isForClaims(now)) {
        std::vector<RewardState> won;
        for (int day : state.aboard)
            if (state.taken.insert(day).second)
                std::ranges::copy(grown(rewardsIn(seaDayAwards[day]), player.level), std::back_inserter(won));
        mailUnclaimed(player, "For your days at sea", "Your days at sea are over", won, now);
    }
    if (state.week.advance(now))
        state = { .week = state.week };
}

DayAtSea::State statusOf(const PlayerState& player, int day)
{
    const SeaDaysState& state = player.part<SeaDaysState>();
    if (state.taken.contains(day))
        return Claimed;
    if (state.aboard.contains(day))
        return Claimable;
    // Today is never Missed, only days before it: on day 3 an absent day 2 is Missed, while days 3
    // and later are NotYet.
    return day < state.week.day(player.clock) ? Missed : NotYet;
}

} // namespace

// Takes the dearest of the missed days and multiplies it by the purchases made so far plus one. If
// that day comes to 40 gems, the first purchase costs 40, and the second 80 if an equally dear day
// is still missed. The result is 0 when no day is missed. The rewards are priced as listed,
// without the growth by level that give applies.
int priceOfMissedDay(const PlayerState& player)
{
    constexpr int share = 60;
    int price = 0;
    for (int day = 0; day < Week::days; ++day)
        if (statusOf(player, day) == Missed)
            price = std::max(price, priceOf(rewardsIn(seaDayAwards[day]), share));
    return price * (player.part<SeaDaysState>().boughtBack + 1);
}

namespace {

void tellDays(CommandRequest& request)
{
    const PlayerState& player = request.player();
    const Week& week = player.part<SeaDaysState>().week;
    const int begun = std::min(week.day(player.clock) + 1, Week::days);
    request.body.readByte();
    request.reply.writeByte(Week::days);
    for (int day = 0; day < Week::days; ++day) {
        request.reply.writeShort(day);
        request.reply.writeByte(statusOf(player, day));
        writeRewards(request.reply, grown(rewardsIn(seaDayAwards[day]), player.level));
        // Progress towards the day, which can't exceed the day's own number. On day 2 three days
        // have begun, so days 0, 1 and 2 send 1, 2 and 3, and later days send 3.
        request.reply.writeByte(std::min(begun, day + 1));
    }
    request.reply.writeInt(priceOfMissedDay(player));
    request.reply.writeByte(0);
    request.reply.writeInt(week.secondsLeft(player.clock));
}

int readDay(CommandRequest& request, DayAtSea::State wanted)
{
    const PlayerState& player = request.player();
    request.body.readByte();
    const int day = request.body.readByte();
    if (!player.part<SeaDaysState>().week.isForClaims(player.clock))
        throw Refusal("Promotions_End");
    // The day comes from the game and indexes seaDayAwards in give, so its range is checked here.
    if (day < 0 || day >= Week::days || statusOf(player, day) != wanted)
        throw Refusal("not_now");
    return day;
}

void give(CommandRequest& request, int day)
{
    PlayerState& player = request.player();
    // Marked before the price is worked out below, so that the reply no longer counts this day as
    // missed.
    player.part<SeaDaysState>().taken.insert(day);
    request.award(grown(rewardsIn(seaDayAwards[day]), player.level));
    request.reply.writeInt(priceOfMissedDay(player));
}

void claim(CommandRequest& request) { give(request, readDay(request, Claimable)); }

void buyBack(CommandRequest& request)
{
    const int day = readDay(request, Missed);
    // The price depends on boughtBack, so it is paid before the count goes up. The price that give
    // then sends is already that of the next purchase.
    request.player().payGems(priceOfMissedDay(request.player()));
    ++request.player().part<SeaDaysState>().boughtBack;
    give(request, day);
}

} // namespace

// noteDay takes the place of a tell function, though it pushes nothing: it uses the call to note
// the day.
extern const Area seaDaysArea {
    .name = "sea days",
    .commands = { { { ServerPort::activity, ActivityRequest::AboutSeaDays, ActivityRequest::GetDays }, tellDays },
        { { ServerPort::activity, ActivityRequest::AboutSeaDays, ActivityRequest::ClaimDay }, claim },
        { { ServerPort::activity, ActivityRequest::AboutSeaDays, ActivityRequest::BuyBackDay }, buyBack } },
    .player = { .kept = kept<SeaDaysState>, .begin = begin, .advance = advance },
    .tell = noteDay,
    .promotions
    = { { promotion, [](const PlayerState& player, IoBuffer& buffer, int now) { player.part<SeaDaysState>().week.write(buffer, now); } } },
};

} // namespace practice
