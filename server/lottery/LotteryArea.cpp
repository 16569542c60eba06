/*
 * Joins the draws of this directory into one Area. The fields templates name what is stored of
 * LotteryState, advance brings a player's state up to the current day, week and rounds, and
 * everything gathers the commands. The table at the end connects these with the functions that
 * write each draw's state for the game. A new draw therefore needs its state in fields, its reset
 * in advance, its commands in everything and its writer in the table.
 */
#include "common/PromotionKind.h"
#include "server/LocalTime.h"
#include "server/activities/Week.h"
#include "server/lottery/LotteryCommands.h"
#include "server/lottery/LotteryState.h"
#include "server/player/PlayerJson.h"

namespace practice {

template <class Archive> void fields(LotteryState::Wheel& wheel, Archive field)
{
    field("round", wheel.round);
    field("drawn", wheel.drawn);
}

// `told` has no entry here, so it isn't stored and begins at 0 again in a state that is read back.
template <class Archive> void fields(LotteryState::Spending& spending, Archive field)
{
    field("round", spending.round);
    field("spentBefore", spending.spentBefore);
    field("spent", spending.spent);
    field("claimed", spending.claimed);
}

template <class Archive> void fields(LotteryState::Cards& cards, Archive field)
{
    field("round", cards.round);
    field("isDealt", cards.isDealt);
    // Only indices into `cardPrizes` are stored, not the rewards themselves.
    field("prizes", cards.prizes);
    field("drawn", cards.drawn);
    field("refreshes", cards.refreshes);
}

template <class Archive> void fields(LotteryState::Board& board, Archive field)
{
    field("round", board.round);
    field("place", board.place);
    field("used", board.used);
}

template <class Archive> void fields(LotteryState& state, Archive field)
{
    field("day", state.day);
    field("luckDraws", state.luckDraws);
    field("luckyDraws", state.luckyDraws);
    field("lowWaits", state.lowWaits);
    field("highWaits", state.highWaits);
    field("mark", state.mark);
    field("own", state.own);
    field("common", state.common);
    // The key differs from the member's name. Values already stored are found by the key, so it
    // has to stay even if the member is renamed.
    field("ladder", state.spending);
    field("cards", state.cards);
    field("dice", state.dice);
    field("chart", state.chart);
    field("pictureWeek", state.pictureWeek);
    field("hasFreePiece", state.hasFreePiece);
    field("picture", state.picture);
}

namespace {

using client::IoBuffer;

void advance(PlayerState& player, int now)
{
    LotteryState& state = player.part<LotteryState>();
    const int day = dayOf(now);
    // Stores the new day and compares the old one, so the daily counts are cleared once however
    // often this runs. lowWaits and highWaits are left alone: boxes that were paid for can still
    // be opened on a later day.
    if (std::exchange(state.day, day) != day) {
        state.luckDraws = state.luckyDraws = 0;
        state.hasFreePiece = true;
    }
    // These four compare week or round themselves, so they are called each time and not just on a
    // new day. The two multiplying wheels are missing here because their draw function resets
    // them.
    advancePicture(player, now);
    advanceSpending(player, now);
    advanceCards(player, now);
    advanceBoards(player, now);
}

Commands everything()
{
    Commands all = boxCommands();
    all.merge(wheelCommands());
    all.merge(multiplierCommands());
    all.merge(pictureCommands());
    all.merge(spendingCommands());
    all.merge(cardCommands());
    all.merge(boardCommands());
    return all;
}

// The member is a template argument, so that each flag gets a plain function with the signature
// that the block's table needs.
template <bool LotteryState::*flag> void writeFlag(const PlayerState& player, IoBuffer& buffer, int)
{
    buffer.writeBoolean(player.part<LotteryState>().*flag);
}
template <int LotteryState::*number> void writeNumber(const PlayerState& player, IoBuffer& buffer, int)
{
    buffer.writeShort(player.part<LotteryState>().*number);
}

// Needs nothing from the player, since the torn chart ends with the week for everybody.
void writePicture(const PlayerState&, IoBuffer& buffer, int now)
{
    buffer.writeByte(0);
    buffer.writeInt(secondsToNextWeek(now));
}

} // namespace

void giveWon(PlayerState& player, const std::vector<RewardState>& won)
{
    // Remembers the gem news from before the gift and puts it back afterwards. What was noted
    // earlier, such as the price just paid, stays, while the gain is dropped from the news only;
    // the player still receives the gems.
    const std::int64_t paid = player.news.gems;
    player.giveAll(won);
    player.news.gems = paid;
}

extern const Area lotteryArea {
    .name = "lottery",
    .commands = everything(),
    .player = { .kept = kept<LotteryState>, .advance = advance },
    .block = {
        { "low draw", writeFlag<&LotteryState::lowWaits> },
        { "high draw", writeFlag<&LotteryState::highWaits> },
        { "draw mark", writeNumber<&LotteryState::mark> },
        { "luck draws", writeNumber<&LotteryState::luckDraws> },
        { "lucky lottos", writeNumber<&LotteryState::luckyDraws> },
        { "lucky lottery", writeOwnWheel },
    },
    .tell = tellSpending,
    .activities = {
        { commonWheel, writeCommonWheel },
        { spending, writeSpending },
        { sixCards, writeCards },
        { diceBoard, writeDice },
        { chartDraw, writeChart },
    },
    .promotions = { { PromotionKind::GemWheel, writeLuck }, { PromotionKind::LuckyLotto, writeLucky }, { PromotionKind::TornChart, writePicture } },
};

} // namespace practice
