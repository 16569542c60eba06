// Players collect the nine pieces of an old chart.

#include "server/Chance.h"
#include "server/PlayerState.h"
#include "server/activities/Week.h"
#include "server/lottery/LotteryCommands.h"
#include "server/lottery/LotteryState.h"
#include "server/mail/RewardMail.h"

#include <algorithm>

namespace practice {

// Counts how many of each piece a player holds in `picture`, where index 0 is piece 1. draw adds
// pieces by chance, sell adds one of the player's choice, and claim trades one of each for the
// reward below. advancePicture settles what is left when the week changes, and pays the same
// reward for each whole chart.
const char* const pictureReward = "7,100:8,4003,1:8,2022,2";

namespace {

void writePieces(const LotteryState& state, client::IoBuffer& reply)
{
    reply.writeByte(pieces);
    for (int count : state.picture)
        reply.writeShort(count);
}

void tell(CommandRequest& request)
{
    const LotteryState& state = request.player().part<LotteryState>();
    request.reply.writeBoolean(state.hasFreePiece);
    // The order is what the game reads: one piece by chance, ten by chance, one of choice.
    for (int price : { onePiecePrice, tenPiecesPrice, piecePrice })
        request.reply.writeShort(price);
    writePieces(state, request.reply);
}

void draw(CommandRequest& request)
{
    PlayerState& player = request.player();
    LotteryState& state = player.part<LotteryState>();
    const bool isTen = request.body.readBoolean();
    // The test for ten comes first, so that a draw of ten is paid in full and leaves the free
    // piece for later.
    const bool isFree = !isTen && std::exchange(state.hasFreePiece, false);
    if (!isFree)
        player.payGems(isTen ? tenPiecesPrice : onePiecePrice);
    for (int i = 0; i < (isTen ? 10 : 1); ++i)
        ++state.picture[static_cast<std::size_t>(between(0, pieces - 1))];
    request.reply.writeBoolean(state.hasFreePiece);
    writePieces(state, request.reply);
}

void claim(CommandRequest& request)
{
    PlayerState& player = request.player();
    LotteryState& lottery = player.part<LotteryState>();
    // A single missing piece prevents the claim, so no count can fall below 0 in the loop that
    // follows.
    if (std::ranges::find(lottery.picture, 0) != lottery.picture.end())
        throw Refusal("finish_chip_first");
    // Takes one of each and leaves the duplicates: counts of 3, 1 and 2 become 2, 0 and 1.
    for (int& count : lottery.picture)
        --count;
    request.award(rewardsIn(pictureReward));
}

void sell(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int piece = request.body.readUnsignedByte();
    // Requests count pieces from 1. Checked before payment, as the number becomes an index.
    if (piece < 1 || piece > pieces)
        throw Refusal("not_sold");
    player.payGems(piecePrice);
    ++player.part<LotteryState>().picture[static_cast<std::size_t>(piece - 1)];
    writePieces(player.part<LotteryState>(), request.reply);
}

} // namespace

// Each week has its own chart: as a new week begins, this mails what the player's whole charts bring, and takes his pieces.
void advancePicture(PlayerState& player, int now)
{
    LotteryState& state = player.part<LotteryState>();
    // The exchange stores the new week at once, so the settlement happens once a week, on the
    // first call in it.
    if (std::exchange(state.pictureWeek, weekOf(now)) == weekOf(now))
        return;
    std::vector<RewardState> won;
    // The rarest piece limits the whole charts: if the smallest count is 2, the reward is added
    // twice.
    for (int whole = std::ranges::min(state.picture); whole > 0; --whole)
        std::ranges::copy(rewardsIn(pictureReward), std::back_inserter(won));
    mailUnclaimed(player, "From your torn chart", "The week of the torn chart is over", won, now);
    // Has to come last, since the whole charts are counted from these pieces.
    state.picture.fill(0);
}

Commands pictureCommands()
{
    return {
        { { ServerPort::activity, ActivityRequest::GetTornChart }, tell },
        { { ServerPort::activity, ActivityRequest::DrawPieces }, draw },
        { { ServerPort::activity, ActivityRequest::ClaimForChart }, claim },
        { { ServerPort::activity, ActivityRequest::BuyPiece }, sell },
    };
}

} // namespace practice
