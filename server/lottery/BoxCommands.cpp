// The daily lottery: a draw deals nine boxes, and the player opens one.

#include "common/ItemSid.h"
#include "common/Prices.h"
#include "server/PlayerState.h"
#include "server/lottery/LotteryCommands.h"
#include "server/lottery/LotteryState.h"
#include "server/player/Growth.h"
#include "server/welfare/WelfareState.h"

namespace practice {

namespace {

// Runs a draw in two steps that share one flag for each panel in LotteryState. deal takes the
// price and raises the flag; open needs the flag, lowers it, and only then draws what the nine
// boxes hold. `low` and `high` serve both as the panel number in requests and as part of the
// command keys.
constexpr int low = PlayerRequest::DrawLow, high = PlayerRequest::DrawHigh; // the two kinds of draws, each with nine boxes of its own
constexpr int boxes = 9;

// Returns a reference, so that callers can test the flag and set it. It also checks the panel for
// deal, which passes on the byte from the request as it came.
bool& waits(PlayerState& player, int panel)
{
    if (panel != low && panel != high)
        throw Refusal("not_now");
    return panel == low ? player.part<LotteryState>().lowWaits : player.part<LotteryState>().highWaits;
}

// Takes the cheapest means first: a free draw on the low panel, then a ticket, and gems only if
// removeProp finds no ticket.
void pay(PlayerState& player, int panel)
{
    if (panel == low && player.part<WelfareState>().freeDraws == 0) // the low draw takes a free draw if the player has used none today
        ++player.part<WelfareState>().freeDraws;
    else if (!player.removeProp(panel == low ? ItemSid::bronzeTicket : ItemSid::goldenTicket, 1))
        player.payGems(panel == low ? Prices::lowDraw : Prices::highDraw);
}

void deal(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int panel = request.body.readByte();
    // A second deal before opening would cost another draw without bringing one, as the flag can't
    // count.
    if (waits(player, panel))
        throw Refusal("not_now");
    pay(player, panel);
    waits(player, panel) = true;
}

template <int panel> void open(CommandRequest& request)
{
    PlayerState& player = request.player();
    request.body.readByte();
    const int box = request.body.readByte();
    // The box is checked before the flag is lowered; otherwise a box outside 1 to 9 would use up
    // the draw and win nothing.
    if (box < 1 || box > boxes || !waits(player, panel))
        throw Refusal("not_now");
    waits(player, panel) = false;
    request.reply.writeByte(box);
    request.reply.writeByte(panel);
    request.reply.writeByte(boxes);
    for (int i = 1; i <= boxes; ++i) {
        // Each box is drawn on its own, so the same prize can turn up several times. The eight
        // boxes not chosen are only shown.
        const RewardState content = grown(drawFrom(panel == low ? lowPrizes : highPrizes), player.level).front();
        request.reply.writeByte(static_cast<int>(content.amount));
        request.reply.writeShort(content.sid);
        if (i == box)
            player.give(content);
    }
}

void noteTutorial(CommandRequest& request)
{
    const bool isOver = request.body.readBoolean();
    const int mark = request.body.readShort();
    request.player().part<LotteryState>().mark = isOver ? PlayerState::tutorialEnd : mark;
}

} // namespace

Commands boxCommands()
{
    return {
        { { ServerPort::player, PlayerRequest::DealBoxes }, deal },
        { { ServerPort::player, PlayerRequest::DrawLow, PlayerRequest::OpenDealtBox }, open<low> },
        { { ServerPort::player, PlayerRequest::DrawHigh, PlayerRequest::OpenDealtBox }, open<high> },
        { { ServerPort::player, PlayerRequest::SaveBoxLesson }, noteTutorial },
    };
}

} // namespace practice
