// Requests about a player's fleets: defence, attacks, repairs, fleets that guard other players' homes, and stored
// fleets.

#include "server/sea/FleetCommands.h"

#include "common/EnergyRules.h"
#include "common/FleetRules.h"
#include "common/GemsAMinute.h"
#include "common/ItemSid.h"
#include "common/MedalsAtSea.h"
#include "common/Prices.h"
#include "server/Area.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceState.h"
#include "server/boss/SeaBosses.h"
#include "server/login/Accounts.h"
#include "server/mail/FightMails.h"
#include "server/officers/OfficersState.h"
#include "server/sea/Deployment.h"
#include "server/sea/Sea.h"
#include "server/sea/Voyages.h"

#include <algorithm>

namespace practice {

using client::IoBuffer;

namespace {

constexpr int slots = 6;

// The most ships that one squadron may hold, not the whole fleet: with a size of 100, six
// squadrons can carry 600. Levels count from 1 and the tables from 0, hence the - 1. A commander
// level of 0 has no entry in its table and adds nothing.
int fleetSize(const PlayerState& player, int leaders)
{
    const Template& rules = Catalog::shipped().rules("roleFactory");
    return rules.at("troops", player.level - 1) + (player.commanderLevel ? rules.at("commander_troops", player.commanderLevel - 1) : 0)
        + FleetRules::shipsALeader * leaders + player.part<OfficersState>().leadership();
}

// Ships in the defence aren't in the player's stock, so the old defence goes back first and the
// new one can use its ships again. With 10 ships in port and 20 in the defence, a new defence of
// 25 succeeds only in this order. If the ships don't suffice, the old defence is taken out again
// before the refusal.
void saveDefence(CommandRequest& request)
{
    PlayerState& player = request.player();
    Deployment deployment = readDeployment(request);
    std::vector<FleetState> before = std::exchange(player.defence, {});
    player.returnShips(before);
    if (!player.takeShips(deployment.fleets)) {
        player.takeShips(before);
        player.defence = before;
        throw Refusal("cannot_be_used_successfully");
    }
    // The guard records the choice beside the defence itself. While it isn't empty, homeFleet
    // returns the defence as it stands, even an empty one, and makes up no fleet.
    player.defence = player.guard = deployment.fleets;
    player.writeTroops(request.reply);
}

int mostVoyages(const PlayerState& player) { return Catalog::shipped().rules("roleFactory").at("actionFleets", player.vipLevel()); }

// The list also holds the fleets that others have sent to this home, as guestOf shows. Only
// voyages that started from the present home count against the limit.
int ownVoyages(const PlayerState& player)
{
    return static_cast<int>(std::ranges::count(player.voyages, player.cell, &VoyageState::source));
}

// The common end of attack and cover, which fill in the voyage beforehand. The checks that only
// read come first, and takeShips is the last step here that refuses, so energy and medals are
// touched only once the ships are secured.
void dispatch(CommandRequest& request, VoyageState voyage, const Deployment& deployment)
{
    PlayerState& player = request.player();
    if (deployment.fleets.empty())
        throw Refusal("needFleet");
    if (ownVoyages(player) >= mostVoyages(player))
        throw Refusal("city_info_fleetLimit");
    const Template* island = Catalog::shipped().find("islandFactory", voyage.islandSid);
    // A target without a template, such as a player's home with its sid of 0, costs 1 point, and
    // so does an island whose cost is 0. Guarding and boss islands are free.
    int energy = island ? std::max(island->number("costEnergy"), 1) : 1;
    if (voyage.mission == FleetRules::coverMission || (island && island->kind == "bossIsland"))
        energy = 0;
    if (player.energy < energy)
        throw Refusal("energy_lack");
    if (!player.takeShips(deployment.fleets))
        throw Refusal("cannot_be_used_successfully");
    // The clock for the next point starts only when the store was full; below that it is already
    // running and must not start anew. The test therefore has to come before the subtraction.
    if (player.energy >= EnergyRules::mostPoints)
        player.energyAt = now() + EnergyRules::secondsForPoint;
    player.energy -= energy;
    if (deployment.leaders > 0) { // the game removes the medals by itself, so the server sends no news of the player's items
        // The flag gets its old value back instead of being cleared, so that news from an earlier
        // change of the items isn't lost.
        const bool wasNews = player.news.bag;
        player.removeProp(ItemSid::leadersMedal, deployment.leaders);
        player.news.bag = wasNews;
    }
    voyage.fleets = deployment.fleets;
    Voyages voyages(request.world, request.session->realm);
    voyages.send(player, voyage, now());
    // Takes the last voyage in the list for the new one, so it relies on send having appended it
    // there.
    request.reply.writeInt(player.voyages.back().id);
    player.writeTroops(request.reply);
    request.reply.writeByte(deployment.leaders);
    request.reply.writeInt(player.energy);
}

// How full, in percent, the fleet comes home by itself; 0 if it stays. The game sends a number below 100 only if the
// player has chosen it, which also means that the fleet returns.
int returnsAt(bool returns, int percent)
{
    const bool wasAsked = percent > 0 && percent < 100;
    // Since 0 means that the fleet stays, a fleet that returns gets at least 1. With the flag set,
    // 0 becomes 1 and 255 becomes 100; without it, 50 stays 50, but 100 gives 0.
    return returns || wasAsked ? std::clamp(percent, 1, 100) : 0;
}

// Handles attacks on homes and on wild islands alike; a null `home` marks the second case from
// here on. The whole body is read before the first check of the target, in the order target,
// deployment, return byte, percentage.
void attack(CommandRequest& request)
{
    constexpr int homecoming = 2;
    VoyageState voyage;
    voyage.target = request.body.readInt();
    Deployment deployment = readDeployment(request, true);
    bool returns = request.body.readByte() == homecoming;
    int percent = request.body.readUnsignedByte();
    Sea sea(request.world, request.session->realm);
    const PlayerState* home = Sea::isOnMap(voyage.target) ? sea.playerOn(voyage.target) : nullptr;
    // The map test stands first, so wildIslandOn is asked only about cells that are on the map. A
    // cell with neither a home nor an island is refused like the player's own home.
    if (!Sea::isOnMap(voyage.target) || home == &request.player()
        || (!home && wildIslandOn(request.realm(), voyage.target) == Sea::openWaterSid))
        throw Refusal("target_gone");
    if (home && !request.player().isCreated)
        throw Refusal("not_now"); // the attacker has to choose a name first
    if (home && Sea::isProtected(*home))
        throw Refusal("target_is_protected");
    // A guard that is still under way counts too, since `stays` isn't asked. One that has been
    // called back no longer does, nor one sent from another cell than the present home.
    bool isGuarding = std::ranges::any_of(request.player().voyages, [&](const VoyageState& own) {
        return own.mission == FleetRules::coverMission && !own.returns && own.target == voyage.target
            && own.source == request.player().cell;
    });
    // Nobody attacks a home that his own fleet guards. He sent it there when both players were in the same alliance.
    if (home && isGuarding)
        throw Refusal("target_is_guarded");
    voyage.islandSid = home ? 0 : wildIslandOn(request.realm(), voyage.target);
    voyage.targetName = home ? home->name : "";
    // Against a home, the choice to return isn't stored, and the voyage keeps its default.
    if (!home)
        voyage.returnsAt = returnsAt(returns, percent);
    const SeaBossState* boss = bossOn(request.realm(), voyage.target);
    if (boss)
        checkAttack(*boss, request.player());
    // Everything that can forbid the attack on a boss comes before this call, and its consequences
    // after it. If dispatch refuses, the exception skips both restFromBosses and the end of the
    // player's protection.
    dispatch(request, voyage, deployment);
    if (boss)
        restFromBosses(request.player());
    if (home && Sea::isProtected(request.player()))
        sea.endProtection(request.player()); // the game has warned the player before the attack
}

// Sends a fleet to guard an ally's home. Since readDeployment is called without leave for leaders'
// medals, a request that brings some is refused, and the mission set below makes the voyage free
// of energy.
void cover(CommandRequest& request)
{
    VoyageState voyage;
    voyage.target = request.body.readInt();
    Deployment deployment = readDeployment(request);
    const PlayerState* home = Sea(request.world, request.session->realm).playerOn(voyage.target);
    if (!home || home == &request.player())
        throw Refusal("island_gone");
    const AllianceState* alliance = request.realm().part<AlliancesState>().of(request.player().id);
    // A fleet that comes to guard a home keeps the home from moving, so only allies may send one.
    if (!alliance || !alliance->find(home->id))
        throw Refusal("not_now");
    voyage.mission = FleetRules::coverMission;
    voyage.targetName = home->name;
    dispatch(request, voyage, deployment);
}

// The price that the game shows: cuts the sum after its first decimal, and then rounds up.
std::int64_t gemsFor(int ships, float each, int share)
{
    // For 5 ships at 0.21 gems, the sum of 1.05 is cut to 10 tenths, and (100 + 99) / 100 gives 1
    // gem, where plain rounding up would give 2. The share divides only after the cut: 24 tenths
    // with a share of 2 give (120 + 99) / 100, which is 2.
    auto tenths = static_cast<std::int64_t>(static_cast<float>(ships) * each * 10);
    return (tenths * 10 / share + 99) / 100;
}

// Works in two passes: the first checks every entry and adds up the price, the second moves the
// ships after the payment. A bad entry late in the request therefore leaves the earlier ones
// without effect. Both prices are summed, but only one is charged.
void repairShips(CommandRequest& request, bool paysGems, bool areStealthShips)
{
    constexpr int hitByTorpedoes = 2;
    struct Repair {
        std::map<int, int>* damaged;
        int sid;
        int count;
    };
    PlayerState& player = request.player();
    std::vector<Repair> repairs;
    std::int64_t money = 0;
    std::int64_t gems = 0;
    for (int i = request.body.limitCount(request.body.readShort(), 7); i > 0; --i) {
        // Braces evaluate their parts from left to right, so the sid is read before the count. The
        // arguments of a function call would have no such order.
        Repair repair { nullptr, request.body.readShort(), request.body.readInt() };
        bool isCheap = request.body.readByte() == hitByTorpedoes;
        // Torpedoed ships are kept apart from other damaged ones and cost only a fraction. The
        // entry keeps a pointer to its map, because the second pass must take the ships from the
        // same one.
        repair.damaged = isCheap ? &player.torpedoedShips : &player.damagedShips;
        const Template* ship = Catalog::shipped().find("propFactory", repair.sid);
        auto found = repair.damaged->find(repair.sid);
        // With 10 damaged ships and two entries of 6, each entry alone would pass; the second one
        // counts 12 here and is refused.
        std::int64_t count = repair.count; // all ships of this kind in the request, which can list a kind twice
        for (const Repair& other : repairs)
            count += other.damaged == repair.damaged && other.sid == repair.sid ? other.count : 0;
        if (!ship || PlayerState::isStealthShip(repair.sid) != areStealthShips || repair.count < 1 || found == repair.damaged->end()
            || found->second < count)
            throw Refusal("not_now");
        int share = isCheap ? Prices::partForTorpedoed : 1;
        money += std::int64_t(repair.count) * ship->number("glodCost") / share;
        gems += gemsFor(repair.count, std::strtof(ship->text("gemCost").c_str(), nullptr), share);
        repairs.push_back(repair);
    }
    if (paysGems)
        player.payGems(static_cast<int>(gems));
    else
        player.payMoney(money);
    std::set<int> repaired;
    for (const Repair& repair : repairs) {
        // The first pass has made sure that the entries of a kind together don't exceed what is
        // there, so the number can't fall below 0. A kind that reaches 0 is erased, and by then no
        // further entry for it can follow.
        if (((*repair.damaged)[repair.sid] -= repair.count) == 0)
            repair.damaged->erase(repair.sid);
        player.ships[repair.sid] += repair.count;
        repaired.insert(repair.sid);
    }
    player.writeDamagedShips(request.reply, repaired);
    player.writeTroops(request.reply);
}

void repair(CommandRequest& request)
{
    constexpr int withGems = 2;
    repairShips(request, request.body.readByte() == withGems, false);
}

void repairStealthShips(CommandRequest& request) { repairShips(request, true, true); }

// Each call reads an id from the request, so a command may call this, or guestOf, only once. The
// reference points to the player's own record, and changes through it last.
VoyageState& voyageOf(CommandRequest& request)
{
    VoyageState* voyage = request.player().findVoyage(request.body.readInt());
    if (!voyage)
        throw Refusal("fleet_is_gone");
    return *voyage;
}

void recall(CommandRequest& request)
{
    VoyageState& voyage = voyageOf(request);
    // Only a fleet that lies at its target can be called back. The source is compared because the
    // id could also name a guest's fleet in this player's list.
    if (!voyage.stays || voyage.source != request.player().cell)
        throw Refusal("fleet_on_its_way");
    Voyages(request.world, request.session->realm).callBack(request.player(), voyage, now());
}

// A fleet that another player has sent to guard this player's home.
VoyageState& guestOf(CommandRequest& request)
{
    VoyageState& voyage = voyageOf(request);
    if (!voyage.stays || voyage.target != request.player().cell)
        throw Refusal("fleet_is_gone");
    return voyage;
}

// Host and owner each have a record of the voyage under the same id. The host's record serves only
// to find the owner, by the source cell, and then his record, on which callBack works. If either
// search fails, the command refuses before anything changes or a mail goes out.
void sendGuestBack(CommandRequest& request)
{
    VoyageState guest = guestOf(request);
    Sea sea(request.world, request.session->realm);
    Voyages voyages(request.world, request.session->realm);
    PlayerState* owner = sea.changeable(guest.source);
    VoyageState* sent = owner ? owner->findVoyage(guest.id) : nullptr;
    if (!sent)
        throw Refusal("fleet_is_gone");
    voyages.callBack(*owner, *sent, now());
    mailFarewell(*owner, request.player(), now());
}

void chooseGuest(CommandRequest& request) { request.player().coverFleet = guestOf(request).id; }
void dismissGuest(CommandRequest& request)
{
    // Called only for its refusal. The fleet itself stays at the home; just the choice is cleared,
    // with 0 for no fleet.
    guestOf(request);
    request.player().coverFleet = 0;
}

void storePreset(CommandRequest& request)
{
    int number = request.body.readUnsignedByte();
    PlayerState& player = request.player();
    // The range is tested first because number - 1 is an index into the table of VIP levels.
    if (number < 1 || number > 4 || Catalog::shipped().rules("roleFactory").at("vipToFleetArr", number - 1) > player.vipLevel())
        throw Refusal("not_now");
    // Neither size nor ownership is checked here; readDeployment and takeShips do that when a
    // fleet is sent. The right side is evaluated before the left, so a refused fleet creates no
    // empty preset.
    player.presets[number] = readPlaces(request.body);
}

void loadPresets(CommandRequest& request)
{
    const auto& presets = request.player().presets;
    // This is the highest number in use, not the number of presets. With presets 1 and 3, the
    // reply announces 3 entries, and the second has the flag false, so that the position of an
    // entry always tells its number.
    int count = presets.empty() ? 0 : presets.rbegin()->first;
    request.reply.writeByte(count);
    for (int number = 1; number <= count; ++number) {
        request.reply.writeBoolean(presets.contains(number));
        writeFleets(request.reply, entryOf(presets, number));
    }
}

void buyEnergy(CommandRequest& request)
{
    PlayerState& player = request.player();
    if (player.energyBought > EnergyRules::mostPurchases)
        throw Refusal("maxEnergyCount");
    // The price depends on the purchases made so far, so it has to be taken before the counter
    // rises. The points are added without a cap, which is why dispatch tests for a full store with
    // >=.
    player.payGems(EnergyRules::priceAfter(player.energyBought));
    ++player.energyBought;
    player.energy += EnergyRules::pointsForGems;
}

} // namespace

// The part that both request layouts share; `readOne` knows the order of fields within an entry.
// As slots must differ and lie below 6, a list of more than six squadrons is always refused.
static std::vector<FleetState> readFleets(IoBuffer& request, FleetState (*readOne)(IoBuffer&))
{
    std::vector<FleetState> fleets(static_cast<std::size_t>(request.limitCount(request.readUnsignedByte(), 5)));
    std::set<int> taken;
    for (FleetState& fleet : fleets) {
        fleet = readOne(request);
        // A slot comes from an unsigned byte and can't be negative, but a count comes from a short
        // and can. The insertion reports false for a slot that is already taken.
        if (fleet.slot >= slots || fleet.count < 1 || !taken.insert(fleet.slot).second)
            throw Refusal("not_now");
    }
    return fleets;
}

std::vector<FleetState> readPlaces(IoBuffer& request)
{
    return readFleets(request, [](IoBuffer& entry) {
        // The slot comes first in this layout but last in FleetState, so it must be read in a
        // statement of its own. In readPlacesLast, both orders agree, and the braces keep it.
        const int slot = entry.readUnsignedByte();
        return FleetState { entry.readShort(), entry.readShort(), slot };
    });
}

std::vector<FleetState> readPlacesLast(IoBuffer& request)
{
    return readFleets(request, [](IoBuffer& entry) {
        return FleetState { entry.readShort(), entry.readShort(), entry.readUnsignedByte() };
    });
}

bool fits(const PlayerState& player, const FleetState& squadron, int leaders) { return squadron.count <= fleetSize(player, leaders); }

void checkSize(const PlayerState& player, const std::vector<FleetState>& squadrons, int leaders)
{
    if (!std::ranges::all_of(squadrons, [&](const FleetState& squadron) { return fits(player, squadron, leaders); }))
        throw Refusal("squadron_smaller");
}

void checkShips(const PlayerState& player, const std::vector<FleetState>& fleets)
{
    if (fleets.empty() || !player.hasShips(fleets))
        throw Refusal("needFleet");
}

Deployment readDeployment(CommandRequest& request, bool takesLeaders)
{
    const PlayerState& player = request.player();
    Deployment deployment { request.body.readUnsignedByte(), readPlaces(request.body) };
    // The medals are limited both by what the player owns and by his rank. Without leave for them
    // the limit is 0. This must be settled before checkSize, since each medal makes the squadrons
    // larger.
    const int most = takesLeaders ? std::min(entryOf(player.props, ItemSid::leadersMedal), medalsAtSea(player.rank)) : 0;
    if (deployment.leaders > most)
        throw Refusal("not_now");
    checkSize(player, deployment.fleets, deployment.leaders);
    return deployment;
}

std::vector<FleetState> readSquadrons(CommandRequest& request)
{
    std::vector<FleetState> squadrons = readPlaces(request.body);
    checkSize(request.player(), squadrons);
    return squadrons;
}

std::vector<FleetState> bestFleet(const PlayerState& player)
{
    // Works on a copy, to which the ships of the defence are added, because they are missing from
    // the stock while they stand there.
    std::map<int, int> ships = player.ships;
    for (const FleetState& stack : player.defence)
        ships[stack.sid] += stack.count;
    const int most = fleetSize(player, 0);
    std::vector<std::pair<double, FleetState>> squadrons;
    for (auto [sid, owned] : ships) {
        if (PlayerState::isStealthShip(sid))
            continue;
        const double attack = Catalog::shipped().find("propFactory", sid)->number("attack");
        // Splits a kind into full squadrons and a rest: 250 ships with a limit of 100 give 100,
        // 100 and 50. The slot only counts squadrons of this kind here, as more than six could
        // never find a place. Strength is attack times number; life plays no part.
        for (int left = owned, slot = 0; left > 0 && slot < slots; left -= most, ++slot)
            squadrons.push_back({ attack * std::min(left, most), { sid, std::min(left, most) } });
    }
    // Strongest first, so the best squadrons get the lowest slots and with them the front row. The
    // sort is stable, so equal ones stay in the order of their sids.
    std::ranges::stable_sort(squadrons, std::greater(), [](const auto& squadron) { return squadron.first; });
    std::vector<FleetState> fleet;
    for (const auto& [strength, squadron] : squadrons)
        if (auto slot = static_cast<int>(fleet.size()); slot < slots)
            fleet.push_back({ squadron.sid, squadron.count, slot });
    return fleet;
}

std::vector<FleetState> homeFleet(const PlayerState& player)
{
    if (!player.defence.empty() || !player.guard.empty())
        return player.defence;
    // The refill changes the player it works on, so it runs on a copy. The real player keeps his
    // ships in port and still counts as one who has chosen no defence.
    PlayerState asIfChosen = player;
    asIfChosen.guard = bestFleet(player);
    asIfChosen.refillDefence();
    return asIfChosen.defence;
}

void hurryVoyage(CommandRequest& request)
{
    VoyageState& voyage = voyageOf(request);
    if (voyage.stays || voyage.source != request.player().cell)
        throw Refusal("fleet_has_arrived");
    // A voyage that is already due would give a negative time, which is raised to 0.
    int minutes = begunMinutes(std::max(voyage.endsAt - now(), 0));
    request.player().payGems(minutes * gemsAMinute);
    voyage.endsAt = now();
    // Settling at once makes the arrival take effect within this request. It can change the list
    // of voyages, so the reference to this one shouldn't be used afterwards.
    Voyages(request.world, request.session->realm).settle(now());
}

// A const object at namespace scope is visible only in its own source file unless it is declared
// extern, and nothing here refers to this table. Each entry leads from a port and request type to
// its handler; buying energy comes in on the player's port, unlike the rest.
extern const Area fleetArea {
    .name = "fleet",
    .commands = {
        { { ServerPort::fleet, FleetRequest::SaveDefence }, saveDefence },
        { { ServerPort::fleet, FleetRequest::Attack }, attack },
        { { ServerPort::fleet, FleetRequest::Repair }, repair },
        { { ServerPort::fleet, FleetRequest::Recall }, recall },
        { { ServerPort::fleet, FleetRequest::Protect }, cover },
        { { ServerPort::fleet, FleetRequest::SendGuestBack }, sendGuestBack },
        { { ServerPort::fleet, FleetRequest::ChooseGuest }, chooseGuest },
        { { ServerPort::fleet, FleetRequest::DismissGuest }, dismissGuest },
        { { ServerPort::fleet, FleetRequest::StorePreset }, storePreset },
        { { ServerPort::fleet, FleetRequest::GetPresets }, loadPresets },
        { { ServerPort::fleet, FleetRequest::RepairStealthShips }, repairStealthShips },
        { { ServerPort::player, PlayerRequest::BuyEnergy }, buyEnergy },
    },
};

} // namespace practice
