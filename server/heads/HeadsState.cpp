/*
 * Unlocks portraits and frames once a player reaches their goals, and lets him wear what he may
 * use. The rule tables pair a sid with a measure and a goal; follow compares them with the player
 * and notes what is new, and tell pushes these notes and clears them. Unlocked entries stay in the
 * sets even if the measure falls again. The month card's frame is different: it depends on a
 * running card, and advance takes it off afterwards.
 */
#include "server/heads/HeadsState.h"

#include "common/ClientPort.h"
#include "common/FrameSid.h"
#include "common/Pushes.h"
#include "server/RealmState.h"
#include "server/arena/ArenaState.h"
#include "server/player/PlayerJson.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

// What is still to be announced, newHeads and hasNewFrames, isn't named here.
template <class Archive> void fields(HeadsState& state, Archive field)
{
    field("heads", state.heads);
    field("frames", state.frames);
}

namespace {

using client::IoBuffer;

int level(const PlayerState& player) { return player.level; }
int duels(const PlayerState& player) { return timesOf(player, Deed::Duel); }
int convoys(const PlayerState& player) { return timesOf(player, Deed::Convoy); }

// Not a count of victories: it is 1 only while the player leads the ranking. follow has to run
// during that time to unlock the portrait. An empty ranking gives 0, and is tested first because
// front needs an entry.
int arenaCrowns(const PlayerState& player)
{
    const std::vector<int>& places = player.realm->part<ArenaRankingState>().places;
    return !places.empty() && places.front() == player.id ? 1 : 0;
}

// The measure is a function, so levels, deeds and the arena share one loop in follow.
struct Rule {
    int sid;
    int (*progress)(const PlayerState& player);
    int goal;
};

// What a player has to reach for each portrait. The static data's texts tell players the same numbers.
constexpr Rule headRules[] { { 50001, level, 1 }, { 50002, level, 1 }, { 50003, level, 3 }, { 50004, arenaCrowns, 1 }, { 50005, level, 5 },
    { 50006, level, 10 }, { 50007, level, 15 }, { 50008, level, 20 }, { 50012, convoys, 10 } };
constexpr Rule frameRules[] { { 51006, duels, 10 } };

void follow(PlayerState& player)
{
    HeadsState& state = player.part<HeadsState>();
    // The order of the conditions matters, because insert changes the set and may run only once
    // the goal is reached. Its second value is true only for a new entry, so nothing is announced
    // twice: a rise from level 4 to 10 unlocks 50005 and 50006 in one call, and the next call
    // finds nothing new.
    for (const Rule& rule : headRules)
        if (rule.progress(player) >= rule.goal && state.heads.insert(rule.sid).second)
            state.newHeads.insert(rule.sid);
    for (const Rule& rule : frameRules)
        if (rule.progress(player) >= rule.goal && state.frames.insert(rule.sid).second)
            state.hasNewFrames = true;
}

void begin(PlayerState& player, int)
{
    // Unlocks what the player has already earned at the start, then drops the notes, so that these
    // entries aren't announced as news.
    follow(player);
    player.part<HeadsState>().newHeads.clear();
    player.part<HeadsState>().hasNewFrames = false;
}

void writeHeads(const PlayerState& player, IoBuffer& buffer, int)
{
    buffer.writeInt(player.headSid);
    buffer.writeInt(player.frameSid);
    buffer.writeShort(static_cast<int>(std::size(headRules)));
    // Locked portraits are written too, with false, so the count is the size of the table and not
    // that of the player's set.
    for (const Rule& rule : headRules) {
        buffer.writeInt(rule.sid);
        buffer.writeBoolean(player.part<HeadsState>().heads.contains(rule.sid));
    }
}

void writeFrames(const PlayerState& player, IoBuffer& buffer, int)
{
    buffer.writeInt(static_cast<int>(player.part<HeadsState>().frames.size()));
    for (int sid : player.part<HeadsState>().frames)
        buffer.writeInt(sid);
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    // Goals are checked here, so code that raises a level or counts a deed needn't know about
    // portraits. It has to come before the notes are read, or the news would wait for the next
    // call.
    follow(player);
    for (int sid : std::exchange(player.part<HeadsState>().newHeads, {}))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::Head, [&](IoBuffer& push) { push.writeInt(sid); }));
    if (std::exchange(player.part<HeadsState>().hasNewFrames, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::Frames, [&](IoBuffer& push) { writeFrames(player, push, now); }));
}

// Takes the month card's frame from the player once his card is over.
void advance(PlayerState& player, int)
{
    if (player.frameSid != FrameSid::monthCard || player.hasMonthCard())
        return;
    // The replacement comes from the catalog's own default, and only a player who wears the month
    // card's frame gets this far.
    player.frameSid = Catalog::shipped().rules("frameFactory").number("defSid");
    player.news.day = true; // the game hears of the new frame with the other news of the day
}

int nextDue(const PlayerState& player) { return player.frameSid == FrameSid::monthCard ? player.monthCardEndsAt : 0; }

bool mayUseFrame(const PlayerState& player, int sid)
{
    // A frame in the player's own set needs neither a place in the catalog's list nor a VIP level.
    if (player.part<HeadsState>().frames.contains(sid))
        return true;
    const Catalog& data = Catalog::shipped();
    const std::vector<int> forAll = data.rules("frameFactory").list("sids");
    const Template* frame = data.find("frameFactory", sid);
    // The null test comes first and covers the use of frame below. A sid from the game that the
    // catalog doesn't know ends here.
    if (!frame || std::ranges::find(forAll, sid) == forAll.end())
        return false;
    // The month card's frame asks only for a running card. Others compare levels: an openVipLevel
    // of 3 admits levels 3 and above.
    return sid == FrameSid::monthCard ? player.hasMonthCard() : frame->number("openVipLevel") <= player.vipLevel();
}

void useHead(CommandRequest& request)
{
    int sid = request.body.readInt();
    PlayerState& player = request.player();
    // The sid comes from the game, so it is checked before anything changes; a refusal leaves the
    // old portrait in place.
    if (!player.part<HeadsState>().heads.contains(sid))
        throw Refusal("head_locked");
    player.headSid = sid;
    request.reply.writeInt(sid);
}

void useFrame(CommandRequest& request)
{
    int sid = request.body.readInt();
    PlayerState& player = request.player();
    if (!mayUseFrame(player, sid))
        throw Refusal("head_frame_locked");
    player.frameSid = sid;
    request.reply.writeInt(sid);
}

} // namespace

// Without extern a const object at namespace level would be visible in this file only.
extern const Area headsArea {
    .name = "heads",
    .commands
    = { { { ServerPort::player, PlayerRequest::UseFrame }, useFrame }, { { ServerPort::player, PlayerRequest::UseHead }, useHead } },
    .player = { .kept = kept<HeadsState>, .begin = begin, .advance = advance, .nextDue = nextDue },
    .block = { { "portraits", writeHeads }, { "frames", writeFrames } },
    .tell = tell,
};

} // namespace practice
