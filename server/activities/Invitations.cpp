/*
 * Gives a gift once a day to a player who has shared an invitation. The game's report of the share
 * sets one flag, and taking the gift needs that flag and sets the other. When the day changes,
 * advance clears both.
 */
#include "server/activities/Invitations.h"

#include "common/PromotionKind.h"
#include "server/LocalTime.h"
#include "server/player/PlayerJson.h"

namespace practice {

template <class Archive> void fields(InvitationsState& state, Archive field)
{
    field("day", state.day);
    field("hasShared", state.hasShared);
    field("hasGift", state.hasGift);
}

namespace {

constexpr int promotion = PromotionKind::InviteFriend;
constexpr const char* gift = "7,20:8,2021,3:8,2018,1";

void advance(PlayerState& player, int now)
{
    const int day = dayOf(now);
    // Replaces the whole state, so any member added later also starts afresh each day unless it is
    // named here.
    if (player.part<InvitationsState>().day != day)
        player.part<InvitationsState>() = { .day = day };
}

void tellState(CommandRequest& request)
{
    const InvitationsState& state = request.player().part<InvitationsState>();
    // Both flags are sent negated: true means that the gift or the share is still open today.
    request.reply.writeBoolean(!state.hasGift);
    request.reply.writeBoolean(!state.hasShared);
    writeRewards(request.reply, rewardsIn(gift));
}

void takeGift(CommandRequest& request)
{
    PlayerState& player = request.player();
    if (!player.part<InvitationsState>().hasShared)
        throw Refusal("not_now");
    // Tests and marks in one step. It comes after the check for the share, so that a claim made
    // too early doesn't use up the gift.
    if (std::exchange(player.part<InvitationsState>().hasGift, true))
        throw Refusal("daily_reward_recevie");
    player.giveAll(rewardsIn(gift));
}

} // namespace

extern const Area invitationsArea {
    .name = "invitations",
    .commands = {
        { { ServerPort::activity, ActivityRequest::ClaimForInvitation }, takeGift },
        { { ServerPort::activity, ActivityRequest::ReportInvitation }, [](CommandRequest& request) { request.player().part<InvitationsState>().hasShared = true; } },
        { { ServerPort::activity, ActivityRequest::GetInvitation }, tellState },
    },
    .player = { .kept = kept<InvitationsState>, .advance = advance },
    .promotions = { { promotion,
        [](const PlayerState&, client::IoBuffer& buffer, int now) { buffer.writeInt(secondsToMidnight(now)); } } },
};

} // namespace practice
