/*
 * Turns one prop into a pot of gems from which each member of the alliance can draw one random
 * share within the hour. send puts the new envelope at the front of the alliance's list, and grab
 * draws from that front one through takeShare. The older ones behind it are kept only so that
 * tellShares can find them by id.
 */
#include "server/Chance.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceState.h"
#include "server/chat/ChatState.h"
#include "server/mail/MailboxState.h"

#include <algorithm>

namespace practice {

namespace {

constexpr int seconds = 3600; // how long members can take shares of a red envelope
constexpr std::size_t mostKept = 20;

void mailEnvelope(const MemberRequest& at, int gems)
{
    for (const MemberState& member : at.alliance.members) {
        const PlayerState* player = at.realm.find(member.id);
        // Leaves out the sender and the members whom the server plays, so only the other players
        // get mail.
        if (!player || player->past == Past::Stranger || member.id == at.player.id)
            continue;
        PlayerState& reader = at.realm.changeable(*player);
        deliver(reader,
            { .type = MailType::Notice,
                .title = "A red envelope",
                .sender = at.player.name,
                .text = at.player.name + " has put " + std::to_string(gems) + " gems into a red envelope. Take your share within the hour!",
                .sentAt = at.now });
    }
}

void send(CommandRequest& request)
{
    MemberRequest at(request);
    int sid = request.body.readUnsignedShort();
    int shares = request.body.readUnsignedByte();
    const Template* prop = Catalog::shipped().find("propFactory", sid);
    // There may be at most one share for each gem, so that no share comes out as 0, which is
    // takeShare's answer for "nothing to take".
    if (!prop || !isRedEnvelope(*prop) || shares < 1 || shares > prop->number("gemCost"))
        throw Refusal("connect server error");
    std::vector<EnvelopeState>& all = at.alliance.envelopes;
    if (!all.empty() && all.front().shares > 0 && all.front().endsAt > at.now)
        throw Refusal("red_envelopes_wait");
    at.player.payProp(sid, 1);
    const int gems = prop->number("gemCost");
    // One counter numbers the envelopes of all alliances, so ids stay unique when old envelopes
    // are dropped.
    all.insert(all.begin(),
        { .id = ++at.realm.part<AlliancesState>().lastEnvelope,
            .sender = at.player.name,
            .sid = sid,
            .gems = gems,
            .shares = shares,
            .endsAt = at.now + seconds });
    // The newest stands first, so this cuts off the oldest; std::min keeps resize from adding
    // blank envelopes.
    all.resize(std::min(all.size(), mostKept));
    at.alliance.note({ .type = AllianceEventState::EnvelopeSent, .at = at.now, .player = at.player.name, .info = std::to_string(gems) });
    AllianceNews(at.realm, at.alliance, at.now).tellEnvelopes();
    sayAsSystem(at.realm, at.alliance.id,
        at.player.name + " has sent a red envelope with " + std::to_string(gems) + " gems. Take your share: Alliance, Red envelopes.",
        at.now);
    mailEnvelope(at, gems);
}

void grab(CommandRequest& request)
{
    MemberRequest at(request);
    int gems = takeShare(at.realm, at.alliance, at.player.id, at.now);
    if (gems == 0)
        throw Refusal("red_envelopes_empty");
    at.player.give({ .type = RewardType::Gems, .amount = gems });
    request.reply.writeShort(gems);
}

void tellShares(CommandRequest& request)
{
    MemberRequest at(request);
    auto envelope = std::ranges::find(at.alliance.envelopes, request.body.readInt(), &EnvelopeState::id);
    if (envelope == at.alliance.envelopes.end())
        throw Refusal("red_envelopes_empty");
    // True once nothing more can be taken. The second endsAt itself is already over: an envelope
    // sent at 1000 is open up to 4599.
    request.reply.writeBoolean(envelope->shares == 0 || envelope->endsAt <= at.now);
    request.reply.writeByte(static_cast<int>(envelope->taken.size()));
    for (const ShareState& share : envelope->taken) {
        request.reply.writeUtf(nameOf(at.realm, share.playerId));
        request.reply.writeShort(share.gems);
    }
}

} // namespace

bool isRedEnvelope(const Template& prop)
{
    constexpr int envelopes = 2; // jumpPageType of props that are red envelopes
    return prop.number("jumpPageType") == envelopes;
}

int takeShare(RealmState& realm, AllianceState& alliance, int playerId, int now)
{
    std::vector<EnvelopeState>& all = alliance.envelopes;
    // The test for an empty list must come before front(), and shares == 0 must return before the
    // divisions by shares below.
    if (all.empty() || all.front().shares == 0 || all.front().endsAt <= now
        || std::ranges::count(all.front().taken, playerId, &ShareState::playerId) > 0)
        return 0;
    EnvelopeState& envelope = all.front();
    // A share is between half and one and a half times the average of what is left.
    const int least = std::max(envelope.gems / (2 * envelope.shares), 1);
    const int most = std::max(3 * envelope.gems / (2 * envelope.shares), 1);
    int gems = envelope.shares == 1 ? envelope.gems : between(least, most);
    envelope.gems -= gems;
    --envelope.shares;
    envelope.taken.push_back({ playerId, gems });
    AllianceNews(realm, alliance, now).tellEnvelopes();
    return gems;
}

Commands envelopeCommands()
{
    return {
        { { ServerPort::alliance, AllianceRequest::SendEnvelope }, send },
        { { ServerPort::alliance, AllianceRequest::GrabEnvelope }, grab },
        { { ServerPort::alliance, AllianceRequest::GetShares }, tellShares },
    };
}

} // namespace practice
