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
    if (player.invitations.day != day)
        player.invitations = { .day = day };
}

void tellState(Visit& visit)
{
    const InvitationsState& state = visit.player().invitations;
    visit.reply.writeBoolean(!state.hasGift);
    visit.reply.writeBoolean(!state.hasShared);
    writeRewards(visit.reply, rewardsIn(gift));
}

void takeGift(Visit& visit)
{
    PlayerState& player = visit.player();
    if (!player.invitations.hasShared)
        throw Refusal("not_now");
    if (std::exchange(player.invitations.hasGift, true))
        throw Refusal("daily_reward_recevie");
    player.giveAll(rewardsIn(gift));
}

} // namespace

const Area invitationsArea {
    .name = "invitations",
    .commands = {
        { { ServerPort::activity, ActivityRequest::ClaimForInvitation }, takeGift },
        { { ServerPort::activity, ActivityRequest::ReportInvitation }, [](Visit& visit) { visit.player().invitations.hasShared = true; } },
        { { ServerPort::activity, ActivityRequest::GetInvitation }, tellState },
    },
    .player = { .kept = kept<&PlayerState::invitations>, .advance = advance },
    .promotions = { { promotion,
        [](const PlayerState&, client::IoBuffer& buffer, int now) { buffer.writeInt(secondsToMidnight(now)); } } },
};

} // namespace practice
