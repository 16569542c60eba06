/*
 * Writes a whole player as one run of bytes, by going through a table of named steps in a fixed
 * order. The table holds what can be written from the player's own fields; allSteps() then puts in
 * the pieces that areas bring, matched by name, and PlayerState::write() runs the finished list.
 * The step names never reach the buffer, so a reader has only the order and width of the fields to
 * go by, and a step moved, added or widened shifts all that follows. Some writers are also open to
 * other code, so that a part can be written alone.
 */
#include "server/player/PlayerBlock.h"

#include "common/SeaTerms.h"
#include "server/Area.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/sea/Voyages.h"
#include "server/spies/SpiesState.h"

#include <algorithm>

namespace practice {

using client::IoBuffer;

namespace {

constexpr int playerSid = 1;
constexpr int islandSid = 1;
using State = const PlayerState&;

void writeZeros(IoBuffer& buffer, int count)
{
    while (count-- > 0)
        buffer.writeByte(0);
}
// The count is a template argument so that each empty<n> has the same signature as the other
// writers and fits into the table.
template <int count> void empty(State, IoBuffer& buffer, int) { writeZeros(buffer, count); }

// Orders go out in the order of the queue. The first one is at work; finishOrders() sets the end
// of the next when the one before it is done.
void writeOrders(IoBuffer& buffer, const std::vector<Order>& orders, int now)
{
    writeList(buffer, &IoBuffer::writeByte, orders, [&](const Order& order) {
        buffer.writeShort(order.sid);
        buffer.writeShort(order.count);
        buffer.writeInt(order.seconds);
        // An end that has passed goes out as 0: with endsAt 100 and now 130 the reader gets 0 and
        // not -30.
        buffer.writeInt(std::max(order.endsAt - now, 0));
    });
}

void writeIsland(State state, IoBuffer& buffer, int now)
{
    buffer.writeShort(islandSid);
    buffer.writeByte(state.buildQueues);
    buffer.writeByte(0);
    buffer.writeByte(state.commandLevel());
    buffer.writeByte(0);
    buffer.writeInt(state.options);
    writeList(buffer, &IoBuffer::writeByte, state.buildings, [&](const auto& entry) { state.writeBuilding(buffer, entry.first, now); });
    state.writeTroops(buffer);
    writeFleets(buffer, state.defence);
    writeAllDamagedShips(state, buffer);
    writeList(buffer, &IoBuffer::writeShort, state.voyages, [&](const VoyageState& voyage) { writeVoyage(buffer, voyage, now); });
}

// A maxCount of 0 is a valid answer here: writeBag() takes it as a stack without a limit.
int stackSize(const Template& prop) { return prop.number("maxCount", 1); }

// What the game reads of a whole player, in the order of its own reader (PlayerReader.cpp). An area writes each step
// that has only a name here, and can replace others.
const BlockPiece ownSteps[] = {
    { "id", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.id); } },
    { "level", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.level); } },
    { "experience", [](State state, IoBuffer& buffer, int) { buffer.writeLongLong(state.exp); } },
    { "rank", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.rank); } },
    { "commander", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.commanderLevel); } },
    { "VIP level", empty<1> }, // a zero byte: the game works the level out from the gems that the player has bought
    { "daily rewards" },
    { "date of the daily reward" },
    { "old free draws", empty<1> },
    { "unused", empty<1> },
    { "low draw" },
    { "high draw" },
    { "draw mark" },
    { "task resets" },
    { "name", [](State state, IoBuffer& buffer, int) { buffer.writeUtf(state.name); } },
    { "unused", empty<4> },
    { "task mark", [](State state, IoBuffer& buffer, int) { buffer.writeShort(state.taskMark); } },
    { "unused", empty<4> },
    { "unused", empty<8> },
    { "fight score", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.fightScore); } },
    { "game master" },
    { "unused", [](State, IoBuffer& buffer, int) { buffer.writeUtf(""); } },
    { "help with buildings",
        [](State state, IoBuffer& buffer, int) {
            // Only the sites go out. The second part of each entry, the time when help is due,
            // stays with the server.
            writeList(buffer, &IoBuffer::writeInt, state.jobHelp, [&](const auto& asked) { buffer.writeByte(asked.first); });
        } },
    { "help with production",
        [](State state, IoBuffer& buffer, int) {
            writeList(buffer, &IoBuffer::writeInt, state.orderHelp, [&](const auto& asked) { buffer.writeByte(asked.first); });
        } },
    { "friends who want help" },
    { "island", writeIsland },
    { "energy", writeEnergy },
    { "resources", writeResources },
    { "tasks" },
    { "counts of combined tasks" },
    { "daily activity" },
    { "bag", writeBag },
    { "services", writeServices },
    { "reputation",
        [](State state, IoBuffer& buffer, int) {
            buffer.writeInt(state.reputation);
            buffer.writeByte(state.reputationLevel);
        } },
    { "campaign" },
    { "tear chapters" },
    { "ruins" },
    { "inviters", empty<1> },
    { "skills", [](State state, IoBuffer& buffer, int) { writeLevels(buffer, state.skills); } },
    { "laboratory skills", [](State state, IoBuffer& buffer, int) { writeLevels(buffer, state.labSkills); } },
    { "shop" },
    { "limited props" },
    { "discounts" },
    { "daily discounts" },
    { "bookmarks" },
    { "honour", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.honour); } },
    { "cover fleets", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.coverFleet); } },
    { "alliance" },
    { "notice of the arena" },
    { "arena started", empty<1> },
    { "arena rank" },
    { "arena reward" },
    { "arena time" },
    { "arena fights" },
    { "arena fleets" },
    { "first recharge" },
    { "first recharges taken" },
    { "luck draws" },
    { "lucky lottos" },
    { "alliance invitation" },
    { "limited rewards" },
    { "chapter buffs" },
    { "achievements" },
    { "new tasks" },
    { "automatic building", [](State state, IoBuffer& buffer, int) { buffer.writeBoolean(state.buildsByItself); } },
    { "need process", empty<1> },
    { "month card",
        [](State state, IoBuffer& buffer, int now) {
            // The number of days decides what follows: a player whose card has run out gets this 0
            // and nothing more. With 90000 seconds left the days are rounded up to 2, and the
            // seconds and a zero byte come after them.
            buffer.writeInt(state.monthCardDays(now));
            if (state.monthCardDays(now) == 0)
                return;
            buffer.writeInt(left(state.monthCardEndsAt, now));
            buffer.writeByte(0);
        } },
    { "materials, equipment and its stores" },
    { "online reward", [](State state, IoBuffer& buffer, int now) { buffer.writeInt(std::max(state.onlineRewardAt - now, 0)); } },
    { "VIP offers" },
    { "recharge totals" },
    { "consumption totals" },
    { "recharge rebates", empty<1> },
    { "equipment chapters" },
    { "role created", [](State state, IoBuffer& buffer, int) { buffer.writeBoolean(state.isCreated); } },
    { "energy gift" },
    { "energy gift waits" },
    { "reinforcements", [](State state, IoBuffer& buffer, int now) { state.writeReinforcements(buffer, now); } },
    { "lucky rate", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.luckyRate); } },
    { "prosperity", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.prosperity); } },
    { "most prosperity", [](State state, IoBuffer& buffer, int) { buffer.writeInt(state.mostProsperity); } },
    { "portraits" },
    { "frames" },
    { "escort" },
    { "VIP packages" },
    { "bulletin" },
    { "activity ids", empty<1> },
    { "personal boss" },
    { "gift packs" },
    { "great channel" },
    { "tournament" },
    { "server war" },
    { "officers" },
    { "titles" },
    { "king of the server" },
    { "planes", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.planes); } },
    { "free draws" },
    { "most free draws" },
    { "next free draw" },
    { "unused",
        [](State, IoBuffer& buffer, int) {
            buffer.writeUtf("");
            buffer.writeUtf("");
        } },
    { "activities" },
    { "recruits" },
    { "lucky lottery" },
    { "alliance war" },
    { "comrades" },
    { "growth plan" },
    { "weather", [](State state, IoBuffer& buffer, int) { buffer.writeByte(state.weather); } },
    { "spies" },
    { "quartermaster" },
};

// Joins the table with the pieces of all areas. If two areas bring a piece of the same name, the
// later one in `areas` wins.
std::vector<BlockPiece> allSteps()
{
    std::vector<BlockPiece> steps(std::begin(ownSteps), std::end(ownSteps));
    for (const Area* area : areas)
        for (const BlockPiece& piece : area->block) {
            // The search stops at the first step of that name. Several steps are called "unused",
            // so a piece with that name could replace just the first of them.
            auto step = std::ranges::find(steps, std::string_view(piece.name), &BlockPiece::name);
            // A piece whose name matches no step has no place in the order, so a misspelt name
            // stops here and doesn't get lost.
            if (step == steps.end())
                throw std::logic_error(std::string("a player's block has no ") + piece.name);
            *step = piece;
        }
    // Steps that have only a name carry no writer of their own. Looking for them here makes the
    // whole list fail when it is built, before a byte of any player has been written.
    for (const BlockPiece& step : steps)
        if (!step.write)
            throw std::logic_error(std::string("no area writes ") + step.name);
    return steps;
}

} // namespace

// The entries come out in rising order of their sids, since the map is sorted by them. A level has
// one byte.
void writeLevels(IoBuffer& buffer, const std::map<int, int>& levels)
{
    writeList(buffer, &IoBuffer::writeByte, levels, [&](const auto& entry) {
        buffer.writeShort(entry.first);
        buffer.writeByte(entry.second);
    });
}

// A voyage has two layouts, chosen by `stays`: one for fleets that are moving, either way, and one
// for fleets that have halted. The kind in the first byte tells the reader which of them follows,
// so both must change together with it.
void writeVoyage(IoBuffer& buffer, const VoyageState& voyage, int now)
{
    // `stays` goes before `returns`, just as the branch below looks at `stays` alone. In another
    // order the kind and the layout could disagree.
    buffer.writeByte(voyage.stays ? VoyageKind::Stay : voyage.returns ? VoyageKind::Return : VoyageKind::Travel);
    buffer.writeInt(voyage.id);
    if (!voyage.stays) {
        // The time that is left, then the whole time: a voyage from 100 to 400 gives 150 and 300
        // at 250.
        buffer.writeInt(std::max(voyage.endsAt - now, 0));
        buffer.writeInt(voyage.endsAt - voyage.startsAt);
        buffer.writeInt(voyage.target);
        buffer.writeInt(voyage.source);
        buffer.writeShort(voyage.islandSid);
        buffer.writeByte(voyage.mission);
        buffer.writeUtf(voyage.owner);
        buffer.writeUtf(voyage.targetName);
        return writeFleets(buffer, voyage.fleets);
    }
    // For a halted fleet the time counts up from startsAt, where a moving one has its time counted
    // down to endsAt.
    buffer.writeInt(now - voyage.startsAt);
    buffer.writeInt(voyage.gathered);
    buffer.writeInt(voyage.target);
    buffer.writeShort(voyage.islandSid);
    // The two names are there only when the island's sid is 0. The reader can tell from the sid
    // just before them.
    if (voyage.islandSid == 0) {
        buffer.writeUtf(voyage.owner);
        buffer.writeUtf(voyage.targetName);
    }
    buffer.writeInt(voyage.limit);
    buffer.writeInt(endOfGems(voyage));
    buffer.writeInt(voyage.startsAt);
    buffer.writeByte(0);
    writeFleets(buffer, voyage.fleets);
    buffer.writeShort(0);
    buffer.writeShort(0);
    buffer.writeBoolean(voyage.returnsAt > 0);
    if (voyage.returnsAt > 0)
        buffer.writeByte(voyage.returnsAt);
}

void writeAllDamagedShips(const PlayerState& state, IoBuffer& buffer)
{
    std::set<int> usual;
    std::set<int> stealth;
    // Sets bring each sid once, though it may be in both maps: 6 damaged and 2 torpedoed ships of
    // sid 10001 make one record with both counts.
    for (const auto* ships : { &state.damagedShips, &state.torpedoedShips })
        for (const auto& [sid, count] : *ships)
            (PlayerState::isStealthShip(sid) ? stealth : usual).insert(sid);
    state.writeDamagedShips(buffer, usual);
    state.writeDamagedShips(buffer, stealth);
}

void writeEnergy(const PlayerState& state, IoBuffer& buffer, int now)
{
    buffer.writeByte(3);
    buffer.writeInt(state.energy);
    // recover() leaves energyAt alone while energy is full, so an old time there goes out as 1
    // second, not as 0.
    buffer.writeInt(left(state.energyAt, now));
    buffer.writeInt(state.energyBought);
}

// The time isn't needed, but the parameter makes the function fit into the table of steps.
void writeResources(const PlayerState& state, IoBuffer& buffer, int)
{
    writeList(buffer, &IoBuffer::writeByte, state.resources, [&](std::int64_t amount) { buffer.writeLongLong(amount); });
}

void writeBag(const PlayerState& state, IoBuffer& buffer, int)
{
    // The count stands before the records but is known only when all props have been split up, so
    // the records wait in a buffer of their own.
    IoBuffer records;
    int count = 0;
    for (auto [sid, number] : state.props) {
        const Template* prop = Catalog::shipped().find("propFactory", sid);
        // A prop that the catalog doesn't know has no kind, and so no layout; it is left out.
        if (!prop)
            continue;
        bool isStacked = prop->kind == "normalProp" || prop->kind == "limiteProp";
        // The most that one record holds: 130 props with a maxCount of 50 become records of 50, 50
        // and 30. Without a limit the whole number goes into one record. A number of 0 makes no
        // record, so a step of 0 can't keep the loop below from ending.
        int most = !isStacked ? 1 : stackSize(*prop) ? stackSize(*prop) : number;
        // The highest count that a signed short can hold. Records beyond it are dropped, so that
        // the count still matches what follows.
        constexpr int mostRecords = 0x7FFF;
        for (int rest = number; rest > 0 && count < mostRecords; rest -= most) {
            records.writeShort(sid);
            // Only stacked props have a number after their sid. The reader must know the kind of
            // each sid to find the next record.
            if (isStacked)
                records.writeShort(std::min(rest, most));
            ++count;
        }
    }
    buffer.writeShort(count);
    buffer.write(records.unread().data(), records.length());
}

void writeServices(const PlayerState& state, IoBuffer& buffer, int now)
{
    // A copy, to which the services are added; the player's own map stays as it is. Its values are
    // battles, those added below are seconds, and a service with the same sid would replace the
    // battles. The name hides the function left() here.
    std::map<int, int> left = state.part<SpiesState>().doubledBattles;
    for (auto [sid, end] : state.services)
        left[sid] = std::max(end - now, 0);
    writeList(buffer, &IoBuffer::writeByte, left, [&](const auto& service) {
        buffer.writeShort(service.first);
        buffer.writeShort(0);
        buffer.writeInt(service.second);
    });
}

const std::vector<BlockPiece>& playerBlock()
{
    // Built at the first call and then shared by all players, so an area has to be in `areas` with
    // its pieces before that. If allSteps() throws, the next call tries again.
    static const std::vector<BlockPiece> steps = allSteps();
    return steps;
}

void PlayerState::write(IoBuffer& buffer, int now) const
{
    buffer.writeShort(playerSid);
    // All steps get the same `now`, so the times within one block fit together.
    for (const BlockPiece& step : playerBlock())
        step.write(*this, buffer, now);
}

void PlayerState::writeReinforcements(IoBuffer& buffer, int now) const
{
    // A negative time means that no reinforcements will come: -1 goes out and no rewards follow. A
    // time that has passed goes out as 0, still followed by the rewards.
    buffer.writeInt(reinforcementsAt < 0 ? -1 : std::max(reinforcementsAt - now, 0));
    if (reinforcementsAt >= 0)
        writeRewards(buffer, reinforcements);
}

// The kind of the building decides which fields follow the common ones, in the order of the checks
// below. A site without a building makes at() throw.
void PlayerState::writeBuilding(IoBuffer& buffer, int site, int now) const
{
    const BuildingState& building = buildings.at(site);
    buffer.writeShort(building.sid);
    buffer.writeByte(building.level);
    // A job that is due but not yet finished still shows 1 second, so 0 stands only for a building
    // without a job.
    buffer.writeInt(left(building.endsAt, now));
    buffer.writeInt(building.seconds);
    buffer.writeByte(site);
    if (building.isA("commandCenter") || building.isA("resourceBuilding"))
        buffer.writeInt(0);
    if (building.isA("commandCenter")) {
        buffer.writeByte(building.pretendType);
        buffer.writeBoolean(building.fights);
    }
    bool isWorkshop = building.isA("propBuilding") || building.isA("shipBuilding") || building.isA("defenceBuilding");
    if (isWorkshop || building.isA("technologyBuilding"))
        writeOrders(buffer, building.orders, now);
    // Comes after the orders, which a technology building has as well.
    if (building.isA("technologyBuilding"))
        writeLevels(buffer, building.researched);
}

void PlayerState::writeTroops(IoBuffer& buffer) const
{
    writeList(buffer, &IoBuffer::writeByte, ships, [&](const auto& ship) {
        // The number stands before the sid here and in writeDamagedShips(), unlike in
        // writeLevels() and writeBag().
        buffer.writeInt(ship.second);
        buffer.writeShort(ship.first);
    });
}

void PlayerState::writeDamagedShips(IoBuffer& buffer, const std::set<int>& sids) const
{
    writeList(buffer, &IoBuffer::writeShort, sids, [&](int sid) {
        // The sids were gathered from both maps, so either one may lack this sid.
        buffer.writeInt(entryOf(damagedShips, sid));
        buffer.writeShort(sid);
        writeZeros(buffer, 8);
        buffer.writeInt(entryOf(torpedoedShips, sid));
    });
}

} // namespace practice
