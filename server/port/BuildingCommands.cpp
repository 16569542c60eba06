/*
 * Answers the requests about a player's buildings: construction and upgrades run as jobs,
 * production and research as queued orders. Most handlers look the building up by the site in the
 * request, refuse by throwing before anything is paid, and then change the stored building and
 * write the reply. A running job and the first order of a queue hold the time at which they end,
 * while orders behind the first are queued with 0. Paying to hurry or finish sets that end to now
 * and lets the player advance, so that the work completes in the same way as work that has run its
 * full time.
 */
#include "common/AttributeId.h"
#include "common/GemsAMinute.h"
#include "common/OpeningLevels.h"
#include "common/PortSite.h"
#include "common/ServiceSid.h"
#include "kit/str_kit.h"
#include "server/Area.h"
#include "server/Catalog.h"
#include "server/LocalTime.h"
#include "server/player/HonourCoins.h"
#include "server/sea/FleetCommands.h"
#include "server/tasks/Deeds.h"
#include "server/tasks/TasksState.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace practice {

namespace {

constexpr const char* queueIsFull = "produce deque is full";

// `building` refers to the entry among the player's buildings, so handlers change the stored
// building directly. The reference is dead once that entry is erased.
struct Site {
    int index;
    BuildingState& building;
};

// Takes one byte from the request, so it has to run before a handler reads the fields that follow
// the site.
Site siteOf(CommandRequest& request)
{
    int index = request.body.readUnsignedByte();
    auto found = request.player().buildings.find(index);
    if (found == request.player().buildings.end())
        throw Refusal("no_such_building");
    return { index, found->second };
}

// Whether the static data allow this building on the site, and the command centre's level has opened the site.
bool isAllowed(const PlayerState& player, int site, int sid)
{
    const Template& rules = Catalog::shipped().rules("islandFactory");
    auto entries = [&](const char* name) { return str_kit::split(rules.text(name), ","); };
    // The position in this list is the site, and each entry holds the sids that may stand there,
    // parted by colons. The range check below must come before the list is indexed, since the site
    // comes from the request.
    std::vector<std::string> types = entries("indexForBuildType");
    if (site < 0 || site >= static_cast<int>(types.size()))
        return false;
    std::vector<std::string> allowed = str_kit::split(types[static_cast<std::size_t>(site)], ":");
    bool fits = std::ranges::count(allowed, std::to_string(sid)) > 0;
    // Each entry begins with a command level, followed by the sites that it opens: "5:12:13" would
    // open sites 12 and 13 from level 5 on. The count starts behind the level, so that the 5 isn't
    // taken for a site. A site that no reached entry names stays closed, even if the type fits.
    for (const std::string& opened : entries("pIndexArrayByLevel")) {
        std::vector<std::string> sites = str_kit::split(opened, ":");
        if (std::atoi(sites.front().c_str()) <= player.commandLevel() && std::count(sites.begin() + 1, sites.end(), std::to_string(site)))
            return fits;
    }
    return false;
}

// Relies on the sids from Metal to Silicon being one unbroken run of mines.
bool isMine(int sid) { return sid >= BuildingState::Metal && sid <= BuildingState::Silicon; }
bool isShipyard(int sid) { return sid == BuildingState::Shipyard || sid == BuildingState::RefitYard; }

// A place for yards has two sites: one for a shipyard, the other for a refit yard.
int otherNumber(int site) { return site < PortSite::converted ? site + PortSite::converted : site - PortSite::converted; }

// The player's startJob returns null where the job has begun, else the reason, which goes to the
// client as the refusal.
void startJob(CommandRequest& request, int site, BuildingState& building)
{
    if (const char* obstacle = request.player().startJob(site, building, now()))
        throw Refusal(obstacle);
}

void build(CommandRequest& request)
{
    int index = request.body.readUnsignedByte();
    int sid = request.body.readUnsignedShort();
    PlayerState& player = request.player();
    if (player.buildings.contains(index) || !isAllowed(player, index, sid))
        throw Refusal("not_here");
    // Both sites belong to one place, so a building on either of them blocks the other.
    if (isShipyard(sid) && player.buildings.contains(otherNumber(index)))
        throw Refusal("not_now");
    // The new building has level 0 and stays outside the player's buildings until its job has
    // started. A refused job therefore leaves nothing behind on the site.
    BuildingState building { sid, 0 };
    startJob(request, index, building);
    player.buildings[index] = building;
}

void upgrade(CommandRequest& request)
{
    Site site = siteOf(request);
    startJob(request, site.index, site.building);
}

void cancelJob(CommandRequest& request)
{
    Site site = siteOf(request);
    PlayerState& player = request.player();
    // Without a running job the answer is a plain false instead of a refusal, and nothing changes.
    bool runs = site.building.endsAt != 0;
    request.reply.writeBoolean(runs);
    if (!runs)
        return;
    // The factor -1 gives the costs back. This has to come before the erasing below, after which
    // `site.building` no longer exists.
    player.pay(site.building.data(), site.building.level, -1);
    site.building.endsAt = site.building.seconds = 0;
    player.jobHelp.erase(site.index);
    // Level 0 means that the construction itself was cancelled, so the site becomes free again. A
    // building whose upgrade was cancelled stays at its level.
    if (site.building.level == 0)
        player.buildings.erase(site.index);
}

// Gives no costs back, unlike cancelJob. Only buildings whose data set isRemove to "true" can go,
// and not while a job runs on them.
void remove(CommandRequest& request)
{
    Site site = siteOf(request);
    if (site.building.data().text("isRemove") != "true")
        throw Refusal("not_now");
    if (site.building.endsAt)
        throw Refusal("work_in_progress");
    request.player().buildings.erase(site.index);
}

void writeOrder(client::IoBuffer& buffer, const Order& order)
{
    buffer.writeShort(order.sid);
    buffer.writeShort(order.count);
    buffer.writeInt(order.seconds);
    // A waiting order has the end 0, which would give a negative rest, so it goes out as 0 seconds
    // left. Its full length is in the field before.
    buffer.writeInt(std::max(order.endsAt - now(), 0));
}

// Whether the building makes ships out of other ships, so that each order also takes these and the costs of a refit.
bool isRefit(const BuildingState& building)
{
    return building.sid == BuildingState::RefitYard || building.sid == BuildingState::AdvancementYard
        || building.sid == BuildingState::StealthYard;
}

// Takes the costs of the order from the player, and the ships that go into it. If `times` is negative, gives both back.
bool payOrder(PlayerState& player, const BuildingState& building, const Template& made, int reached, int times)
{
    if (!isRefit(building))
        return player.pay(made, reached, times);
    std::vector<int> pairs = made.list("upgradeShipConsume"); // by turns a ship's sid and how many of it one piece takes
    std::vector<FleetState> ships;
    // The amounts are needed as positive numbers in both directions, hence the absolute value: the
    // pair 101, 2 makes 6 ships of sid 101 for `times` 3 as well as for -3.
    for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
        ships.push_back({ pairs[i], pairs[i + 1] * std::abs(times) });
    // The ships are checked before payRefit and taken only after it, so that an order that fails
    // for either reason costs neither ships nor resources.
    if (times > 0 && !player.hasShips(ships))
        return false;
    if (!player.payRefit(made, times))
        return false;
    if (times > 0)
        player.takeShips(ships); // also takes ships from the defence if there are too few in port
    else
        player.returnShips(ships);
    return true;
}

// Seconds that the building needs for one piece.
int secondsFor(const PlayerState& player, const BuildingState& building, const Template& made, int reached)
{
    // The pace grows by 0.05 with each level: 1.0 at level 1 and 1.5 at level 11. Research divides
    // its time by it, and ships first add their bonus in percent, so that 20 percent makes 1.7 of
    // 1.5. Other products gain only 0.02 a level: 100 seconds at level 11 are 100 / 1.2, rounded
    // up to 84.
    auto level = static_cast<float>(std::max(building.level, 1));
    float pace = 0.95f + 0.05f * level;
    if (building.isA("technologyBuilding"))
        return player.shortened(static_cast<float>(made.at("timeConsumeArray", reached)) / pace, ServiceSid::fasterResearch);
    auto time = static_cast<float>(made.number(isRefit(building) ? "upgradeTimeConsume" : "timeConsume"));
    if (made.kind == "ship")
        return player.shortened(
            time / (pace + static_cast<float>(player.bonus(AttributeId::shipbuildingSpeed)) / 100), ServiceSid::masterShipwright);
    return std::max(1, static_cast<int>(std::ceil(time / (1 + 0.02f * (level - 1)))));
}

// Whether the building's data list the product, and the needed level is reached: for the workshop the player's, for the
// refit yard the highest shipyard's, else the building's own.
bool canMake(const PlayerState& player, const BuildingState& building, int sid)
{
    const std::vector<int> products = building.data().list("buildPropSids"); // by turns a level and the sid of a product
    // 0 stands for a product that isn't listed. A listed product with the level 0 is therefore
    // raised to 1, or it would be refused as unknown.
    int needed = 0;
    for (std::size_t i = 0; i + 1 < products.size(); i += 2)
        if (products[i + 1] == sid)
            needed = std::max(products[i], 1);
    const int reached = building.sid == BuildingState::Workshop ? player.level
        : building.sid == BuildingState::RefitYard              ? player.highestLevel(BuildingState::Shipyard)
                                                                : building.level;
    // The building's own level is checked even where another level counts, so that a yard or
    // workshop still under construction makes nothing.
    return needed > 0 && building.level > 0 && reached >= needed;
}

int mostPieces(const Template& made)
{
    return Catalog::shipped().rules("roleFactory").number(made.kind == "ship" ? "productMaxLimit_1" : "productMaxLimit_2");
}

// The common path of ships, props, refits and research; `factory` names the table in which the sid
// is looked up. All refusals for other reasons come before payOrder, so that nothing has been
// taken when one of them is thrown.
void order(CommandRequest& request, const char* factory)
{
    Site site = siteOf(request);
    PlayerState& player = request.player();
    Order order;
    order.sid = request.body.readUnsignedShort();
    bool isResearch = site.building.isA("technologyBuilding");
    // A research request carries no count, so reading one here would go past its fields.
    order.count = isResearch ? 1 : request.body.readUnsignedShort();
    const Template* made = Catalog::shipped().find(factory, order.sid);
    if (!made || order.count < 1 || order.count > mostPieces(*made) || !canMake(player, site.building, order.sid))
        throw Refusal("not_now");
    if (static_cast<int>(site.building.orders.size())
        >= Catalog::shipped().rules("buildingFactory").at("vipProuceQueue", player.vipLevel()))
        throw Refusal(queueIsFull);
    // The level already researched picks the entry for costs and time; other products use 0.
    int reached = isResearch ? entryOf(site.building.researched, order.sid) : 0;
    // Another order for this technology already brings the next level.
    const bool isOnItsWay = std::ranges::count(site.building.orders, order.sid, &Order::sid) > 0;
    // The lowest of the three limits counts: with a maxLevel of 50, a building of level 12 and a
    // reputation of 10, research stops at level 10.
    if (isResearch && (isOnItsWay || reached >= std::min({ made->number("maxLevel"), site.building.level, player.reputationLevel })))
        throw Refusal("not_now");
    if (!payOrder(player, site.building, *made, reached, order.count))
        throw Refusal("not_enough_resources");
    // The time covers the whole order: 3 pieces of 40 seconds make one order of 120. It runs from
    // now only if the queue is empty; otherwise the end stays 0, since the orders before it must
    // finish first.
    order.seconds = order.count * secondsFor(player, site.building, *made, reached);
    order.endsAt = site.building.orders.empty() ? now() + order.seconds : 0;
    site.building.orders.push_back(order);
    writeOrder(request.reply, order);
}

void makeProps(CommandRequest& request) { order(request, "propFactory"); }

// The stealth yard is no building, and makes its ships without waiting.
void makeStealthShips(CommandRequest& request)
{
    constexpr int mostShips = 1000;
    PlayerState& player = request.player();
    int sid = request.body.readUnsignedShort();
    int count = request.body.readUnsignedShort();
    // By turns the sid of a ship, the type of a building, and the level that this building needs for the ship.
    std::vector<int> needs = Catalog::shipped().find("buildingFactory", BuildingState::StealthYard)->list("buildPropSids");
    // One fitting entry is enough. As the sid must be among the entries, the lookup in propFactory
    // below is reached only for listed ships.
    bool isOpen = false;
    for (std::size_t i = 0; i + 2 < needs.size(); i += 3)
        isOpen = isOpen || (needs[i] == sid && player.highestLevel(needs[i + 1]) >= needs[i + 2]);
    if (!isOpen || player.level < OpeningLevels::stealthYard || count < 1 || count > mostShips)
        throw Refusal("not_now");
    // The player has no such building, so a temporary one stands in for it. Its sid makes payOrder
    // take the path of a refit, which also uses up the ships that go into the new ones.
    if (!payOrder(player, { BuildingState::StealthYard, 1 }, *Catalog::shipped().find("propFactory", sid), 0, count))
        throw Refusal("not_enough_resources");
    player.returnShips({ { sid, count } });
    note(player, Deed::Ship, count);
    request.reply.writeShort(sid);
}

// Both kinds of request arrive under the same key, and the first byte tells them apart. It is only
// looked at here, because makeProps still needs it as the site; for stealth ships it is read and
// dropped.
void makeShips(CommandRequest& request)
{
    constexpr char stealthSite = 14;
    if (!std::string_view(request.body.unread()).starts_with(stealthSite))
        return makeProps(request);
    request.body.readByte();
    makeStealthShips(request);
}

void research(CommandRequest& request) { order(request, "technologyFactory"); }

void cancelOrder(CommandRequest& request)
{
    Site site = siteOf(request);
    // Called only once, since each call of `player` finishes orders that are due: the next order would be due until it gets its new end
    // below.
    PlayerState& player = request.player();
    auto slot = static_cast<std::size_t>(request.body.readUnsignedByte());
    // The order may have finished before the request came, in which case its slot is gone.
    if (slot >= site.building.orders.size())
        throw Refusal("production_finish");
    Order order = site.building.orders[slot];
    bool isResearch = site.building.isA("technologyBuilding");
    const Template* made = Catalog::shipped().find(isResearch ? "technologyFactory" : "propFactory", order.sid);
    // The negative count gives back what the order took. For research, the level reached is still
    // the one that was paid for, since `order` refuses a second order for the same technology.
    if (made)
        payOrder(player, site.building, *made, isResearch ? site.building.researched[order.sid] : 0, -order.count);
    site.building.orders.erase(site.building.orders.begin() + static_cast<std::ptrdiff_t>(slot));
    // The help belongs to the running order, which is the first, so cancelling a waiting order
    // leaves it alone.
    if (slot == 0)
        player.orderHelp.erase(site.index);
    // The next order begins now with its full time: one of 120 seconds ends 120 seconds from now.
    // If a waiting order was cancelled, the running one keeps its end.
    if (slot == 0 && !site.building.orders.empty())
        site.building.orders.front().endsAt = now() + site.building.orders.front().seconds;
    request.reply.writeByte(static_cast<int>(slot));
}

void hurry(CommandRequest& request)
{
    constexpr char ofVoyage[] { 0, BuildingRequest::Voyage }; // a voyage has no site
    // The length is given because the array begins with a zero byte, and a view made from the
    // pointer alone would be empty. The two bytes are then skipped as one short, so that
    // hurryVoyage starts at its own fields.
    if (std::string_view(request.body.unread()).starts_with({ ofVoyage, std::size(ofVoyage) })) {
        request.body.readShort();
        return hurryVoyage(request);
    }
    Site site = siteOf(request);
    PlayerState& player = request.player();
    bool isJob = request.body.readByte() == BuildingRequest::Job;
    if (isJob ? !site.building.endsAt : site.building.orders.empty())
        throw Refusal("production_finish");
    // Refers to the stored end, of the job or of the first order. It mustn't be used after
    // advance, which can remove the finished order.
    int& end = isJob ? site.building.endsAt : site.building.orders.front().endsAt;
    // The price depends on the time left, so it is taken before the end moves. At least one second
    // is charged, even if the end has just been reached.
    player.payGems(begunMinutes(std::max(end - now(), 1)) * gemsAMinute);
    end = now();
    player.advance(now());
    if (isJob)
        player.writeBuilding(request.reply, site.index, now());
}

void finishAtOnce(CommandRequest& request)
{
    Site site = siteOf(request);
    PlayerState& player = request.player();
    const Template& data = site.building.data();
    // No building may rise above the command centre: with the centre at level 8, one of level 7
    // can still go up, and one of level 8 can't. The centre itself is exempt, as it would
    // otherwise always hold itself back.
    bool isHeldBack = !site.building.isA("commandCenter") && player.commandLevel() <= site.building.level;
    if (site.building.endsAt)
        throw Refusal("work_in_progress");
    if (isHeldBack || site.building.level >= data.number("maxLevel"))
        throw Refusal("not_now");
    player.payGems(data.at("gemConsumeArray", site.building.level));
    // Sets a job that is due at once, so that advance raises the building as it does after an
    // ordinary upgrade.
    site.building.endsAt = now();
    player.advance(now());
    player.writeBuilding(request.reply, site.index, now());
}

void askForHelp(CommandRequest& request)
{
    Site site = siteOf(request);
    bool isOrder = request.body.readByte() == BuildingRequest::Order;
    // Help needs running work of the kind asked for: an order in the queue, or else a job.
    if (isOrder ? site.building.orders.empty() : !site.building.endsAt)
        throw Refusal("production_finish");
    request.player().askForHelp(site.index, isOrder);
}

void switchAutoBuild(CommandRequest& request)
{
    // This byte is read only to reach the flag behind it.
    request.body.readByte();
    request.player().buildsByItself = request.body.readBoolean();
    request.player().buildByItself();
}

// A mine becomes another kind of mine. A yard becomes the other kind of yard, and gets the other site of its place.
void convert(CommandRequest& request)
{
    Site site = siteOf(request);
    PlayerState& player = request.player();
    int sid = request.body.readUnsignedByte();
    bool isYard = isShipyard(site.building.sid);
    // Conversion stays within one group, yard to yard or mine to mine; the same sid again is
    // refused below, before any coins are paid.
    bool fits = isYard ? isShipyard(sid) : isMine(site.building.sid) && isMine(sid);
    if (!fits || sid == site.building.sid)
        throw Refusal("not_now");
    if (site.building.endsAt || !site.building.orders.empty())
        throw Refusal("work_in_progress");
    int price = Catalog::shipped().rules("roleFactory").number(isYard ? "honorPriceChange2" : "honorPriceChange1");
    payHonourCoins(player, price);
    // A copy, because `site.building` dies with the erasing below. It keeps the level while the
    // sid changes.
    BuildingState building = site.building;
    building.sid = sid;
    int target = isYard ? otherNumber(site.index) : site.index;
    player.buildings.erase(site.index);
    player.buildings[target] = building;
    giveFirstTasks(player); // a player's first refit yard begins its own line of tasks
    checkTasks(player); // some tasks ask for a level of this kind of building
    // The client gets the old site first and then the building under its new one; for a mine both
    // are the same.
    request.reply.writeByte(site.index);
    player.writeBuilding(request.reply, target, now());
}

} // namespace

// Refits and advancements share makeProps, since the building on the site, not the request's key,
// decides how an order is paid and timed.
extern const Area buildingArea {
    .name = "building",
    .commands = {
        { { ServerPort::building, BuildingRequest::Build }, build },
        { { ServerPort::building, BuildingRequest::Upgrade }, upgrade },
        { { ServerPort::building, BuildingRequest::CancelJob }, cancelJob },
        { { ServerPort::building, BuildingRequest::MakeShips }, makeShips },
        { { ServerPort::building, BuildingRequest::CancelOrder }, cancelOrder },
        { { ServerPort::building, BuildingRequest::Remove }, remove },
        { { ServerPort::building, BuildingRequest::Research }, research },
        { { ServerPort::building, BuildingRequest::Hurry }, hurry },
        { { ServerPort::building, BuildingRequest::MakeProps }, makeProps },
        { { ServerPort::building, BuildingRequest::RefitShips }, makeProps },
        { { ServerPort::building, BuildingRequest::AdvanceShips }, makeProps },
        { { ServerPort::building, BuildingRequest::SwitchAutoBuild }, switchAutoBuild },
        { { ServerPort::building, BuildingRequest::FinishAtOnce }, finishAtOnce },
        { { ServerPort::building, BuildingRequest::AskForHelp }, askForHelp },
        { { ServerPort::building, BuildingRequest::Convert }, convert },
    },
};

} // namespace practice
