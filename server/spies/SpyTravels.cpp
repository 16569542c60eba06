// The spies' trips to other players, and what they do there: duels, torpedoes and sabotage

#include "common/FightKind.h"
#include "common/ServiceSid.h"
#include "server/Chance.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Battle.h"
#include "server/spies/SpyCommands.h"
#include "server/spies/SpyDuel.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace practice {

namespace {

// Returns 0 for a spy without the skill as well as for one whose torpedo isn't running, so callers
// read 0 as "nothing will go off".
int torpedoEnd(const SpyState& spy)
{
    const SpySkillState* torpedo = spy.skill(SpyState::Torpedo);
    return torpedo ? torpedo->endsAt : 0;
}

// Finds the earliest moment at which a spy of the player arrives, one of his torpedoes goes off or
// a visitor comes. With nothing to wait for it returns the largest int, so the comparison with the
// present time in moveSpies() needs no special case.
int nextFor(const PlayerState& player)
{
    int next = std::numeric_limits<int>::max();
    for (const SpyState& spy : player.part<SpiesState>().hired) {
        if (spy.work == SpyState::SPY_STATE_ARRIVING)
            next = std::min(next, spy.endsAt);
        // An end of 0 must not reach the minimum, or the player would seem due in every round.
        if (int end = torpedoEnd(spy))
            next = std::min(next, end);
    }
    for (const VisitState& visit : player.part<SpiesState>().visits)
        next = std::min(next, visit.at);
    return next;
}

bool isInvented(const PlayerState* player) { return player->past == Past::Stranger; }

// Sets the HP that a duel has left to a spy. A beaten spy ends his work and recovers at home.
void hurt(PlayerState& owner, SpyState& spy, int hp, bool isBeaten, int now)
{
    // Even a beaten spy keeps 1 HP, so a duel never leaves a spy at 0 or below.
    spy.hp = std::max(hp, 1);
    spy.healedAt = now;
    owner.part<SpiesState>().news.growth.insert(spy.id);
    if (!isBeaten)
        return;
    // A patrolling guard only becomes idle, since he has no journey behind him. A beaten spy in
    // any other state is sent home.
    if (spy.work == SpyState::SPY_STATE_PATROLLING)
        spy.work = SpyState::SPY_STATE_IDLE;
    else
        spy.goHome(now);
    owner.part<SpiesState>().news.work.insert(spy.id);
}

// Lets the owner's guard fight a visiting spy, and adds the report that the owner reads.
SpyDuel duel(PlayerState& owner, const SpyDuel::Fighter& visitor, SpyState& guard, int now)
{
    constexpr int energyOfVictory = 10;
    SpyDuel duel(visitor, SpyDuel::Fighter::of(owner, guard), static_cast<unsigned>(now + guard.id));
    // The guard is always the defender here, so he is beaten exactly when the attacker wins.
    hurt(owner, guard, duel.left(SpyDuel::Defender), duel.attackerWins(), now);
    owner.part<SpiesState>().addReport({ .spy = guard.id,
                                           .kind = SpyReportState::Defence,
                                           .name = visitor.player,
                                           .at = now,
                                           .otherSid = visitor.sid,
                                           .details = duel.write(now) },
        owner.id);
    if (!duel.attackerWins())
        owner.part<SpiesState>().addEnergy(energyOfVictory);
    // The visitor's side is left to the caller: arrive() writes his report and sets his HP, while
    // receive() only asks who has won.
    return duel;
}

// Brings a spy to his target and lets him fight the guard there, if there is one. Without a guard
// he stays at the target and no report is written.
void arrive(RealmState& realm, PlayerState& owner, SpyState& spy)
{
    // Everything is dated by the planned arrival, not by the moment of processing. A spy due at
    // 1000 who is handled at 1300 still has 1000 in both reports.
    int now = spy.endsAt;
    const PlayerState* found = realm.find(spy.target);
    // The target may have left the realm while the spy was under way. Then he turns back without a
    // duel.
    if (!found)
        return spy.goHome(now);
    // This has to be set before the duel: done afterwards, it would overwrite the way home that
    // hurt() gives to a beaten spy.
    spy.work = SpyState::SPY_STATE_AT_TARGET;
    owner.part<SpiesState>().news.work.insert(spy.id);
    const SpyState* patrol = found->part<SpiesState>().guard();
    if (!patrol)
        return;
    // `found` and `patrol` are read-only, so a target without a guard is never asked for as
    // changeable. For the duel the same guard is looked up again by his id in the changeable
    // player.
    PlayerState& target = realm.changeable(*found);
    SpyState& guard = *target.part<SpiesState>().find(patrol->id);
    SpyDuel fight = duel(target, SpyDuel::Fighter::of(owner, spy), guard, now);
    owner.part<SpiesState>().addReport({ .spy = spy.id,
                                           .kind = SpyReportState::Attack,
                                           .name = target.name,
                                           .at = now,
                                           .otherSid = guard.sid,
                                           .details = fight.write(now) },
        owner.id);
    // The visitor is beaten when the attacker does not win, the reverse of the guard's case in
    // duel().
    hurt(owner, spy, fight.left(SpyDuel::Attacker), !fight.attackerWins(), now);
}

// The player's ships in port, in six stacks at most, beginning with those of the defence
std::vector<FleetState> shipsInPort(const PlayerState& target)
{
    constexpr std::size_t slots = 6;
    std::vector<FleetState> fleet = target.defence;
    // Ships outside the defence fill up the stacks in the order of their sids until there are six.
    // Stealth ships and kinds beyond the sixth stack stay out of the strike.
    for (auto [sid, count] : target.ships)
        if (count > 0 && fleet.size() < slots && !PlayerState::isStealthShip(sid)) {
            // Takes the lowest slot that no stack has yet. With a defence in slots 0 and 2, the
            // next kinds of ship get 1, 3, 4 and 5.
            int slot = 0;
            while (std::ranges::count(fleet, slot, &FleetState::slot) > 0)
                ++slot;
            fleet.push_back({ sid, count, slot });
        }
    return fleet;
}

// Sends one side's report of a torpedo strike. `kind` is handed to the battle as well as to the
// mail, so that both speak of the same side.
void mailStrike(PlayerState& reader, const Battle& strike, ReportKind::Value kind, const std::string& other, int at)
{
    constexpr int version = 5;
    client::IoBuffer details;
    details.writeInt(version);
    strike.writeReport(details, kind);
    MailState& mail = addMail(reader, { .type = MailType::TorpedoReport, .sentAt = at, .kind = kind, .target = other });
    mail.setDetails(details);
    // The news needs the id of the mail, so the mail has to be added first.
    reader.news.reports.insert(mail.id);
}

// Sets off the torpedo of a spy. If the target is gone nothing more happens, if his port is empty
// the owner gets a notice, and otherwise the strike is fought and both players get a report.
void blowUp(RealmState& realm, PlayerState& owner, SpyState& spy)
{
    // The skill must exist: moveSpies() calls this only after torpedoEnd() has given a time other
    // than 0.
    SpySkillState& torpedo = *spy.skill(SpyState::Torpedo);
    // Clearing the end keeps the torpedo from going off again in the next round. The old value
    // remains the time of the strike, however late it is handled.
    int now = std::exchange(torpedo.endsAt, 0);
    owner.part<SpiesState>().news.endedSkills.emplace_back(spy.id, SpyState::Torpedo);
    const PlayerState* found = realm.find(spy.target);
    std::vector<FleetState> fleet = found ? shipsInPort(*found) : std::vector<FleetState>();
    if (found && fleet.empty())
        deliver(owner,
            MailState::notice(
                "Torpedoes without a target", "There wasn't a ship in the port of " + found->name + " when your torpedoes went off.", now));
    if (fleet.empty())
        return;
    PlayerState& target = realm.changeable(*found);
    auto strike = [&](const std::string& attacker) {
        return Battle({ attacker, owner.level }, BattleSide::of(target, fleet), static_cast<unsigned>(now), Battle::TorpedoStrike);
    };
    // The strike is fought twice with the same fleet, level and number, and only the attacker's
    // name differs. The losses are taken from the first battle alone, or they would count double.
    const Battle own = strike(owner.name);
    const Battle others = strike("?"); // the target's report doesn't name who has laid the torpedo
    std::vector<FleetState> lost;
    // Lost ships move to `torpedoedShips` instead of vanishing. shipsOwned() in Deeds.cpp adds
    // these up too.
    for (auto [sid, count] : own.lost(Battle::Defender)) {
        lost.push_back({ sid, count });
        target.torpedoedShips[sid] += count;
    }
    target.takeShips(lost);
    target.news.damagedShips = true;
    mailStrike(owner, own, ReportKind::OwnTorpedo, target.name, now);
    mailStrike(target, others, ReportKind::TorpedoOfOthers, "", now);
}

// The visiting spy is made of what `visit` tells of him: his own player doesn't know of this trip.
void receive(RealmState& realm, PlayerState& player, const VisitState& visit)
{
    // A sender who no longer exists can't be named in a report, so the visit is dropped without a
    // trace.
    const PlayerState* sender = realm.find(visit.from);
    if (!sender)
        return;
    constexpr int idsOfPlayer = 10;
    SpyState spy;
    // The visitor is in nobody's list of hired spies, so he gets an id worked out from the
    // sender's: sender 42 gives 420.
    spy.id = visit.from * idsOfPlayer;
    spy.sid = visit.sid;
    spy.level = visit.level;
    spy.rank = visit.rank;
    // Set after sid, level and rank, so that mostHp() sees the finished visitor.
    spy.hp = spy.mostHp();
    // The duel is fought before the damage is looked at. So a visit that does no damage still
    // hurts the guard and leaves a report, and a visitor without a guard in his way is never
    // stopped.
    const SpyState* patrol = player.part<SpiesState>().guard();
    bool isStopped
        = patrol && !duel(player, SpyDuel::Fighter::of(*sender, spy), *player.part<SpiesState>().find(patrol->id), visit.at).attackerWins();
    if (visit.damage == 0 || isStopped)
        return;
    const Template* service = Catalog::shipped().find("serviceFactory", visit.damage);
    // The damage is kept like a service that runs from the time of the visit: at 1000 with a
    // `remainTime` of 3600 it ends at 4600. A second visit with the same damage sets a new end and
    // doesn't add to the old one.
    player.services[visit.damage] = visit.at + service->number("remainTime");
    player.news.services = true;
}

} // namespace

// Plans one visit of a made-up spy at the time `at`. It does nothing for a player without a guard,
// without anybody to name as the sender or with a visit still to come.
void expectVisitor(const RealmState& realm, PlayerState& player, int at)
{
    constexpr int first = 101, kinds = 6;
    SpiesState& spies = player.part<SpiesState>();
    const SpyState* patrol = spies.guard();
    // The player himself is taken out first. Then the partition puts the strangers in front and
    // returns the real players behind them; if that part is smaller than the whole, at least one
    // stranger is there and the real players can go.
    std::vector<const PlayerState*> others = realm.everybody();
    std::erase(others, &player);
    // A real player would be blamed for a spy whom he hasn't sent. So he is named only where there is nobody else.
    if (const auto real = std::ranges::partition(others, isInvented); real.size() < others.size())
        others.erase(real.begin(), real.end());
    // Since a waiting visit blocks a new one, this can be called after every round without piling
    // up visits.
    if (!patrol || others.empty() || !spies.visits.empty())
        return;
    // The visitor is a little weaker than the guard: against level 10 and rank 3 he has level 7
    // and rank 2. Neither falls below 1. His sid is one of 101 to 106.
    spies.visits.push_back({ .at = at,
        .from = pick(others)->id,
        .sid = between(first, first + kinds - 1),
        .level = std::max(patrol->level * 3 / 4, 1),
        .rank = std::max(patrol->rank - 1, 1) });
}

// Sends home the spies of others who are at this owner's port. Spies still on their way there
// aren't touched and arrive as planned.
void leavePortOf(RealmState& realm, const PlayerState& owner, int now)
{
    for (PlayerState* player : realm.met()) {
        SpiesState& spies = player->part<SpiesState>();
        for (SpyState& spy : spies.hired) {
            if (spy.work != SpyState::SPY_STATE_AT_TARGET || spy.target != owner.id)
                continue;
            spy.goHome(now);
            spies.news.work.insert(spy.id);
        }
    }
}

int nextSpyAction(const RealmState& realm)
{
    int next = std::numeric_limits<int>::max();
    for (const PlayerState* player : realm.everybody())
        next = std::min(next, nextFor(*player));
    return next;
}

// Carries out what has come due for each player: arrivals, torpedoes, then visits. Each event is
// dated by its own time, so a late call gives the reports the right times.
void moveSpies(RealmState& realm, int now)
{
    for (const PlayerState* player : realm.everybody()) {
        // The test reads the player without changing him, so that only players with something due
        // are asked for as changeable.
        if (nextFor(*player) > now)
            continue;
        PlayerState& owner = realm.changeable(*player);
        for (SpyState& spy : owner.part<SpiesState>().hired) {
            // The arrival comes before the torpedo, so a spy for whom both are due is at the
            // target when it goes off.
            if (spy.work == SpyState::SPY_STATE_ARRIVING && spy.endsAt <= now)
                arrive(realm, owner, spy);
            if (int end = torpedoEnd(spy); end && end <= now)
                blowUp(realm, owner, spy);
        }
        auto isDue = [now](const VisitState& visit) { return visit.at <= now; };
        // The list is emptied before the loop and filled again with the visits that aren't due, so
        // the loop runs over a list of its own while the player's list grows.
        std::vector<VisitState> visits = std::exchange(owner.part<SpiesState>().visits, {});
        for (const VisitState& visit : visits)
            if (isDue(visit))
                receive(realm, owner, visit);
            else
                owner.part<SpiesState>().visits.push_back(visit);
        // This must come after the waiting visits are put back, or the list would look empty and a
        // second visit would be planned. Players with nothing due don't get this far.
        expectVisitor(realm, owner, now + timeBetweenVisits);
    }
}

// Writes what the owner's spies tell him of a target. The game reads the values by position, so
// their order and widths have to stay as they are.
void writeInvestigation(client::IoBuffer& buffer, const PlayerState& owner, const PlayerState& target, int now)
{
    const AllianceState* alliance = owner.realm->part<AlliancesState>().of(target.id);
    buffer.writeUtf(target.name);
    buffer.writeByte(target.level);
    buffer.writeByte(target.rank);
    buffer.writeInt(target.fightScore);
    buffer.writeByte(alliance ? alliance->level : 0);
    for (int number : { target.prosperity, target.mostProsperity })
        buffer.writeInt(number);
    buffer.writeShort(target.headSid);
    buffer.writeShort(target.frameSid);
    buffer.writeByte(static_cast<int>(target.buildings.size()));
    for (const auto& [site, building] : target.buildings) {
        buffer.writeShort(building.sid);
        buffer.writeByte(building.level);
        buffer.writeByte(site);
    }
    // Works on a copy that joins the ships in defence with the others, so each kind is written
    // once: 5 ships and 3 more of the same sid in defence become one entry of 8.
    std::map<int, int> ships = target.ships;
    for (const FleetState& stack : target.defence)
        ships[stack.sid] += stack.count;
    buffer.writeByte(static_cast<int>(ships.size()));
    for (auto [sid, count] : ships) {
        buffer.writeInt(count);
        buffer.writeShort(sid);
    }
    // The spies are collected first because their number has to be written before their ids. On
    // the way the latest end among their torpedoes is kept.
    std::vector<const SpyState*> there;
    int torpedo = 0;
    for (const SpyState& spy : owner.part<SpiesState>().hired)
        if (spy.work == SpyState::SPY_STATE_AT_TARGET && spy.target == target.id) {
            there.push_back(&spy);
            torpedo = std::max(torpedo, torpedoEnd(spy));
        }
    buffer.writeByte(static_cast<int>(there.size()));
    for (const SpyState* spy : there)
        buffer.writeInt(spy->id);
    // The ends are sent as time left, with 0 for those that have passed: at 620, an end of 1000
    // gives 380 and one of 500 gives 0.
    for (int end : { entryOf(target.services, ServiceSid::sabotage), torpedo, entryOf(target.services, ServiceSid::greatSabotage) })
        buffer.writeInt(std::max(end - now, 0));
}

} // namespace practice
