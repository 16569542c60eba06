// A Leviathan haunts a player for an hour, from level 12 on. A veteran meets one at once. His friends can help him; friends
// whom the server plays do so when he asks.

#include "common/ClientPort.h"
#include "common/GemsAMinute.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/boss/Leviathan.h"
#include "server/boss/LeviathanState.h"
#include "server/friends/FriendCommands.h"
#include "server/friends/FriendsState.h"
#include "server/mail/RewardMail.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Deployment.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <limits>
#include <ranges>

namespace practice {

// The strings are the keys of the saved state, so a renamed one would no longer match what was
// saved earlier.
template <class Archive> void fields(HunterState& hunter, Archive field)
{
    field("damage", hunter.damage);
    field("chests", hunter.chests);
    field("waitsUntil", hunter.waitsUntil);
    field("fleets", hunter.fleets);
}

template <class Archive> void fields(StrikeState& strike, Archive field)
{
    field("id", strike.id);
    field("at", strike.at);
    field("attacker", strike.attacker);
    field("damage", strike.damage);
    field("battle", strike.battle);
}

// The hunters and strikes nested in here are saved through the two templates above.
template <class Archive> void fields(LeviathanState& leviathan, Archive field)
{
    field("id", leviathan.id);
    field("owner", leviathan.owner);
    field("level", leviathan.level);
    field("endsAt", leviathan.endsAt);
    field("attack", leviathan.attack);
    field("life", leviathan.life);
    field("mostLife", leviathan.mostLife);
    field("hasAskedForHelp", leviathan.hasAskedForHelp);
    field("isRewardTaken", leviathan.isRewardTaken);
    field("hunters", leviathan.hunters);
    field("helpers", leviathan.helpers);
    field("strikes", leviathan.strikes);
    field("lastStrike", leviathan.lastStrike);
}

template <class Archive> void fields(LeviathansState& leviathans, Archive field)
{
    field("all", leviathans.all);
    field("last", leviathans.last);
}

// `isNew` isn't listed, so a notice that is still pending isn't saved with the rest.
template <class Archive> void fields(HauntedState& haunted, Archive field)
{
    field("leviathan", haunted.leviathan);
    field("nextAt", haunted.nextAt);
    field("day", haunted.day);
    field("helps", haunted.helps);
    field("fleets", haunted.fleets);
}

namespace {

using client::IoBuffer;

constexpr int lowestLevel = 12;
constexpr int secondsBetween = 1800; // seconds from a Leviathan's end until the player's next one comes
// Each strike starts this rest for the hunter, counted separately for each Leviathan. He can cut
// it short with gems.
constexpr int secondsOfRest = 600;
constexpr int mostHelps = 5; // how many friends' Leviathans a player may strike in a day
constexpr int chests = 3;
// Compared with what LeviathanState::share returns for a hunter's damage. Chest 1 uses the first
// entry, so a share of 35 opens chests 1 and 2 but not 3.
constexpr int thresholds[chests] { 10, 30, 60 };

LeviathanState* find(RealmState& realm, int id)
{
    auto found = realm.part<LeviathansState>().all.find(id);
    return found == realm.part<LeviathansState>().all.end() ? nullptr : &found->second;
}

// Sets just the earliest time. The level is tested in advance(), so a player who reaches level 12
// long after this time meets his first Leviathan at the next advance.
void begin(PlayerState& player, int now)
{
    constexpr int soon = 90;
    player.part<HauntedState>().nextAt = player.past == Past::Veteran ? now : now + soon;
}

// Clears the player's daily count of helps, lets go of a Leviathan that is over, and sends the
// next one when it is due. A sunk Leviathan keeps its place until its hour ends, so a quick kill
// doesn't bring the next one sooner.
void advance(PlayerState& player, int now)
{
    HauntedState& haunted = player.part<HauntedState>();
    if (int day = dayOf(now); std::exchange(haunted.day, day) != day)
        haunted.helps = 0;
    LeviathansState& leviathans = player.realm->part<LeviathansState>();
    // The realm may have removed the Leviathan already, or may do so after this, so a missing
    // entry and an expired one count alike. Id 0 means that the player has none.
    if (auto found = leviathans.all.find(haunted.leviathan);
        haunted.leviathan && (found == leviathans.all.end() || found->second.endsAt <= now)) {
        haunted.leviathan = 0;
        // The pause runs from the moment the end is noticed: if a Leviathan ends at 3600 and this
        // runs at 3700, the next is due at 5500.
        haunted.nextAt = now + secondsBetween;
    }
    if (haunted.leviathan || haunted.nextAt > now || player.level < lowestLevel || player.past == Past::Stranger)
        return;
    LeviathanState next = leviathanFor(player, now);
    // leviathanFor leaves the id at 0. Counting up before use keeps 0 free to mean none.
    next.id = ++leviathans.last;
    haunted.leviathan = next.id;
    haunted.isNew = true;
    // The owner isn't among the hunters yet; he is entered when he first looks at the Leviathan.
    leviathans.all[next.id] = next;
}

bool isOwner(const LeviathanState& leviathan, const PlayerState& player) { return leviathan.owner == player.id; }

// The bag in a Leviathan's chest; for chest 0, its owner's reward for the kill. The game adds `firstBag`.
int bagOf(const LeviathanState& leviathan, int chest = 0)
{
    constexpr int ranks = 10;
    // Level 25 gives 10 * 3 = 30 for the kill and 32 for chest 2, which are bags 42030 and 42032.
    // From level 90 on, the rank stays at 10.
    return 10 * std::min(1 + leviathan.level / 10, ranks) + chest;
}
constexpr int firstBag = 42000;

// Bit `chest` of `chests` marks a chest as taken, so bit 0 is unused and a value of 2 means that
// chest 1 is gone. `chest` must be from 1 to 3, because it also picks the threshold. The Leviathan
// needn't be sunk for this.
bool isReady(const LeviathanState& leviathan, const HunterState& hunter, int chest)
{
    return !(hunter.chests >> chest & 1) && leviathan.share(hunter.damage) >= thresholds[chest - 1];
}

// Says nothing about who is asking; callers check for the owner themselves.
bool isRewardReady(const LeviathanState& leviathan) { return leviathan.life <= 0 && !leviathan.isRewardTaken; }

// Mails each hunter the rewards that he hasn't fetched before the Leviathan leaves.
void mailRest(const RealmState& realm, const LeviathanState& leviathan)
{
    for (const auto& [id, hunter] : leviathan.hunters) {
        const PlayerState* player = realm.find(id);
        if (!player || player->past == Past::Stranger)
            continue;
        std::vector<RewardState> rewards;
        // These are the same tests that the commands use, so a chest already opened isn't paid a
        // second time.
        for (int chest = 1; chest <= chests; ++chest)
            if (isReady(leviathan, hunter, chest))
                std::ranges::copy(contentOf(firstBag + bagOf(leviathan, chest)), std::back_inserter(rewards));
        if (isOwner(leviathan, *player) && isRewardReady(leviathan))
            std::ranges::copy(contentOf(firstBag + bagOf(leviathan)), std::back_inserter(rewards));
        // The owner himself reads "It is gone", and so does a helper whose friend can't be found
        // in the realm any more.
        const PlayerState* owner = isOwner(leviathan, *player) ? nullptr : realm.find(leviathan.owner);
        const std::string whose = owner ? "The Leviathan of " + owner->name : "It";
        if (!rewards.empty())
            mailRewards(realm.changeable(*player), "What the Leviathan left behind",
                whose + " is gone, and these were still waiting for you.", rewards, leviathan.endsAt);
    }
}

// Helpers strike before ended Leviathans are removed. If a helper due by now deals the last blow,
// the owner's reward is therefore ready when mailRest looks for it.
void advanceAll(RealmState& realm, int now)
{
    for (auto& [id, leviathan] : realm.part<LeviathansState>().all)
        for (auto helper = leviathan.helpers.begin(); helper != leviathan.helpers.end();) {
            if (helper->second > now) {
                ++helper;
                continue;
            }
            const PlayerState* player = realm.find(helper->first);
            // The helper's id has to be read before this, as erasing ends the entry. He is used up
            // even if the strike below doesn't happen, or he would stay due for ever.
            helper = leviathan.helpers.erase(helper);
            // The helper's fleet is derived from the owner's, so without an owner there is no
            // strike.
            const PlayerState* owner = realm.find(leviathan.owner);
            if (player && owner && leviathan.life > 0)
                strike(leviathan, realm.changeable(*player), fleetOfHelper(*owner, now), now);
        }
    // The hunters are still needed for the mail, so it goes out from within the test, just before
    // the entry is dropped.
    std::erase_if(realm.part<LeviathansState>().all, [&realm, now](const auto& entry) {
        if (entry.second.endsAt <= now)
            mailRest(realm, entry.second);
        return entry.second.endsAt <= now;
    });
}

int nextHelper(const RealmState& realm)
{
    // This value stands if no helper is on his way. Only arrivals of helpers are looked at here.
    int next = std::numeric_limits<int>::max();
    for (const auto& [id, leviathan] : realm.part<LeviathansState>().all)
        for (auto [player, at] : leviathan.helpers)
            next = std::min(next, at);
    return next;
}

// Whether the hunter has taken all chests that his damage has opened
bool hasTakenAll(const LeviathanState& leviathan, const HunterState& hunter)
{
    // Also true for a hunter whose damage has opened no chest. With a share of 20, chest 1 is the
    // only one that he has to take.
    return std::ranges::none_of(std::views::iota(1, chests + 1), [&](int chest) { return isReady(leviathan, hunter, chest); });
}

bool isDone(const LeviathanState& leviathan)
{
    // Looks at the owner's rewards alone; chests that helpers still have to open don't matter. A
    // taken reward implies a sunk Leviathan, since claimReward refuses before that.
    auto owner = leviathan.hunters.find(leviathan.owner);
    return leviathan.isRewardTaken && owner != leviathan.hunters.end() && hasTakenAll(leviathan, owner->second);
}

void writeHaunted(const PlayerState& player, IoBuffer& buffer)
{
    const LeviathanState* leviathan = find(*player.realm, player.part<HauntedState>().leviathan);
    if (leviathan && isDone(*leviathan))
        leviathan = nullptr; // the player has fetched all rewards, so his game needn't lead him to the Leviathan
    // Two zeros tell the game that there is no Leviathan to lead the player to.
    buffer.writeInt(leviathan ? leviathan->id : 0);
    buffer.writeInt(leviathan ? leviathan->endsAt : 0);
}

void writeBlock(const PlayerState& player, IoBuffer& buffer, int)
{
    buffer.writeInt(player.part<HauntedState>().helps);
    buffer.writeInt(mostHelps);
    writeHaunted(player, buffer);
}

void tell(PlayerState& player, std::vector<Push>& pushes, int)
{
    // The flag is set for a new Leviathan, and also when the owner takes his last reward. In the
    // second case writeHaunted sends zeros, which takes the finished Leviathan off the game's
    // display. Exchanging the flag sends the notice once.
    if (std::exchange(player.part<HauntedState>().isNew, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::NewLeviathan, [&player](IoBuffer& push) { writeHaunted(player, push); }));
}

// Whether the player may hunt: the owner, somebody who hunts already, or a friend whom the owner has asked for help.
bool mayHunt(const LeviathanState& leviathan, const PlayerState& player)
{
    // Somebody who hunts already stays admitted even if the friendship ends. A friend comes in
    // only after askForHelp has set the flag.
    return isOwner(leviathan, player) || leviathan.hunters.contains(player.id)
        || (leviathan.hasAskedForHelp && player.part<FriendsState>().friends.contains(leviathan.owner));
}

// Both references point into the realm's own state, so changes through them last. They mustn't be
// kept beyond the command, as the Leviathan can be removed later.
struct Hunt {
    LeviathanState& leviathan;
    HunterState& hunter;
};

// Reads the Leviathan's id from the request, so it has to run before a command reads anything
// else. It admits only players who are entered as hunters, which look() does for somebody who
// opens the Leviathan.
Hunt huntOf(CommandRequest& request)
{
    const PlayerState& player = request.player();
    LeviathanState* leviathan = find(request.realm(), request.body.readInt());
    if (!leviathan || !leviathan->hunters.contains(player.id))
        throw Refusal("personalboss_dont_have");
    return { *leviathan, leviathan->hunters[player.id] };
}

// The result can still be empty if the player has no ships; attack() refuses then.
std::vector<FleetState> fleetsOf(const PlayerState& player, const HunterState& hunter)
{
    return hunter.fleets.empty() ? bestFleet(player) : hunter.fleets;
}

void write(IoBuffer& buffer, const LeviathanState& leviathan, const PlayerState& viewer)
{
    // A copy, so viewing doesn't enter anybody among the hunters. look() also passes a blank
    // Leviathan, which has none.
    const HunterState hunter = entryOf(leviathan.hunters, viewer.id);
    buffer.writeInt(leviathan.id);
    buffer.writeInt(leviathan.level);
    buffer.writeBoolean(isOwner(leviathan, viewer));
    // These two flags are sent to the owner alone. The boolean before them tells the game whether
    // to read them.
    if (isOwner(leviathan, viewer)) {
        buffer.writeBoolean(leviathan.hasAskedForHelp);
        buffer.writeBoolean(leviathan.isRewardTaken);
    }
    buffer.writeInt(leviathan.endsAt);
    buffer.writeDouble(leviathan.left());
    buffer.writeShort(bagOf(leviathan));
    buffer.writeBoolean(leviathan.life <= 0);
    buffer.writeDouble(leviathan.share(hunter.damage));
    // Sent as seconds left, unlike the end above, which is a point in time.
    buffer.writeInt(std::max(hunter.waitsUntil - now(), 0));
    buffer.writeInt(hunter.chests);
    buffer.writeByte(chests);
    for (int chest = 1; chest <= chests; ++chest) {
        buffer.writeShort(thresholds[chest - 1]);
        buffer.writeShort(bagOf(leviathan, chest));
    }
    writeFleets(buffer, fleetsOf(viewer, hunter));
    // A byte is enough, because strike() keeps no more than 20.
    buffer.writeByte(static_cast<int>(leviathan.strikes.size()));
    for (const StrikeState& strike : leviathan.strikes)
        writeStrike(buffer, leviathan, strike);
}

// Takes the owner's request for help off the player's list when the Leviathan is sunk and the player has taken his chests.
// Until then, the request leads him there.
void dropRequestOfWreck(PlayerState& player, const LeviathanState& leviathan)
{
    // The player must be among the hunters, or at() throws. look() has entered him by then, and
    // openChest has been through huntOf.
    if (leviathan.life <= 0 && hasTakenAll(leviathan, leviathan.hunters.at(player.id)))
        dropBossRequest(player, leviathan.id);
}

void look(CommandRequest& request)
{
    // The numbers go to the game as a byte, so their order matters.
    enum Reason { None, HelpedEnough, Gone };
    PlayerState& player = request.player();
    int id = request.body.readInt();
    LeviathanState* leviathan = find(request.realm(), id);
    Reason reason = None;
    // A Leviathan that the player may not hunt is reported as gone, just like one that doesn't
    // exist. The limit on helps applies to newcomers, so a helper can still return to a hunt that
    // he has joined.
    if (!leviathan || !mayHunt(*leviathan, player))
        reason = Gone;
    else if (!leviathan->hunters.contains(player.id) && !isOwner(*leviathan, player) && player.part<HauntedState>().helps >= mostHelps)
        reason = HelpedEnough;
    request.reply.writeBoolean(reason != None);
    request.reply.writeByte(reason);
    if (reason != None) {
        dropBossRequest(player, id);
        // The reply keeps its full shape even on a refusal, so a blank Leviathan with the
        // requested id fills it.
        return write(request.reply, { .id = id }, player);
    }
    // The first look makes the player a hunter, which the other commands on a Leviathan require.
    // He starts with the fleet that he saved last, and later looks leave his entry alone. Looking
    // doesn't use up a help; the first strike does.
    if (auto [hunter, isNew] = leviathan->hunters.try_emplace(player.id); isNew)
        hunter->second.fleets = player.part<HauntedState>().fleets;
    dropRequestOfWreck(player, *leviathan);
    write(request.reply, *leviathan, player);
}

void saveFleet(CommandRequest& request)
{
    Hunt hunt = huntOf(request);
    std::vector<FleetState> fleets = readPlacesLast(request.body);
    checkShips(request.player(), fleets);
    checkSize(request.player(), fleets);
    // Kept twice: for this hunt, and as the starting fleet for Leviathans that he joins later. The
    // checks come first, so a refused fleet changes neither.
    hunt.hunter.fleets = request.player().part<HauntedState>().fleets = fleets;
}

// Serves both a fresh strike and a replay. The strike supplies its damage and battle; the shares,
// the life and the wait are those of the present moment, even in a replay.
void writeOutcome(CommandRequest& request, const Hunt& hunt, const StrikeState& strike)
{
    request.reply.writeDouble(hunt.leviathan.share(hunt.hunter.damage));
    request.reply.writeDouble(hunt.leviathan.left());
    request.reply.writeBoolean(hunt.leviathan.life <= 0);
    request.reply.writeInt(std::max(hunt.hunter.waitsUntil - now(), 0));
    request.reply.writeDouble(strike.damage);
    request.reply.writeByte(request.player().part<HauntedState>().helps);
    // strike() has stored the battle as digits, so it is turned back into bytes for the game.
    std::string battle = bytesOf(strike.battle);
    request.reply.write(battle.data(), static_cast<int>(battle.size()));
}

void attack(CommandRequest& request)
{
    PlayerState& player = request.player();
    Hunt hunt = huntOf(request);
    bool isAtOnce = request.body.readBoolean();
    // Has to be worked out before the strike, which raises the damage. The owner's strikes don't
    // count as help.
    bool isFirstHelp = !isOwner(hunt.leviathan, player) && hunt.hunter.damage == 0;
    int wait = hunt.hunter.waitsUntil - now();
    // All of these refusals come before gems are paid or a help is counted, so a refused attack
    // costs nothing.
    if (hunt.leviathan.life <= 0)
        throw Refusal("personalboss_sunk");
    const std::vector<FleetState> fleets = fleetsOf(player, hunt.hunter);
    if (fleets.empty())
        throw Refusal("needFleet");
    if (isFirstHelp && player.part<HauntedState>().helps >= mostHelps)
        throw Refusal("personalboss_help_full");
    if (wait > 0 && !isAtOnce)
        throw Refusal("crews_rest");
    // Payment comes before the help, the rest and the strike are booked. A player who has already
    // rested pays nothing, even if he asked to strike at once.
    if (wait > 0)
        player.payGems(begunMinutes(wait) * gemsAMinute);
    if (isFirstHelp) {
        ++player.part<HauntedState>().helps;
        note(player, Deed::Help);
    }
    // Set before the reply is written, so that the reply already shows the new rest of 600
    // seconds.
    hunt.hunter.waitsUntil = now() + secondsOfRest;
    // The strike is an argument, so it is over before writeOutcome reads the life and the damage
    // through `hunt`.
    writeOutcome(request, hunt, strike(hunt.leviathan, player, fleets, now()));
}

void replay(CommandRequest& request)
{
    Hunt hunt = huntOf(request);
    // Finds strikes of all hunters, not just the player's own. One that has dropped out of the
    // last 20 is refused.
    auto strike = std::ranges::find(hunt.leviathan.strikes, request.body.readInt(), &StrikeState::id);
    if (strike == hunt.leviathan.strikes.end())
        throw Refusal("not_now");
    writeOutcome(request, hunt, *strike);
}

void claimReward(CommandRequest& request)
{
    PlayerState& player = request.player();
    LeviathanState& leviathan = huntOf(request).leviathan;
    if (!isOwner(leviathan, player) || !isRewardReady(leviathan))
        throw Refusal("not_now");
    // Must come before isDone, which reads this flag.
    leviathan.isRewardTaken = true;
    // Adds to the flag instead of setting it, so a notice that is still waiting isn't lost.
    player.part<HauntedState>().isNew |= isDone(leviathan);
    writeRewards(request.reply, player.openBag(firstBag + bagOf(leviathan)));
}

void openChest(CommandRequest& request)
{
    Hunt hunt = huntOf(request);
    int chest = request.body.readInt();
    // The range is tested first, because isReady uses the number as an index.
    if (chest < 1 || chest > chests || !isReady(hunt.leviathan, hunt.hunter, chest))
        throw Refusal("not_now");
    // Chest 2 sets the bit worth 4. The lines below rely on it: isDone and dropRequestOfWreck both
    // ask whether a chest is still waiting.
    hunt.hunter.chests |= 1 << chest;
    // Only the owner's game needs the notice; a helper's flag concerns his own Leviathan.
    request.player().part<HauntedState>().isNew |= isOwner(hunt.leviathan, request.player()) && isDone(hunt.leviathan);
    request.player().openBag(firstBag + bagOf(hunt.leviathan, chest));
    dropRequestOfWreck(request.player(), hunt.leviathan);
    request.reply.writeInt(hunt.hunter.chests);
}

// Up to two of the friends whom the server plays come after a while, each for one strike.
void askForHelp(CommandRequest& request)
{
    constexpr std::size_t mostHelpers = 2;
    constexpr int secondsToCome = 25;
    const PlayerState& player = request.player();
    LeviathanState& leviathan = huntOf(request).leviathan;
    if (leviathan.life <= 0)
        throw Refusal("personalboss_sunk");
    if (!isOwner(leviathan, player) || leviathan.hasAskedForHelp)
        throw Refusal("not_now");
    // This opens the hunt to friends through mayHunt, and limits the owner to one call for each
    // Leviathan.
    leviathan.hasAskedForHelp = true;
    askFriendsForBoss(player, { player.id, HelpState::helpWithBoss, leviathan.id, leviathan.level, leviathan.endsAt });
    // The right side is worked out before the new entry is added, so the first helper comes after
    // 25 * 1 = 25 seconds and the second after 50. nextHelper reports these times to the realm,
    // and advanceAll carries out the strikes.
    for (int id : player.part<FriendsState>().friends)
        if (const PlayerState* other = player.realm->find(id);
            other && isAnsweredByServer(*other) && leviathan.helpers.size() < mostHelpers)
            leviathan.helpers[id] = now() + secondsToCome * static_cast<int>(leviathan.helpers.size() + 1);
}

void declineHelp(CommandRequest& request)
{
    int id = request.body.readInt();
    // Just the player's own list changes. The Leviathan stays open to him while its owner is his
    // friend.
    dropBossRequest(request.player(), id);
    request.reply.writeInt(id);
}

void follow(RealmState& realm, const Renaming& renaming)
{
    // Strikes store the attacker's name, so a renaming has to be carried into them. Hunters and
    // helpers are stored by id and need nothing.
    for (auto& [id, leviathan] : realm.part<LeviathansState>().all)
        for (StrikeState& strike : leviathan.strikes)
            renaming.follow(strike.attacker);
}

} // namespace

// Apart from GetLeviathan and DeclineLeviathanHelp, the commands go through huntOf, so a player's
// game has to ask for the Leviathan before it can use them.
extern const Area leviathansArea {
    .name = "leviathans",
    .commands = {
        { { ServerPort::fleet, FleetRequest::AttackLeviathan }, attack },
        { { ServerPort::fleet, FleetRequest::SaveLeviathanFleet }, saveFleet },
        { { ServerPort::fleet, FleetRequest::ClaimLeviathanReward }, claimReward },
        { { ServerPort::fleet, FleetRequest::OpenLeviathanChest }, openChest },
        { { ServerPort::fleet, FleetRequest::AskForLeviathanHelp }, askForHelp },
        { { ServerPort::fleet, FleetRequest::GetLeviathan }, look },
        { { ServerPort::fleet, FleetRequest::ReplayLeviathan }, replay },
        { { ServerPort::fleet, FleetRequest::DeclineLeviathanHelp }, declineHelp },
    },
    .player = { .kept = kept<HauntedState>, .begin = begin, .advance = advance },
    .realm = { .kept = kept<LeviathansState>, .advance = advanceAll, .nextDue = nextHelper, .renamed = follow },
    .block = { { "personal boss", writeBlock } },
    .tell = tell,
};

} // namespace practice
