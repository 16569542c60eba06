/*
 * Keeps the sea route busy with convoys of the server's own players and fights the raids on
 * convoys. The shared state is the list of runs in ConvoysState: setOut adds to it, raid records
 * losses in it, and liveOnTheRoute fights the raids that are due, drops finished convoys and then
 * fills up the number. raid serves players and strangers alike and leaves it to its callers to
 * check the limit of plunders and to hand out the loot. Adding a run can move the others in
 * memory, so hold no reference to one across setOut or convoysOfEquals.
 */
#include "server/escort/Convoys.h"

#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "server/escort/EscortState.h"
#include "server/mail/MailState.h"
#include "server/sea/Duel.h"
#include "server/sea/InventedCaptains.h"

#include <algorithm>
#include <limits>

namespace practice {

namespace {

constexpr std::size_t strangersUnderWay = 12;

std::vector<const PlayerState*> strangers(const RealmState& realm)
{
    constexpr int lowestLevel = 20;
    std::vector<const PlayerState*> all;
    for (const PlayerState* player : realm.everybody())
        if (player->past == Past::Stranger && player->level >= lowestLevel && !player->defence.empty())
            all.push_back(player);
    return all;
}

bool isStrangers(const RealmState& realm, const ConvoyRunState& run)
{
    // A run whose owner no longer exists counts as a stranger's, so liveOnTheRoute drops it at its
    // end instead of keeping it for somebody to collect.
    const PlayerState* owner = realm.find(run.player);
    return !owner || owner->past == Past::Stranger;
}

// Sends out up to `count` convoys. An owner who has a convoy at sea sends out no other.
void setOut(RealmState& realm, std::vector<const PlayerState*> owners, std::size_t count, int now)
{
    constexpr int shortest = 240, longest = 900;
    ConvoysState& convoys = realm.part<ConvoysState>();
    std::erase_if(owners, [&convoys](const PlayerState* owner) { return convoys.of(owner->id) != nullptr; });
    for (; count > 0 && !owners.empty(); --count) {
        int id = ++convoys.lastId;
        // The choices follow from the id, without a random number. With id 8 and ten owners, the
        // seventh sails (296 % 10 = 6) with type 2 (1 + 56 % 5), three times the goods (8 % 4 is
        // 0) and 628 seconds at sea (240 + 1048 % 660).
        auto owner = owners.begin() + id * 37 % std::ssize(owners);
        convoys.runs.push_back({ .id = id,
            .player = (*owner)->id,
            .type = 1 + id * 7 % shipTypes,
            .times = id % 4 == 0 ? 3 : 0,
            .level = (*owner)->level,
            .fleets = fullFleetOf(**owner),
            .endsAt = now + shortest + id * 131 % (longest - shortest) });
        announce(**owner, convoys.runs.back());
        owners.erase(owner);
    }
}

void sendStrangers(RealmState& realm, int now)
{
    const ConvoysState& convoys = realm.part<ConvoysState>();
    auto count = static_cast<std::size_t>(
        std::ranges::count_if(convoys.runs, [&realm](const ConvoyRunState& run) { return isStrangers(realm, run); }));
    // convoysOfEquals can bring the number above twelve; without this comparison the unsigned
    // subtraction would then wrap round to a huge count.
    if (count < strangersUnderWay)
        setOut(realm, strangers(realm), strangersUnderWay - count, now);
}

void raidByStranger(RealmState& realm, ConvoyRunState& run, int now)
{
    // Cleared before the checks, so a raid that can't take place isn't tried again.
    run.raidedAt = 0;
    const PlayerState* owner = realm.find(run.player);
    std::vector<const PlayerState*> all = strangers(realm);
    if (!owner || all.empty() || run.losses.size() >= ConvoyRunState::mostPlunders)
        return;
    auto distance = [owner](const PlayerState* other) { return std::abs(other->level - owner->level); };
    PlayerState& raider = realm.changeable(**std::ranges::min_element(all, {}, distance));
    raid(raider, fullFleetOf(raider), run, now);
}

} // namespace

void announce(const PlayerState& owner, const ConvoyRunState& run)
{
    if (run.type == shipTypes)
        owner.realm->pushToAll(pushOf(ClientPort::escort, EscortPush::Notice, [&owner](client::IoBuffer& push) {
            push.writeUtf("A liner of " + owner.name + " has left port, low in the water with treasure.");
        }));
}

Raid raid(PlayerState& attacker, const std::vector<FleetState>& fleets, ConvoyRunState& run, int now)
{
    const RealmState& realm = *attacker.realm;
    PlayerState& owner = realm.changeable(*realm.find(run.player));
    Battle battle(duelist(attacker, fleets), duelist(owner, run.fleets), static_cast<unsigned>(now + run.id));
    Raid result { battle.attackerWins() };
    if (result.isWon)
        result.loot = run.loot();
    Duel duel { battle, now, result.loot };
    if (attacker.past != Past::Stranger)
        duel.report(attacker, ReportKind::Raid, owner.name);
    int report = 0;
    if (owner.past != Past::Stranger) {
        report = duel.report(owner, ReportKind::Raided, attacker.name).id;
        owner.news.reports.insert(report);
    }
    // A raid that the convoy beats off isn't recorded here and so doesn't count towards
    // mostPlunders.
    if (result.isWon)
        run.losses.push_back({ attacker.name, report });
    return result;
}

std::vector<int> convoysOfEquals(RealmState& realm, const PlayerState& player, bool areStronger, std::size_t fewest, int now)
{
    constexpr int levels = 5;
    auto isMeant = [&](const PlayerState* owner) {
        return owner && owner->id != player.id && std::abs(owner->level - player.level) <= levels
            && (owner->fightScore > player.fightScore) == areStronger;
    };
    auto underWay = [&] {
        std::vector<int> ids;
        for (const ConvoyRunState& run : realm.part<ConvoysState>().runs)
            if (run.endsAt > now && isMeant(realm.find(run.player)))
                ids.push_back(run.id);
        return ids;
    };
    const std::vector<int> ids = underWay();
    if (ids.size() >= fewest)
        return ids;
    std::vector<const PlayerState*> owners = strangers(realm);
    std::erase_if(owners, [&isMeant](const PlayerState* owner) { return !isMeant(owner); });
    // setOut passes over owners who already have a convoy, so the second look may still find fewer
    // than `fewest`.
    setOut(realm, std::move(owners), fewest - ids.size(), now);
    return underWay();
}

void liveOnTheRoute(RealmState& realm, int now)
{
    // A raid is fought at its planned time, which may lie before `now`.
    for (ConvoyRunState& run : realm.part<ConvoysState>().runs)
        if (run.raidedAt > 0 && run.raidedAt <= now)
            raidByStranger(realm, run, run.raidedAt);
    // Has to precede sendStrangers, which would otherwise count the ended convoys, while setOut
    // would pass over their owners. A real player's convoy stays in the list.
    std::erase_if(realm.part<ConvoysState>().runs, [&](const ConvoyRunState& run) { return run.endsAt <= now && isStrangers(realm, run); });
    sendStrangers(realm, now);
}

int nextOnTheRoute(const RealmState& realm)
{
    // An arrived convoy that waits for its owner keeps its old endsAt, and raidedAt may be 0, so
    // only times after the clock count. The largest int means that nothing is due.
    int next = std::numeric_limits<int>::max();
    for (const ConvoyRunState& run : realm.part<ConvoysState>().runs)
        for (int at : { run.endsAt, run.raidedAt })
            if (at > realm.clock)
                next = std::min(next, at);
    return next;
}

} // namespace practice
