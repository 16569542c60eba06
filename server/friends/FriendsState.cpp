/*
 * Keeps a player's friends, blocked players, events and help requests, and acts for the friends
 * whom the server leads. Functions that change this state don't write to the game themselves: they
 * raise hasNewFriends or hasNewEvents or fill newRequests, and tellFriends later turns these into
 * pushes and resets them. What time brings happens in advance: the change of day, expired
 * requests, answers that are due and visits. The lists hold ids, not pointers, so an id may
 * outlive its account and has to be looked up in the realm before use.
 */
#include "server/friends/FriendsState.h"

#include "common/ClientPort.h"
#include "common/FriendLimits.h"
#include "common/Pushes.h"
#include "server/Chance.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/friends/FriendCommands.h"
#include "server/player/PlayerJson.h"

#include <algorithm>
#include <limits>

namespace practice {

template <class Archive> void fields(FriendEventState& event, Archive field)
{
    field("id", event.id);
    field("type", event.type);
    field("from", event.from);
    field("at", event.at);
}

template <class Archive> void fields(HelpState& request, Archive field)
{
    field("from", request.from);
    field("type", request.type);
    field("sid", request.sid);
    field("site", request.site);
    field("endsAt", request.endsAt);
}

// The two flags and newRequests aren't named here: they only note what still has to be pushed. A
// new field that should outlast the session has to be added to this list as well as to the struct.
template <class Archive> void fields(FriendsState& state, Archive field)
{
    field("friends", state.friends);
    field("blocked", state.blocked);
    field("events", state.events);
    field("lastEvent", state.lastEvent);
    field("requests", state.requests);
    field("answers", state.answers);
    field("visitAt", state.visitAt);
    field("power", state.power);
    field("day", state.day);
    field("sentTo", state.sentTo);
    field("waiting", state.waiting);
    field("taken", state.taken);
}

namespace {

using client::IoBuffer;

constexpr int secondsBetweenVisits = 20 * 60;

// The answer can change between two calls, because it turns false while the realm reports the
// player as played. Ask again when it matters instead of storing it.
bool isLedByServer(const PlayerState& player) { return !player.standingFleet.empty() && !player.realm->isPlayed(player); }

// The result follows the order of the friends set, lowest id first, which decides whom
// helpingFriend names.
std::vector<const PlayerState*> friendsLedByServer(const PlayerState& player)
{
    std::vector<const PlayerState*> led;
    for (int id : player.part<FriendsState>().friends)
        if (const PlayerState* other = player.realm->find(id); other && isLedByServer(*other))
            led.push_back(other);
    return led;
}

void writeWho(IoBuffer& buffer, const PlayerState& player)
{
    buffer.writeUtf(player.name);
    buffer.writeInt(player.headSid);
    buffer.writeInt(player.frameSid);
}

// Writes a count, then a record for each item of the list whose player still has an account.
template <class List, class IdOf, class Write>
void writeKnown(IoBuffer& buffer, void (IoBuffer::*writeCount)(int), const PlayerState& player, const List& list, IdOf idOf, Write write)
{
    // The count goes ahead of the records but is known only after the loop, so the records are
    // gathered in a buffer of their own. With three ids of which one has no account any more, the
    // count is 2 and two records follow.
    IoBuffer records;
    int count = 0;
    for (const auto& item : list)
        if (const PlayerState* other = player.realm->find(idOf(item))) {
            write(records, item, *other);
            ++count;
        }
    (buffer.*writeCount)(count);
    buffer.write(records.unread().data(), records.length());
}

constexpr auto itself = [](int id) { return id; };
constexpr auto sender = [](const auto& record) { return record.from; };

// The count is a short because addEvent lets the list grow to 200, more than a signed byte can
// hold.
void writeEvents(const PlayerState& player, IoBuffer& buffer)
{
    writeKnown(buffer, &IoBuffer::writeShort, player, player.part<FriendsState>().events, sender,
        [](IoBuffer& records, const FriendEventState& event, const PlayerState& other) {
            records.writeInt(event.id);
            records.writeByte(event.type);
            writeWho(records, other);
        });
}

void writeRequest(IoBuffer& buffer, const HelpState& request, const PlayerState& asker, int now)
{
    buffer.writeInt(asker.id);
    writeWho(buffer, asker);
    buffer.writeByte(request.type);
    buffer.writeInt(request.sid);
    buffer.writeInt(request.site);
    // Only a boss request carries this extra number, so a reader needs the type to know how long
    // the record is.
    if (request.type == HelpState::helpWithBoss)
        buffer.writeInt(request.endsAt);
    // A request may have ended without advance having removed it yet. With endsAt 1000 and now
    // 1030 the game gets 0 seconds, not -30.
    buffer.writeInt(std::max(request.endsAt - now, 0));
}

// Asks all friends for help but those whom the server plays.
void askPlayers(const PlayerState& player, const HelpState& request)
{
    for (int id : player.part<FriendsState>().friends) {
        const PlayerState* other = player.realm->find(id);
        if (!other || isLedByServer(*other))
            continue;
        // A request takes the place of the asker's older one for the same site or boss.
        FriendsState& asked = player.realm->changeable(*other).part<FriendsState>();
        // Both lists need the same treatment. If only requests were cleaned, asking twice before
        // the next push would send the friend two pushes about the same thing.
        for (std::vector<HelpState>* list : { &asked.requests, &asked.newRequests }) {
            // The type is part of the comparison, so a request for a building and one for an order
            // at the same site stand side by side, while a second one for the building replaces
            // the first.
            std::erase_if(*list, [&request](const HelpState& one) { return one.isAboutSame(request); });
            list->push_back(request);
        }
    }
}

// A friend whom the server plays asks for help. A player without such friends gets an invitation instead.
void receiveVisit(PlayerState& player, int now)
{
    constexpr std::size_t mostRequests = 5;
    constexpr int halfAnHour = 1800;
    FriendsState& state = player.part<FriendsState>();
    // Set before the returns below, so that a visit that comes to nothing also waits twenty
    // minutes; otherwise advance would try again on its next call. It counts from now, not from
    // the time that was due: three hours away bring one visit, not nine.
    state.visitAt = now + secondsBetweenVisits;
    std::vector<const PlayerState*> led = friendsLedByServer(player);
    // Captains and veterans are played by somebody at other times. They ask for help themselves, and only while they
    // build.
    std::erase_if(led, [](const PlayerState* other) { return other->past == Past::Captain || other->past == Past::Veteran; });
    // Also true for a player whose only friends led by the server are captains or veterans, so he
    // can still be invited by somebody else.
    if (led.empty()) {
        // The list comes shuffled and without friends, blocked players or those already invited,
        // so its first entry after the filter is a chance choice among players of similar level.
        std::vector<const PlayerState*> likely = recommended(player);
        std::erase_if(likely, [](const PlayerState* other) { return !isLedByServer(*other); });
        if (!likely.empty() && state.events.empty())
            addEvent(player, FriendEventState::Invitation, *likely.front(), now);
        return;
    }
    const PlayerState& asker = *pick(led);
    bool isWaiting = std::ranges::count(state.requests, asker.id, &HelpState::from) > 0;
    // The test for buildings has to come before the draw below, whose range would otherwise run
    // from 0 to -1. The limit of five holds back only these visits; askPlayers adds requests
    // without looking at it.
    if (isWaiting || asker.buildings.empty() || state.requests.size() >= mostRequests)
        return;
    // The buildings are keyed by site and can't be indexed, so an iterator moves ahead by the
    // drawn number of steps: with three buildings by at most 2, which is the last one.
    auto [site, building] = *std::next(asker.buildings.begin(), between(0, static_cast<int>(asker.buildings.size()) - 1));
    // The request has its own end, whatever the building is doing: made at 1000, it is gone at
    // 2800.
    state.requests.push_back({ asker.id, HelpState::helpWithBuilding, building.sid, site, now + halfAnHour });
    state.newRequests.push_back(state.requests.back());
}

// The ids go into a set, so a greeting left over from the day before doesn't become two.
void letFriendsSendPower(PlayerState& player)
{
    for (const PlayerState* other : friendsLedByServer(player))
        player.part<FriendsState>().waiting.insert(other->id);
}

void begin(PlayerState& player, int now)
{
    static constexpr const char* oldFriends[] { "Commodore Reed", "Hugo Ashdown", "Commodore Beck" };
    constexpr int somePower = 8;
    FriendsState& state = player.part<FriendsState>();
    // Left at 0, the visit would already be due at the first call of advance.
    state.visitAt = now + secondsBetweenVisits;
    state.day = dayOf(now); // otherwise the player's first day would count as a change of the day
    if (player.past != Past::Settled && player.past != Past::Captain && player.past != Past::Veteran)
        return;
    state.power = somePower;
    // A name is passed over if nobody in the realm bears it, if it is the player's own or if its
    // bearer has no standing fleet.
    for (const char* name : oldFriends)
        if (const PlayerState* other = player.realm->find(name); other && other != &player && !other->standingFleet.empty())
            state.friends.insert(other->id);
    // Has to follow the loop, because it goes through the friends that the loop has just added.
    letFriendsSendPower(player);
}

void startDay(PlayerState& player, int now)
{
    FriendsState& state = player.part<FriendsState>();
    int day = dayOf(now);
    // Stores today and compares it with the day before the call, so the rest runs once a day
    // however often advance is called. Several missed days count as one change.
    if (std::exchange(state.day, day) == day)
        return;
    state.sentTo.clear();
    state.taken = 0;
    letFriendsSendPower(player);
    // Invitations stay until something else removes them. Other news goes at the first change of
    // day at which it is a full day old: news that is 16 hours old at one change stays until the
    // next.
    if (std::erase_if(state.events,
            [now](const FriendEventState& event) { return event.type != FriendEventState::Invitation && event.at <= now - secondsADay; }))
        state.hasNewEvents = true;
    // The friends push also carries the day's counts and the marks for greetings, which have just
    // changed.
    state.hasNewFriends = true;
}

void advance(PlayerState& player, int now)
{
    FriendsState& state = player.part<FriendsState>();
    startDay(player, now);
    std::erase_if(state.requests, [now](const HelpState& request) { return request.endsAt <= now; });
    // The loop goes through a copy because it erases from the map itself, which would invalidate
    // the iterator in use.
    std::map<int, int> answers = state.answers;
    for (auto [id, at] : answers)
        if (at <= now) {
            // Erased before the answer is given, so an answer that comes to nothing, for example
            // because the friends list is full, isn't tried again.
            state.answers.erase(id);
            answerAsServer(player, id, now);
        }
    if (state.visitAt <= now)
        receiveVisit(player, now);
}

// Only answers to invitations have to come on time: while a player is away, no friend visits him.
int nextDue(const PlayerState& player)
{
    // The largest int means that nothing is due, and any real time is smaller.
    int next = std::numeric_limits<int>::max();
    for (auto [id, at] : player.part<FriendsState>().answers)
        next = std::min(next, at);
    return next;
}

} // namespace

// Set up at compile time, so other global objects can use it no matter in which order they are
// initialized.
constinit const AreaPart<PlayerState> playersFriends { kept<FriendsState>, begin, advance, nextDue };

void writeRequests(const PlayerState& player, IoBuffer& buffer, int now)
{
    constexpr int groups = 1;
    buffer.writeByte(groups);
    writeKnown(buffer, &IoBuffer::writeInt, player, player.part<FriendsState>().requests, sender,
        [now](IoBuffer& records, const HelpState& request, const PlayerState& asker) { writeRequest(records, request, asker, now); });
}

void tellFriends(PlayerState& player, std::vector<Push>& pushes, int now)
{
    FriendsState& state = player.part<FriendsState>();
    // The flag is reset as it is read. Several changes since the last call make one push, since
    // the push holds the whole list; help requests below go out one by one.
    if (std::exchange(state.hasNewFriends, false))
        pushes.push_back(friendsPush(player));
    if (std::exchange(state.hasNewEvents, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::FriendEvents, [&](IoBuffer& push) { writeEvents(player, push); }));
    for (const HelpState& request : std::exchange(state.newRequests, {}))
        if (const PlayerState* asker = player.realm->find(request.from))
            pushes.push_back(
                pushOf(ClientPort::news, NewsPush::HelpRequest, [&](IoBuffer& push) { writeRequest(push, request, *asker, now); }));
}

void writeFriends(const PlayerState& player, IoBuffer& buffer)
{
    const FriendsState& state = player.part<FriendsState>();
    buffer.writeInt(state.power);
    // Two pairs of a count and its limit: with 3 greetings sent and 1 taken, the bytes are 3, 10,
    // 1, 10.
    for (int count : { static_cast<int>(state.sentTo.size()), mostPowerADay, state.taken, mostPowerADay })
        buffer.writeByte(count);
    writeKnown(buffer, &IoBuffer::writeByte, player, state.friends, itself, [&state](IoBuffer& records, int id, const PlayerState& other) {
        records.writeInt(id);
        writeWho(records, other);
        // The first mark says that this friend hasn't been greeted today, the second that his
        // greeting can be taken. Neither looks at the daily limit, which the game gets above.
        records.writeBoolean(!state.sentTo.contains(id));
        records.writeBoolean(state.waiting.contains(id));
    });
}

void writeBlocked(const PlayerState& player, IoBuffer& buffer)
{
    writeKnown(buffer, &IoBuffer::writeByte, player, player.part<FriendsState>().blocked, itself,
        [](IoBuffer& records, int, const PlayerState& other) { writeWho(records, other); });
}

void writeAllFriends(const PlayerState& player, IoBuffer& buffer)
{
    writeFriends(player, buffer);
    writeBlocked(player, buffer);
    writeEvents(player, buffer);
}

bool askFriends(PlayerState& player, int site, bool withOrder)
{
    // The site must have a building, or at throws. With withOrder the building needs at least one
    // order, since front on an empty list is undefined.
    const BuildingState& building = player.buildings.at(site);
    askPlayers(player,
        { player.id, withOrder ? HelpState::helpWithProp : HelpState::helpWithBuilding,
            withOrder ? building.orders.front().sid : building.sid, site, withOrder ? building.orders.front().endsAt : building.endsAt });
    // askPlayers has left out the friends led by the server, so this result is how the caller
    // learns that one of them could help.
    return !friendsLedByServer(player).empty();
}

void askFriendsForBoss(const PlayerState& player, const HelpState& request) { askPlayers(player, request); }

void dropBossRequest(PlayerState& player, int boss)
{
    // The type has to be compared too, because sid is a boss's id only in boss requests and a
    // building's or product's sid in the others.
    std::erase_if(player.part<FriendsState>().requests,
        [boss](const HelpState& one) { return one.type == HelpState::helpWithBoss && one.sid == boss; });
}

std::string helpingFriend(const PlayerState& player)
{
    std::vector<const PlayerState*> led = friendsLedByServer(player);
    return led.empty() ? std::string() : led.front()->name;
}

// Looks in one direction only: whether player has blocked other. To know about both, call it twice
// with the players exchanged, or check the other set as recommended does.
bool hasBlocked(const PlayerState& player, const PlayerState& other) { return player.part<FriendsState>().blocked.contains(other.id); }

void befriend(PlayerState& player, PlayerState& other)
{
    // Runs twice with the roles exchanged, so both players get the friend, the greeting and the
    // push. Limits and blocks aren't looked at here; they are the caller's concern.
    for (auto [one, another] : { std::pair { &player, &other }, { &other, &player } }) {
        FriendsState& state = one->part<FriendsState>();
        state.friends.insert(another->id);
        if (isLedByServer(*another))
            state.waiting.insert(another->id); // a friend whom the server plays sends greetings as soon as he is one
        state.hasNewFriends = true;
    }
}

// Ids without an account don't count, so in answerAsServer they take no place from new friends.
std::size_t countThere(const PlayerState& player, const std::set<int>& list)
{
    return static_cast<std::size_t>(std::ranges::count_if(list, [&player](int id) { return player.realm->find(id) != nullptr; }));
}

// Changes only this player's side. The id stays in sentTo until the day changes, so somebody
// befriended again on the same day still counts as greeted.
void forgetFriend(PlayerState& player, int id)
{
    FriendsState& state = player.part<FriendsState>();
    state.friends.erase(id);
    state.waiting.erase(id);
    std::erase_if(state.requests, [id](const HelpState& request) { return request.from == id; });
    state.hasNewFriends = true;
}

void leaveAllLists(RealmState& realm, const PlayerState& player, int)
{
    for (PlayerState* other : realm.met()) {
        FriendsState& state = other->part<FriendsState>();
        state.blocked.erase(player.id);
        // Tested first because forgetFriend raises hasNewFriends in any case, and players who
        // never had this friend would get a needless push.
        if (state.friends.contains(player.id))
            forgetFriend(*other, player.id);
        // Events of a player who is gone can't be shown, but the server's players invite nobody who has an event.
        if (std::erase_if(state.events, [&player](const FriendEventState& event) { return event.from == player.id; }))
            state.hasNewEvents = true;
    }
}

void addEvent(PlayerState& player, int type, const PlayerState& from, int now)
{
    FriendsState& state = player.part<FriendsState>();
    // One sender has at most one event here, so an acceptance replaces the invitation or refusal
    // that came before it.
    std::erase_if(state.events, [&from](const FriendEventState& event) { return event.from == from.id; });
    constexpr std::size_t mostEvents = 200;
    // New events are appended, so the first is the oldest. As the sender's earlier event is
    // already gone, a full list of 200 that held one loses nobody else's news.
    if (state.events.size() >= mostEvents)
        state.events.erase(state.events.begin());
    // The number keeps rising and is stored with the player, so the id of a removed event isn't
    // given out again.
    state.events.push_back({ ++state.lastEvent, type, from.id, now });
    state.hasNewEvents = true;
}

Push friendsPush(const PlayerState& player)
{
    return pushOf(ClientPort::news, NewsPush::Friends, [&player](IoBuffer& push) { writeFriends(player, push); });
}

std::vector<const PlayerState*> recommended(const PlayerState& player)
{
    constexpr std::size_t near = 40, most = 8;
    std::vector<const PlayerState*> likely = player.realm->everybody();
    const FriendsState& state = player.part<FriendsState>();
    // Blocks count in both directions, and so do pending matters: players whose answer is awaited
    // and players who still have an event from this one are left out.
    std::erase_if(likely, [&](const PlayerState* other) {
        return other->id == player.id || !other->isCreated || state.friends.contains(other->id) || state.blocked.contains(other->id)
            || state.answers.contains(other->id) || hasBlocked(*other, player)
            || std::ranges::count(other->part<FriendsState>().events, player.id, &FriendEventState::from) > 0;
    });
    std::ranges::sort(likely, {}, [&player](const PlayerState* other) { return std::abs(other->level - player.level); });
    // Taking the forty nearest before the shuffle keeps the levels close while the eight shown
    // vary. The minimum matters because resize would fill a shorter list with null pointers: 25
    // candidates stay 25 here and become 8 below.
    likely.resize(std::min(likely.size(), near));
    std::ranges::shuffle(likely, chance());
    likely.resize(std::min(likely.size(), most));
    return likely;
}

void answerAsServer(PlayerState& player, int id, int now)
{
    constexpr int oneDeclines = 7; // one of so many invited players declines
    const PlayerState* other = player.realm->find(id);
    // Checked at the time of the answer, since the account, the friendship or the number of
    // friends may have changed after the invitation. The invitation then lapses without an event.
    if (!other || player.part<FriendsState>().friends.contains(id)
        || countThere(player, player.part<FriendsState>().friends) >= FriendLimits::mostFriends)
        return;
    // The id decides, not chance, so asking again doesn't help: player 14 declines each time,
    // player 15 accepts.
    if (id % oneDeclines == 0)
        return addEvent(player, FriendEventState::Declined, *other, now);
    PlayerState& met = player.realm->changeable(*other);
    befriend(player, met);
    addEvent(player, FriendEventState::Accepted, met, now);
    if (met.past != Past::Stranger) // somebody plays this player at other times, and reads the news then
        addEvent(met, FriendEventState::Accepted, player, now);
}

bool isAnsweredByServer(const PlayerState& player) { return isLedByServer(player); }

} // namespace practice
