#include "server/sea/Voyages.h"

#include "client/ClientHelpers.h"
#include "common/AttributeId.h"
#include "common/FleetRules.h"
#include "common/IslandKind.h"
#include "common/MapGrid.h"
#include "kit/timeKit.h"
#include "server/Area.h"
#include "server/alliance/AllianceState.h"
#include "server/boss/SeaBosses.h"
#include "server/login/Accounts.h"
#include "server/mail/FightMails.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Battle.h"
#include "server/sea/Deployment.h"
#include "server/sea/Neighbours.h"
#include "server/sea/Sea.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace practice {

namespace {

std::string warningOf(const VoyageState& attack)
{
    // A player who avenges an attack may just have lost his first fleet, so the warning speaks of other ships.
    return attack.owner + (attack.avenges ? "'s other ships are on their way to attack you!" : "'s fleet is on its way to attack you!");
}

// Units that the fleet gathers in a minute.
double rateOf(const VoyageState& voyage)
{
    const Template* island = Catalog::shipped().find("islandFactory", voyage.islandSid);
    return island ? island->fraction("resource") : 0;
}

// Bonuses for a long stay at an island of gems: by turns hours and the sid of a service, the longest stay first.
std::vector<int> gemBonuses() { return Catalog::shipped().rules("objects").list("gemIsland_buff"); }

// The time at which a fleet that comes home by itself has gathered enough.
int endOfGathering(const VoyageState& voyage)
{
    if (int end = endOfGems(voyage))
        return end;
    double seconds = rateOf(voyage) > 0 ? voyage.limit * (voyage.returnsAt / 100.0) * secondsAMinute / rateOf(voyage) : 0;
    return client::timeIn(static_cast<std::int64_t>(std::ceil(seconds)), voyage.startsAt); // rounded up, or the last unit would stay behind
}

// The bonus in percent on the gems of a fleet that has stayed so long.
int gemBonus(int secondsStayed)
{
    std::vector<int> steps = gemBonuses();
    for (std::size_t i = 0; i + 1 < steps.size(); i += 2)
        if (steps[i] * secondsAnHour < secondsStayed)
            return Catalog::shipped().find("serviceFactory", steps[i + 1])->number("value");
    return 0;
}

// Loads what the fleet has gathered until `now` into its cargo.
void load(VoyageState& voyage, int now)
{
    const Template* island = Catalog::shipped().find("islandFactory", voyage.islandSid);
    if (!island || !voyage.stays)
        return;
    int kind = island->number("type");
    int stayed = now - voyage.startsAt;
    auto gathered = static_cast<std::int64_t>(stayed * rateOf(voyage) / secondsAMinute) + voyage.gathered;
    if (kind == IslandKind::gems)
        gathered += gathered * gemBonus(stayed) / 100;
    std::size_t place = kind == IslandKind::gems ? std::size_t(PlayerState::Gems) : static_cast<std::size_t>(kind - 1);
    if (place < voyage.cargo.size())
        // Gems take no room in the holds.
        voyage.cargo[place] = kind == IslandKind::gems ? gathered : std::min<std::int64_t>(gathered, voyage.limit);
}

// Gives the fleet these ships, and works out how much they can carry.
void setShips(const PlayerState& owner, VoyageState& voyage, const std::vector<FleetState>& ships)
{
    const BattleSide side = BattleSide::of(owner, {});
    voyage.fleets = ships;
    voyage.limit = 0;
    for (const FleetState& stack : ships)
        if (const Template* ship = Catalog::shipped().find("propFactory", stack.sid))
            voyage.limit += ship->number("carryResource") * stack.count
                * (100 + side.bonusOf(*ship, stack.slot, AttributeId::Cargo) + side.skills[BattleSide::FullHolds]) / 100;
}

bool areAllies(const PlayerState& one, const PlayerState& other)
{
    AlliancesState& alliances = one.realm->part<AlliancesState>();
    const AllianceState* alliance = alliances.of(one.id);
    return alliance && alliance == alliances.of(other.id);
}

void tellFight(const FightAtSea& fight)
{
    note(fight.attacker, Deed::Sinking, fight.battle.sunk(Battle::Defender));
    if (fight.defender)
        note(*fight.defender, Deed::Sinking, fight.battle.sunk(Battle::Attacker));
    mailReports(fight);
}

} // namespace

// Gems would take years to fill a fleet's holds, so a fleet that comes home by itself leaves after the stay with the
// highest bonus. 0 for any other voyage.
int endOfGems(const VoyageState& voyage)
{
    const Template* island = Catalog::shipped().find("islandFactory", voyage.islandSid);
    const bool isDone = island && island->number("type") == IslandKind::gems && voyage.stays && voyage.returnsAt > 0;
    return isDone ? voyage.startsAt + gemBonuses().front() * secondsAnHour + 1 : 0;
}

int Voyages::dueAt(const VoyageState& voyage)
{
    if (!voyage.stays)
        return voyage.endsAt;
    return voyage.islandSid > 0 && voyage.returnsAt > 0 ? endOfGathering(voyage) : std::numeric_limits<int>::max();
}

void Voyages::settle(int now)
{
    RealmState& realm = *m_world.realms[m_realm];
    beginAreas(realm, now);
    // What ended in the first hour after the server stopped is settled in exact steps, later events in longer steps.
    const int exactUntil = realm.clock + secondsAnHour;
    for (;;) {
        // Handles the fleet that arrives first, since its deeds can change what the next fleet finds.
        PlayerState* owner = nullptr;
        VoyageState next;
        int nextAt = now;
        m_world.eachPlayer(m_realm, [&](PlayerState& player) {
            for (const VoyageState& voyage : player.voyages)
                if (int at = dueAt(voyage); voyage.source == player.cell && at <= now && (!owner || at < nextAt)) {
                    owner = &player;
                    next = voyage;
                    nextAt = at;
                }
        });
        if (int due = realm.nextDue(); due <= now && (!owner || due <= nextAt)) {
            // Each longer step is a 20th of the time that is left, or the first player to come back after days would
            // wait for thousands of steps.
            constexpr int steps = 20;
            due = std::min(due <= exactUntil ? due : due + (now - due) / steps, nextAt);
            m_world.eachPlayer(m_realm, [due](PlayerState& player) { player.advance(std::max(player.clock, due)); });
            realm.advance(due);
            continue;
        }
        if (!owner)
            break;
        // Ships that are finished before this arrival defend their home.
        m_world.eachPlayer(m_realm, [&](PlayerState& player) { player.advance(std::max(player.clock, nextAt)); });
        arrive(*owner, next);
    }
    m_world.eachPlayer(m_realm, [now](PlayerState& player) { player.advance(now); });
    realm.advance(now);
}

void Voyages::arrive(PlayerState& owner, const VoyageState& voyage)
{
    if (voyage.returns)
        return comeHome(owner, voyage);
    if (voyage.stays)
        return callBack(owner, *owner.findVoyage(voyage.id), endOfGathering(voyage));
    // A fleet that was sent to an island or a boss doesn't attack the player who has moved to that cell meanwhile.
    PlayerState* target = voyage.islandSid == 0 ? Sea(m_world, m_realm).changeable(voyage.target) : nullptr;
    const bool isAttack = voyage.mission != FleetRules::coverMission;
    if (voyage.islandSid == 0 && (!target || (isAttack && Sea::isProtected(*target)))) {
        if (target)
            mailReturn(owner, voyage, ReportKind::ReturnFromProtected, target->name);
        else // the target's home has moved
            mailReturn(owner, voyage, ReportKind::ReturnFromOpenWater);
        return retreat(owner, voyage);
    }
    if (target && isAttack && areAllies(owner, *target)) {
        deliver(owner,
            MailState::notice("No fight with " + target->name,
                "You and " + target->name + " are in the same alliance, so your fleet comes home without a fight.", voyage.endsAt));
        return retreat(owner, voyage);
    }
    if (target && isAttack)
        return attackHome(owner, voyage, *target);
    occupy(owner, voyage);
}

void Voyages::attackHome(PlayerState& owner, VoyageState voyage, PlayerState& target)
{
    constexpr int prosperityShare = 20; // the defender loses his highest prosperity divided by this
    note(owner, Deed::Attack);
    bool isAvenged = !voyage.avenges && isLeftToServer(m_world, m_realm, target);
    const VoyageState attack = voyage;
    int prosperityLost = 0;
    std::optional<Arrival> guest = guestOf(target);
    if (guest && guest->owner == &owner)
        guest.reset(); // the attacker's own fleet guards this home, and doesn't fire at his ships
    const bool isPosted = !target.defence.empty(); // if the player has no defence, ships in port defend him and go back to port afterwards
    if (!isPosted) {
        const std::vector<FleetState> called = homeFleet(target);
        target.takeShips(called);
        target.defence = called;
    }
    BattleSide defence = BattleSide::of(target, target.defence);
    std::size_t ownFleet = guest ? 1 : 0; // index of the defender's own fleet; the fleet of another player who guards the home fights first
    if (guest) {
        defence.fleets.insert(defence.fleets.begin(), BattleSide::ships(guest->owner->findVoyage(guest->voyage)->fleets));
        defence.guests.push_back(BattleSide::of(*guest->owner, {}));
    }
    // Leaves out the defender's own fleet if he has no ships.
    std::erase_if(defence.fleets, [](const BattleSide::Fleet& fleet) { return fleet.empty(); });
    Battle battle(BattleSide::of(owner, voyage.fleets), defence, static_cast<unsigned>(voyage.endsAt + voyage.id));
    owner.damageShips(battle.lost(Battle::Attacker));
    target.damageShips(battle.lost(Battle::Defender, ownFleet));
    target.defence = battle.left(Battle::Defender, ownFleet);
    if (!isPosted)
        target.returnShips(std::exchange(target.defence, {}));
    target.news.defence = true;
    setShips(owner, voyage, battle.left(Battle::Attacker));
    note(battle.attackerWins() ? owner : target, Deed::Duel);
    if (battle.attackerWins()) {
        note(owner, Deed::Raid);
        plunder(voyage, target);
        prosperityLost = std::min(target.prosperity, target.mostProsperity / prosperityShare);
        target.prosperity -= prosperityLost;
        target.news.prosperity |= prosperityLost > 0;
    }
    tellFight({ battle, owner, &target, voyage, {}, guest ? guest->owner : nullptr, prosperityLost });
    if (guest) {
        guest->owner->damageShips(battle.lost(Battle::Defender, 0));
        VoyageState fleet = *guest->owner->findVoyage(guest->voyage);
        setShips(*guest->owner, fleet, battle.left(Battle::Defender, 0));
        if (fleet.fleets.empty())
            end(*guest->owner, fleet.id);
        else
            change(*guest->owner, fleet);
    }
    retreat(owner, voyage);
    if (std::optional<VoyageState> answer = isAvenged ? revenge(target, attack) : std::nullopt)
        send(target, *answer, attack.endsAt);
}

// Takes what the holds can carry. If that isn't all, takes the same share of each resource.
void Voyages::plunder(VoyageState& voyage, PlayerState& target)
{
    std::int64_t all = 0;
    for (int kind = 0; kind <= PlayerState::Money; ++kind)
        all += target.loot(kind);
    std::int64_t room = std::min<std::int64_t>(voyage.limit, all);
    for (int kind = 0; kind <= PlayerState::Money && all > 0; ++kind) {
        std::int64_t taken = target.loot(kind) * room / all;
        target.resources[static_cast<std::size_t>(kind)] -= taken;
        voyage.cargo[static_cast<std::size_t>(kind)] = taken;
    }
    target.news.resources = true;
}

std::optional<Voyages::Arrival> Voyages::guestOf(PlayerState& player) const
{
    const VoyageState* voyage = player.findVoyage(player.coverFleet);
    PlayerState* owner = voyage && voyage->stays ? Sea(m_world, m_realm).changeable(voyage->source) : nullptr;
    return owner && owner->findVoyage(voyage->id) ? std::optional(Arrival { owner, voyage->id }) : std::nullopt;
}

void Voyages::retreat(PlayerState& owner, const VoyageState& voyage)
{
    if (voyage.fleets.empty())
        return end(owner, voyage.id);
    change(owner, voyage);
    callBack(owner, *owner.findVoyage(voyage.id), voyage.endsAt);
}

bool Voyages::beatGarrison(PlayerState& owner, VoyageState& voyage)
{
    SeaBossState* boss = bossOn(*owner.realm, voyage.target);
    std::vector<FleetState> ships = Sea::garrisonOf(voyage.target);
    if (!boss && ships.empty())
        return true;
    const Template* island = Catalog::shipped().find("islandFactory", voyage.islandSid);
    BattleSide defence = boss ? sideOf(*boss) : BattleSide { "Pirates", island->number("level", 1), { BattleSide::ships(ships) } };
    Battle battle(BattleSide::of(owner, voyage.fleets), defence, static_cast<unsigned>(voyage.endsAt + voyage.id));
    if (!boss) { // a fight with a boss costs no ships, since its rewards are worth less than the repairs
        owner.damageShips(battle.lost(Battle::Attacker));
        setShips(owner, voyage, battle.left(Battle::Attacker));
    }
    bool isElite = voyage.islandSid > Sea::monsters;
    std::vector<RewardState> rewards;
    if (boss)
        rewards = takeBlow(*boss, owner, battle, voyage.endsAt);
    else if (isElite && battle.attackerWins())
        rewards = owner.openBag(voyage.islandSid);
    tellFight({ battle, owner, nullptr, voyage, rewards });
    return battle.attackerWins() && !isElite && !boss; // no fleet can stay with bosses and elite monsters
}

void Voyages::occupy(PlayerState& owner, VoyageState voyage)
{
    PlayerState* rival = nullptr;
    int held = 0;
    m_world.eachPlayer(m_realm, [&](PlayerState& player) {
        for (const VoyageState& other : player.voyages)
            if (other.stays && other.islandSid > 0 && other.target == voyage.target && other.source == player.cell) {
                rival = &player;
                held = other.id;
            }
    });
    if (rival && voyage.islandSid > 0 && (rival == &owner || areAllies(owner, *rival))) {
        mailReturn(owner, voyage, rival == &owner ? ReportKind::ReturnFromOwnIsland : ReportKind::ReturnFromAllysIsland);
        return retreat(owner, voyage);
    }
    if (voyage.islandSid > 0)
        note(owner, Deed::Attack);
    int arrival = voyage.endsAt;
    if (rival && voyage.islandSid > 0) {
        VoyageState& holder = *rival->findVoyage(held);
        Battle battle(
            BattleSide::of(owner, voyage.fleets), BattleSide::of(*rival, holder.fleets), static_cast<unsigned>(arrival + voyage.id));
        owner.damageShips(battle.lost(Battle::Attacker));
        rival->damageShips(battle.lost(Battle::Defender));
        setShips(owner, voyage, battle.left(Battle::Attacker));
        holder.fleets = battle.left(Battle::Defender);
        if (holder.fleets.empty()) {
            load(holder, arrival);
        } else {
            setShips(*rival, holder, std::vector(holder.fleets));
            rival->news.voyages.insert(held);
        }
        tellFight({ battle, owner, rival, voyage, {}, nullptr, 0, holder.fleets.empty() ? &holder : nullptr });
        note(battle.attackerWins() ? owner : *rival, Deed::Duel);
        if (battle.attackerWins() && holder.fleets.empty())
            end(*rival, held);
        else if (battle.attackerWins())
            callBack(*rival, holder, arrival);
        if (!battle.attackerWins() || voyage.fleets.empty())
            return retreat(owner, voyage);
    } else if (voyage.islandSid > 0 && !beatGarrison(owner, voyage)) {
        return retreat(owner, voyage);
    }
    voyage.stays = true;
    voyage.startsAt = arrival;
    change(owner, voyage);
    bool isEmptySea = voyage.islandSid > 0 && rateOf(voyage) == 0;
    if (voyage.islandSid > 0 && !isEmptySea)
        note(owner, Deed::Conquest);
    if (!isEmptySea)
        return;
    mailReturn(owner, voyage, ReportKind::ReturnFromOpenWater);
    callBack(owner, *owner.findVoyage(voyage.id), arrival);
}

void Voyages::comeHome(PlayerState& owner, const VoyageState& voyage)
{
    owner.returnShips(voyage.fleets);
    for (std::size_t kind = 0; kind < voyage.cargo.size(); ++kind)
        owner.resources[kind] += voyage.cargo[kind];
    owner.news.resources = true;
    if (std::ranges::any_of(voyage.cargo, [](std::int64_t amount) { return amount > 0; }))
        note(owner, Deed::Haul);
    // A fleet that comes back from a player's home needs no report of its loot, since the battle's report has told it.
    if (voyage.islandSid > 0 && voyage.cargo != decltype(voyage.cargo) {})
        mailHaul(owner, voyage);
    end(owner, voyage.id);
}

// Adds or updates the fleet in its owner's list, and in the list of the player to whom it sails.
void Voyages::change(PlayerState& owner, const VoyageState& voyage)
{
    PlayerState* target = voyage.islandSid == 0 ? Sea(m_world, m_realm).changeable(voyage.target) : nullptr;
    for (PlayerState* player : { &owner, target }) {
        if (!player || (player == target && target == &owner))
            continue;
        if (VoyageState* known = player->findVoyage(voyage.id))
            *known = voyage;
        else
            player->voyages.push_back(voyage);
        player->news.voyages.insert(voyage.id);
    }
    showRoute(voyage);
}

void Voyages::showRoute(const VoyageState& voyage) const
{
    m_world.eachPlayer(m_realm, [&](PlayerState& player) {
        if (!player.findVoyage(voyage.id))
            player.news.routes[voyage.id] = voyage;
    });
}

// Takes a fleet off the player's list of voyages, if it is there.
static void takeOffList(PlayerState& player, int id)
{
    if (std::erase_if(player.voyages, [id](const VoyageState& voyage) { return voyage.id == id; }) == 0)
        return;
    player.news.endedVoyages.insert(id);
    player.news.voyages.erase(id);
    if (player.coverFleet == id)
        player.coverFleet = 0;
}

void Voyages::end(PlayerState& owner, int id)
{
    showRoute({ .id = id });
    m_world.eachPlayer(m_realm, [id](PlayerState& player) { takeOffList(player, id); });
    checkTasks(owner);
    if (isLeftToServer(m_world, m_realm, owner))
        muster(owner);
}

void Voyages::leave(PlayerState& player, int now)
{
    for (const VoyageState& voyage : std::vector(player.voyages)) {
        PlayerState* owner = voyage.source == player.cell ? nullptr : Sea(m_world, m_realm).changeable(voyage.source);
        VoyageState* sent = owner ? owner->findVoyage(voyage.id) : nullptr;
        if (!sent) {
            end(player, voyage.id);
            continue;
        }
        mailReturn(*owner, *sent, ReportKind::ReturnFromOpenWater);
        callBack(*owner, *sent, now);
    }
}

void Voyages::send(PlayerState& player, VoyageState voyage, int now)
{
    do
        voyage.id = player.id * 1000 + ++player.lastVoyage % 1000;
    while (player.findVoyage(voyage.id)); // takes the next number if a fleet still has this one, since some fleets stay away for months
    voyage.owner = player.name;
    voyage.source = player.cell;
    voyage.startsAt = now;
    voyage.endsAt = now + MapGrid::sailingTime(player.cell, voyage.target);
    setShips(player, voyage, voyage.fleets);
    change(player, voyage);
    PlayerState* target
        = voyage.islandSid == 0 && voyage.mission != FleetRules::coverMission ? Sea(m_world, m_realm).changeable(voyage.target) : nullptr;
    if (target)
        target->news.alarms[voyage.id] = warningOf(voyage);
}

void Voyages::callBack(PlayerState& player, VoyageState& voyage, int now)
{
    load(voyage, now);
    VoyageState back = voyage;
    int sailed = MapGrid::sailingTime(voyage.source, voyage.target);
    back.stays = false;
    back.returns = true;
    back.startsAt = now;
    back.endsAt = now + sailed;
    // The player to whom the fleet had sailed has it on his list, too.
    m_world.eachPlayer(m_realm, [&](PlayerState& other) {
        if (&other != &player)
            takeOffList(other, back.id);
    });
    *player.findVoyage(back.id) = back;
    player.news.voyages.insert(back.id);
    showRoute(back);
}

void Voyages::tellOthers(const Session* except, int now) const
{
    for (auto& [name, account] : m_world.accounts) {
        auto session = account.session.lock();
        auto chosen = account.chosen.find(m_realm);
        if (!session || session.get() == except || session->realm != m_realm || chosen == account.chosen.end())
            continue;
        tellNews(*session, account.roles.at(chosen->second).state, now);
    }
}

} // namespace practice
