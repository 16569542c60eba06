/*
 * Answers what players ask about one another: friendships, black lists, hearts, help, gifts and
 * reports. The state is in each player's FriendsState, and many commands change two of them, the
 * sender's and the other player's, so that both sides agree. A command reads its message field by
 * field and refuses by throwing a Refusal. What the other player should learn goes into his events
 * or his `waiting`, and the flags hasNewEvents and hasNewFriends note that there is something new;
 * sendPower pushes its own news at once.
 */
#include "server/friends/FriendCommands.h"

#include "client/ClientHelpers.h"
#include "common/FriendLimits.h"
#include "common/Prices.h"
#include "kit/OneLine.h"
#include "server/Chance.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/friends/FriendsState.h"
#include "server/mail/MailboxState.h"
#include "server/player/Growth.h"
#include "server/player/HonourCoins.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <cstdio>

namespace practice {

namespace {

using client::IoBuffer;

constexpr int powerEach = 2; // hearts that a greeting brings its receiver

// Finds the player whom the request names. A player who names himself is refused with the text `ifOwn`, also if he
// writes his name in other letters or uses an old one.
PlayerState& otherPlayer(CommandRequest& request, const char* ifOwn = "email_no_such_player")
{
    // Takes the name from the message, so the call has to stand where the name does among the
    // other reads, as in giveGift between the price and the item.
    const PlayerState& player = request.player();
    const PlayerState* other = request.realm().find(request.body.readUtf());
    if (!other || other->id == player.id)
        throw Refusal(other ? ifOwn : "email_no_such_player");
    return request.realm().changeable(*other);
}

// A friendship takes a place in both lists, so both need a free one, and the text tells whose list
// is full. Being refused from mostFriends on, a new friend brings a list to the limit at most.
void checkRoom(const PlayerState& player, const PlayerState& other)
{
    if (countThere(player, player.part<FriendsState>().friends) >= FriendLimits::mostFriends)
        throw Refusal("friend_count_error_friends_list");
    if (countThere(other, other.part<FriendsState>().friends) >= FriendLimits::mostFriends)
        throw Refusal("social_his_list_is_full");
}

void invite(CommandRequest& request)
{
    constexpr int secondsToThink = 6;
    PlayerState& player = request.player();
    FriendsState& state = player.part<FriendsState>();
    PlayerState& other = otherPlayer(request, "can_not_add_myself_friends_list");
    int now = client::currentTimeSeconds();
    if (state.friends.contains(other.id))
        throw Refusal("social_exist_friend");
    if (hasBlocked(other, player))
        throw Refusal("social_not_wanted");
    checkRoom(player, other);
    request.reply.writeUtf(other.name); // the correct name, as the player may have typed it in other letters
    // An invitation lifts the player's own block of the other. It stands after the checks, so a
    // refused invitation leaves the block in place.
    state.blocked.erase(other.id);
    auto isHis = [&other](const FriendEventState& event) { return event.type == FriendEventState::Invitation && event.from == other.id; };
    // Two invitations that cross make a friendship at once. The waiting one is taken out, and the
    // other player is told that his was accepted.
    if (std::erase_if(state.events, isHis)) { // the other player has already invited this one
        state.hasNewEvents = true;
        befriend(player, other);
        return addEvent(other, FriendEventState::Accepted, player, now);
    }
    // Here a time is stored instead of an event: for an invitation at 100, the entry says 106.
    // Another invitation before that overwrites it, and the six seconds start again.
    if (isAnsweredByServer(other))
        state.answers[other.id] = now + secondsToThink;
    else
        addEvent(other, FriendEventState::Invitation, player, now);
}

void answerInvitation(CommandRequest& request)
{
    PlayerState& player = request.player();
    int id = request.body.readInt();
    request.body.readUtf();
    bool agrees = request.body.readBoolean();
    std::vector<FriendEventState>& events = player.part<FriendsState>().events;
    auto invitation = std::ranges::find(events, id, &FriendEventState::id);
    // Other notes, such as Accepted or Parted, lie in the same list, so a matching id isn't
    // enough.
    if (invitation == events.end() || invitation->type != FriendEventState::Invitation)
        throw Refusal("social_invitation_is_gone");
    const PlayerState* inviter = request.realm().find(invitation->from);
    // Checked while the invitation is still there: if a list is full, it remains and can be
    // answered later. To decline, no room is needed.
    if (agrees && inviter)
        checkRoom(player, *inviter);
    events.erase(invitation);
    player.part<FriendsState>().hasNewEvents = true;
    // Comes after the removal, as an invitation whose sender is gone is of no more use.
    if (!inviter)
        throw Refusal("email_no_such_player");
    PlayerState& other = request.realm().changeable(*inviter);
    if (agrees)
        befriend(player, other);
    addEvent(other, agrees ? FriendEventState::Accepted : FriendEventState::Declined, player, now());
}

// Ends a friendship on both sides, but only the other player gets an event, as this one has asked
// for it. The result is false if there was no friendship: removeFriend then refuses, while block
// goes on regardless.
bool part(PlayerState& player, PlayerState& other)
{
    if (!player.part<FriendsState>().friends.contains(other.id))
        return false;
    forgetFriend(player, other.id);
    forgetFriend(other, player.id);
    addEvent(other, FriendEventState::Parted, player, now());
    return true;
}

void removeFriend(CommandRequest& request)
{
    if (!part(request.player(), otherPlayer(request)))
        throw Refusal("social_no_friend");
}

void block(CommandRequest& request)
{
    PlayerState& player = request.player();
    PlayerState& other = otherPlayer(request, "can_not_add_myself_black_list");
    FriendsState& state = player.part<FriendsState>();
    // Comes before part, so a full black list leaves an existing friendship as it is.
    if (countThere(player, state.blocked) >= FriendLimits::mostFriends)
        throw Refusal("friend_count_error_black_list");
    part(player, other);
    state.blocked.insert(other.id);
    // An earlier invitation may still wait for the server's answer; without this, it could be
    // answered after the block.
    state.answers.erase(other.id);
    // From the player's own list all events of the other go, whatever their type. From the other's
    // list only the invitation is taken, so the Parted event that part may just have added stays.
    if (std::erase_if(state.events, [&other](const FriendEventState& event) { return event.from == other.id; }))
        state.hasNewEvents = true;
    if (std::erase_if(other.part<FriendsState>().events,
            [&player](const FriendEventState& event) { return event.type == FriendEventState::Invitation && event.from == player.id; }))
        other.part<FriendsState>().hasNewEvents = true;
    request.reply.writeInt(other.headSid);
    request.reply.writeInt(other.frameSid);
    request.reply.writeUtf(other.name);
}

// The black list may still name a player who has given up his account. The game drops the name with any answer, so
// nothing is refused.
void unblock(CommandRequest& request)
{
    PlayerState& player = request.player();
    if (const PlayerState* other = request.realm().find(request.body.readUtf()))
        player.part<FriendsState>().blocked.erase(other->id);
}

void recommend(CommandRequest& request)
{
    request.body.readUtf(); // the player's own name, which the session knows
    std::vector<const PlayerState*> players = recommended(request.player());
    request.reply.writeByte(static_cast<int>(players.size()));
    for (const PlayerState* player : players) {
        request.reply.writeInt(player->id);
        request.reply.writeUtf(player->name);
        request.reply.writeInt(player->headSid);
        request.reply.writeInt(player->frameSid);
    }
}

// Pushes the friends before the answer, with which the game tells the player how many greetings he can still send.
void sendPower(CommandRequest& request)
{
    PlayerState& player = request.player();
    FriendsState& state = player.part<FriendsState>();
    int receiver = request.body.readInt(); // a friend's id; 0 for all friends
    std::size_t before = state.sentTo.size();
    // With receiver 0, friends are greeted until the day's limit: with three greetings left and
    // five friends not yet greeted, the first three in the list get one. An id that isn't a
    // friend's matches nothing and leads to the refusal below.
    for (int id : state.friends) {
        if ((receiver && id != receiver) || state.sentTo.contains(id))
            continue;
        if (state.sentTo.size() >= mostPowerADay)
            break;
        // Counted before the friend is looked up, so a greeting to a stranger or to a player who
        // is gone uses up one of the day's as well.
        state.sentTo.insert(id);
        const PlayerState* other = request.realm().find(id);
        if (!other || other->past == Past::Stranger)
            continue;
        FriendsState& his = request.realm().changeable(*other).part<FriendsState>();
        // Only the sender's id waits with the friend. The hearts are added when he takes them with
        // takePower.
        his.waiting.insert(player.id);
        his.hasNewFriends = true;
    }
    // `before` tells two reasons apart: the day's limit had been reached already, or there was no
    // friend left to greet.
    if (state.sentTo.size() == before)
        throw Refusal(before >= mostPowerADay ? "Intimate_5" : "Intimate_3");
    Push news = friendsPush(player);
    request.session->push(news.clientPort, news.payload);
    // The push above already carries the news, so it needn't be told again.
    state.hasNewFriends = false;
}

void takePower(CommandRequest& request)
{
    FriendsState& state = request.player().part<FriendsState>();
    int sender = request.body.readInt(); // a friend's id; 0 for all friends
    int before = state.taken;
    // The condition does the counting too, which works because erase_if asks it once for each id.
    // With three greetings waiting and two left to take on this day, two of them bring 2 * 2 = 4
    // hearts and the third goes on waiting.
    std::erase_if(state.waiting, [&](int id) {
        if ((sender && id != sender) || state.taken >= mostPowerADay)
            return false;
        ++state.taken;
        state.power += powerEach;
        return true;
    });
    if (state.taken == before)
        throw Refusal(before >= mostPowerADay ? "Intimate_10" : "Intimate_8");
    state.hasNewFriends = true;
}

template <int count> void drawPrizes(CommandRequest& request)
{
    static const std::vector<RewardState> prizes
        = rewardsIn("1,8000:2,8000:3,6000:4,4000:5,20000:7,5:8,902,1:8,2009,2:8,2021,1:8,2041,1:8,2051,1:13,2");
    PlayerState& player = request.player();
    FriendsState& state = player.part<FriendsState>();
    // Ten draws are paid as a whole: a player with hearts for nine is refused and draws none.
    if (state.power < count * Prices::friendsPrize)
        throw Refusal("Intimacy_not_enough");
    state.power -= count * Prices::friendsPrize;
    state.hasNewFriends = true;
    std::vector<RewardState> won;
    // `prizes` stays complete from draw to draw, so the same prize can come up more than once.
    for (int i = 0; i < count; ++i)
        won.push_back(pick(prizes));
    request.award(grown(won, player.level));
}

void help(PlayerState& player, const HelpState& request)
{
    // The deed counts for the helper even if the asker is gone or a stranger.
    note(player, Deed::Help);
    const PlayerState* asker = player.realm->find(request.from);
    if (asker && asker->past != Past::Stranger) // the asker may have given up his account since
        player.realm->changeable(*asker).beHelped(request.site, request.type == HelpState::helpWithProp, player.name);
}

// A helper who comes too late isn't refused, as he has meant well: the answer only says that nothing is left to do.
void helpOne(CommandRequest& request)
{
    PlayerState& player = request.player();
    int site = request.body.readUnsignedByte();
    int type = request.body.readUnsignedByte();
    int asker = request.body.readInt();
    std::vector<HelpState>& requests = player.part<FriendsState>().requests;
    // A request for help against a boss is never matched here, so the answer to it is false and it
    // stays in the list.
    auto wanted = std::ranges::find_if(requests, [=](const HelpState& one) {
        return one.from == asker && one.type == type && one.type != HelpState::helpWithBoss && one.site == site;
    });
    request.reply.writeBoolean(wanted != requests.end());
    if (wanted == requests.end())
        return;
    // `wanted` leads into the list, so the request is erased only after help has read it.
    help(player, *wanted);
    requests.erase(wanted);
}

void helpAll(CommandRequest& request)
{
    request.body.readByte();
    PlayerState& player = request.player();
    // exchange empties the player's list and hands over the old one, so the loop can put requests
    // against a boss back without disturbing the list it runs over. They keep their order.
    for (const HelpState& wanted : std::exchange(player.part<FriendsState>().requests, {}))
        if (wanted.type == HelpState::helpWithBoss) // to help against a boss, friends fight it themselves
            player.part<FriendsState>().requests.push_back(wanted);
        else
            help(player, wanted);
}

void giveGift(CommandRequest& request)
{
    PlayerState& player = request.player();
    request.body.readInt(); // the price, which the server takes from the static data
    PlayerState& receiver = otherPlayer(request);
    int sid = request.body.readUnsignedShort();
    std::vector<int> gifts = Catalog::shipped().rules("roleFactory").list("honorGift");
    std::size_t i = 0;
    // The list holds pairs of item and price. For 7, 50, 9, 80 and item 9, `i` goes from 0 to 2
    // and the price is gifts[3] = 80. Testing i + 1 also covers an empty list and a last item
    // without a price.
    while (i + 1 < gifts.size() && gifts[i] != sid)
        i += 2;
    if (i + 1 >= gifts.size())
        throw Refusal("not_sold");
    // Paid before the deed and the mail, so a refused payment sends no gift.
    payHonourCoins(player, gifts[i + 1]);
    note(player, Deed::Present);
    deliver(receiver,
        { .type = MailType::SystemMail2,
            .title = "A gift for you",
            .sender = player.name,
            .text = player.name + " has sent you a gift, with best wishes from ship to ship.",
            .sentAt = now(),
            .rewards = { { RewardType::Item, 1, sid } } });
}

// Prints who reports whom for which line, so that whoever runs the server can read it.
void report(CommandRequest& request)
{
    constexpr std::size_t letters = 300;
    request.body.readUtf(); // the name of the player who reports, which the session knows
    const PlayerState& player = request.player();
    // Has to be a step of its own before readText, because the name precedes the text in the
    // message.
    const PlayerState& other = otherPlayer(request);
    const std::string line = player.name + " reports " + other.name + ": " + readText(request.body, letters);
    // The line holds what players have typed, so it is an argument and not the format, where a
    // percent sign would be taken for a conversion.
    std::printf("%s\n", onOneLine(line).c_str());
    // Standard output is often buffered when it goes to a file, and the report would then show up
    // late.
    std::fflush(stdout);
}

} // namespace

// Returns quietly if neither has blocked the other. If both have, the receiver's block decides the
// text.
void checkWelcome(const PlayerState& sender, const PlayerState& receiver)
{
    if (hasBlocked(receiver, sender))
        throw Refusal("social_not_wanted");
    if (hasBlocked(sender, receiver))
        throw Refusal("social_blocked_by_you");
}

// The number of draws is fixed here by the template argument and isn't read from the message.
extern const Area friendsArea {
    .name = "friends",
    .commands = {
        { { ServerPort::building, BuildingRequest::HelpFriend }, helpOne },
        { { ServerPort::building, BuildingRequest::HelpAllFriends }, helpAll },
        { { ServerPort::chat, ChatRequest::ReportPlayer }, report },
        { { ServerPort::player, PlayerRequest::InviteFriend }, invite },
        { { ServerPort::player, PlayerRequest::RemoveFriend }, removeFriend },
        { { ServerPort::player, PlayerRequest::Block }, block },
        { { ServerPort::player, PlayerRequest::Unblock }, unblock },
        { { ServerPort::player, PlayerRequest::DrawFriendPrize }, drawPrizes<1> },
        { { ServerPort::player, PlayerRequest::SendPower }, sendPower },
        { { ServerPort::player, PlayerRequest::TakePower }, takePower },
        { { ServerPort::player, PlayerRequest::AnswerFriend }, answerInvitation },
        { { ServerPort::player, PlayerRequest::GetRecommended }, recommend },
        { { ServerPort::player, PlayerRequest::DrawTenFriendPrizes }, drawPrizes<10> },
        { { ServerPort::player, PlayerRequest::GiveGift }, giveGift },
    },
    .player = playersFriends,
    .block = { { "friends who want help", writeRequests } },
    .tell = tellFriends,
    .gone = leaveAllLists,
};

} // namespace practice
