/*
 * Answers the game's requests about the sea map: blocks of cells, neighbours, homes, monsters,
 * scouting, moving a home and bookmarks. mapArea at the end ties ports and request numbers to the
 * handlers. A handler reads its fields from the request body in a fixed order, throws a Refusal
 * when something doesn't fit, and otherwise changes the player or writes the reply. What lies on a
 * cell comes from Sea, which seaOf() sets up for the realm of the session. Bookmarks are changed
 * through changeBookmarks(), which other lists of bookmarks can use as well.
 */
#include "server/sea/MapCommands.h"

#include "client/ClientHelpers.h"
#include "common/AttributeId.h"
#include "common/ItemSid.h"
#include "common/MailType.h"
#include "common/SocialTerms.h"
#include "engine/base/Format.h"
#include "server/Area.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceState.h"
#include "server/net/Signature.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Battle.h"
#include "server/sea/BookmarksState.h"
#include "server/sea/Deployment.h"
#include "server/sea/Sea.h"
#include "server/tasks/Deeds.h"
#include "server/titles/TitlesState.h"

#include <algorithm>

namespace practice {

// An archive gets the list under this key. As a template, the function takes any callable that
// accepts a key and the list.
template <class Archive> void fields(BookmarksState& bookmarks, Archive field) { field("bookmarks", bookmarks.all); }

namespace {

Sea seaOf(const CommandRequest& request) { return { request.world, request.session->realm }; }

// The cells of a block, without those beyond the map's edge.
std::vector<int> cellsOf(int start, int width, int height)
{
    // Cells come row by row. A block that starts two columns before the right edge with a width of
    // 5 yields two cells a row; without the limits the numbers would run on into the next row.
    std::vector<int> cells;
    int left = start % Sea::columns;
    int top = start / Sea::columns;
    for (int row = top; row < std::min(top + height, Sea::rows); ++row)
        for (int column = left; column < std::min(left + width, Sea::columns); ++column)
            cells.push_back(row * Sea::columns + column);
    return cells;
}

// Sends the islands and routes of one block. The checks come before the first byte of the reply,
// so a refused request leaves no half-written answer.
void tellBlock(CommandRequest& request)
{
    constexpr std::size_t mostIslands = 255;
    int start = request.body.readInt();
    int width = request.body.readUnsignedByte();
    int height = request.body.readUnsignedByte();
    int number = request.body.readInt();
    // The signature covers the four numbers in the order in which they were read, written together
    // without separators.
    if (!isSigned(engine::formatText("%d%d%d%d", start, width, height, number), request.body.readUtf()))
        throw Refusal("connect server error");
    // A start beyond the map gives no cells, and the reply then begins with a count of 0.
    std::vector<int> cells = Sea::isOnMap(start) ? cellsOf(start, width, height) : std::vector<int>();
    // The count goes out as one byte, while width and height could ask for up to 255 * 255 cells.
    if (cells.size() > mostIslands)
        throw Refusal("connect server error");
    Sea sea = seaOf(request);
    request.reply.writeByte(static_cast<int>(cells.size()));
    for (int cell : cells)
        sea.writeIsland(request.reply, cell, request.player());
    sea.writeRoutes(request.reply, start, width, height, request.player());
}

// Lists islands and homes around a home, for the game's search.
void tellNeighbours(CommandRequest& request)
{
    constexpr int around = 6;
    int home = request.body.readInt();
    if (!Sea::isOnMap(home))
        throw Refusal("connect server error");
    // At the left or top edge the square is shifted, not cut: for a home in column 3 it begins at
    // column 0 and, being 13 wide, reaches to column 12.
    int left = std::max(home % Sea::columns - around, 0);
    int top = std::max(home / Sea::columns - around, 0);
    Sea sea = seaOf(request);
    // The records are collected apart because their count must stand before them and is known only
    // after the loop.
    client::IoBuffer islands;
    int count = 0;
    for (int cell : cellsOf(top * Sea::columns + left, 2 * around + 1, 2 * around + 1)) {
        const PlayerState* player = sea.playerOn(cell);
        // A home is listed as open water; the flag after the sid tells the game that a player
        // lives there.
        int sid = player ? Sea::openWaterSid : Sea::islandOn(cell);
        if (!player && sid == Sea::openWaterSid)
            continue;
        ++count;
        islands.writeShort(sid);
        islands.writeBoolean(player != nullptr);
        islands.writeBoolean(false);
        islands.writeInt(cell);
        // An island's record ends with its cell. What follows belongs to homes only.
        if (!player)
            continue;
        islands.writeByte(player->level);
        islands.writeUtf(player->name);
        for (int number : { player->headSid, player->frameSid, player->prosperity, player->mostProsperity })
            islands.writeInt(number);
    }
    request.reply.writeShort(count);
    request.reply.write(islands.unread().data(), islands.length());
}

// Sends the details of the home on one cell. A cell without a player is refused before anything is
// written.
void tellHome(CommandRequest& request)
{
    const PlayerState* player = seaOf(request).playerOn(request.body.readInt());
    if (!player)
        throw Refusal("island_gone");
    client::IoBuffer& reply = request.reply;
    reply.writeByte(player->rank);
    reply.writeInt(player->fightScore);
    reply.writeUtf(request.realm().part<AlliancesState>().nameOf(player->id));
    for (int number : { player->prosperity, player->mostProsperity, player->headSid, player->frameSid })
        reply.writeInt(number);
    reply.writeShort(player->part<TitlesState>().worn);
    reply.writeByte(player->level);
    reply.writeByte(Sea::isProtected(*player));
}

// The owner of the fleet that guards the player's home; empty for none.
std::string guardOf(const PlayerState& player)
{
    // coverFleet holds the id of a voyage in the player's own list, or 0. A guard that hasn't
    // arrived yet, or an id that is no longer listed, counts as no guard.
    auto guest = std::ranges::find(player.voyages, player.coverFleet, &VoyageState::id);
    return player.coverFleet && guest != player.voyages.end() && guest->stays ? guest->owner : std::string();
}

// Whether the other player's alliance is among the enemies that the player's own alliance has named.
bool isHostile(CommandRequest& request, const PlayerState& other)
{
    AlliancesState& alliances = request.realm().part<AlliancesState>();
    const AllianceState* own = alliances.of(request.player().id);
    const AllianceState* others = alliances.of(other.id);
    // The test goes one way: it doesn't matter whether the other alliance has named the player's
    // own as an enemy. Without an alliance on both sides the answer is false.
    return own && others && own->enemies.contains(others->id);
}

// Answers with the scout's report on a player's home, or else on an island. It is written like a mail.
void writeReport(CommandRequest& request, int cell, const PlayerState* owner, int island)
{
    constexpr int minutesAnHour = 60, isRead = 1;
    client::IoBuffer& mail = request.reply;
    mail.writeByte(MailType::Report);
    // The mask keeps the low 30 bits, so the id fits an int and is not negative.
    mail.writeInt(static_cast<int>(client::currentTimeMillis() & 0x3fffffff)); // the report's id; the server doesn't keep the report
    mail.writeInt(now());
    for (int value : { int(MailType::Scout), isRead, 0 })
        mail.writeByte(value);
    mail.writeShort(island);
    mail.writeUtf(owner ? owner->name : std::string());
    mail.writeShort(island);
    mail.writeInt(cell);
    // A home leaves the holder unused; for an island it tells whose fleet occupies it, if
    // anyone's.
    Sea::Holder holder = seaOf(request).holderOf(cell);
    if (!owner) {
        mail.writeUtf(holder.player ? holder.player->name : std::string());
        // The hourly yield and the hostile flag are sent only for an occupied island. After an
        // empty name the list of ships follows at once.
        if (holder.player) {
            const Template* data = Catalog::shipped().find("islandFactory", island);
            // A resource value of 2.5 is sent as 150 an hour. An island that the catalogue doesn't
            // know gives 0.
            mail.writeInt(data ? static_cast<int>(data->fraction("resource") * minutesAnHour) : 0);
            mail.writeBoolean(isHostile(request, *holder.player));
        }
    } else {
        mail.writeUtf(owner->name);
        for (int kind = PlayerState::Metal; kind <= PlayerState::Money; ++kind)
            mail.writeLongLong(owner->loot(kind));
    }
    // The defenders are the home fleet, or the fleet that occupies the island, or else the
    // garrison that comes with the cell.
    const std::vector<FleetState> ships = owner ? homeFleet(*owner) : holder.fleet ? holder.fleet->fleets : Sea::garrisonOf(cell);
    mail.writeByte(static_cast<int>(ships.size()));
    for (const FleetState& ship : ships) {
        mail.writeByte(ship.slot);
        mail.writeShort(ship.sid);
        mail.writeShort(ship.count);
    }
    mail.writeUtf(owner ? guardOf(*owner) : std::string());
    // The alliance and services in the report are those of the home's owner or the island's
    // holder. A wild island has neither, so an empty name and an empty list go out.
    const PlayerState* commander = owner ? owner : holder.player;
    mail.writeUtf(commander ? request.realm().part<AlliancesState>().nameOf(commander->id) : std::string());
    const std::vector<int> services = commander ? BattleSide::of(*commander, {}).services : std::vector<int>();
    writeList(mail, &client::IoBuffer::writeByte, services, [&mail](int sid) { mail.writeShort(sid); });
    mail.writeInt(0);
    mail.writeShort(0);
}

// Checks the target, takes the price and then writes the report. A protected home or open water is
// refused before the player pays.
void scout(CommandRequest& request)
{
    constexpr int command = FleetRequest::Scout;
    int cell = request.body.readInt();
    int number = request.body.readInt();
    if (!isSigned(engine::formatText("%d%d%d", command, cell, number), request.body.readUtf()) || !Sea::isOnMap(cell))
        throw Refusal("connect server error");
    const PlayerState* owner = seaOf(request).playerOn(cell);
    // From here on 0 stands for a home, both in the price and in the report.
    int island = owner ? 0 : Sea::islandOn(cell);
    if (island == Sea::openWaterSid)
        throw Refusal("island_gone");
    if (owner && Sea::isProtected(*owner))
        throw Refusal("player have noFightBuff view");
    const Template* data = Catalog::shipped().find("islandFactory", island);
    // An island missing from the catalogue is priced as level 1. The price list starts at index 0,
    // hence level - 1 below.
    int level = owner ? owner->level : data ? data->number("level") : 1;
    int cost = Catalog::shipped().rules("islandFactory").at("scoutConsume", level - 1);
    // A bonus of -20 turns a price of 1000 into 800. A bonus below -100 would make it negative, so
    // it stops at 0.
    cost = std::max(cost * (100 + request.player().bonus(AttributeId::scouting)) / 100, 0);
    request.player().payMoney(cost);
    note(request.player(), Deed::Scout);
    writeReport(request, cell, owner, island);
}

// The last step of the three ways to move; callers have checked the fleets and the cell and taken
// the payment.
void moveHome(CommandRequest& request, int cell)
{
    PlayerState& player = request.player();
    // The new cell must be set before the islands are told, since tellIslands() looks up who lives
    // where at that moment. The old cell then shows as empty and the new one as the home.
    int before = std::exchange(player.cell, cell);
    // The mover's own session is left out; it learns the cell from the reply.
    seaOf(request).tellIslands({ before, cell }, request.session.get());
    request.reply.writeInt(cell);
}

// A home may move only while no voyage is in the player's list. Voyages store their source and
// target as cell numbers, which would still point to the old place after a move.
void checkFleets(const PlayerState& player)
{
    // Voyages that start at the player's cell are his own fleets. Whatever remains for the next
    // check was sent by others.
    if (std::ranges::count(player.voyages, player.cell, &VoyageState::source) > 0)
        throw Refusal("randomMoveIslandError1");
    if (!player.voyages.empty())
        throw Refusal("island_expects_others");
}

void moveAnywhere(CommandRequest& request)
{
    // The fleets are checked before the payment, so a refusal here costs no orders.
    checkFleets(request.player());
    request.player().payProp(ItemSid::driftingOrders, 1);
    moveHome(request, seaOf(request).findFarHome());
}

// Shared by both moves to a chosen cell, and called before they take payment. isFree() also
// rejects numbers beyond the map, but it doesn't ask for distance, so a player may settle right
// beside another.
int readFreeCell(CommandRequest& request)
{
    checkFleets(request.player());
    int cell = request.body.readInt();
    if (!seaOf(request).isFree(cell))
        throw Refusal("island_place_taken");
    return cell;
}

void moveWithProp(CommandRequest& request)
{
    int cell = readFreeCell(request);
    request.player().payProp(ItemSid::surveyOrders, 1);
    moveHome(request, cell);
}

void moveForGems(CommandRequest& request)
{
    int cell = readFreeCell(request);
    // The price is the gem cost of the very item that moveWithProp() uses up.
    request.player().payGems(Catalog::shipped().find("propFactory", ItemSid::surveyOrders)->number("gemCost"));
    moveHome(request, cell);
}

void noteCell(CommandRequest& request)
{
    constexpr std::size_t most = 100;
    std::vector<BookmarkState>& bookmarks = request.player().part<BookmarksState>().all;
    BookmarkState bookmark;
    bookmark.cell = request.body.readInt();
    bookmark.name = readText(request.body, lettersOfBookmark);
    bookmark.type = request.body.readUnsignedByte();
    // A cell may stand in the list once, because later changes find a bookmark by its cell.
    bool isKnown = std::ranges::count(bookmarks, bookmark.cell, &BookmarkState::cell) > 0;
    // The reads above aren't checked one by one; hasFailed() catches a request that was too short
    // before anything is stored.
    if (!Sea::isOnMap(bookmark.cell) || isKnown || bookmarks.size() >= most || request.body.hasFailed())
        throw Refusal("connect server error");
    bookmarks.push_back(bookmark);
}

void changeNotes(CommandRequest& request)
{
    // changeBookmarks() wants a buffer for others who share the list. A player's own list has no
    // such readers, so this one is dropped.
    client::IoBuffer told;
    changeBookmarks(request.player().part<BookmarksState>().all, request.body, told);
}

void writeBookmarks(const PlayerState& player, client::IoBuffer& buffer, int)
{
    // The count is one byte, which suffices for the 100 bookmarks that noteCell() allows.
    writeList(buffer, &client::IoBuffer::writeByte, player.part<BookmarksState>().all, [&](const BookmarkState& bookmark) {
        buffer.writeInt(bookmark.cell);
        buffer.writeUtf(bookmark.name);
        buffer.writeByte(bookmark.type);
    });
}

void tellMonster(CommandRequest& request)
{
    int cell = request.body.readInt();
    // Sids above Sea::monsters are monsters; ordinary islands and open water are refused.
    if (!Sea::isOnMap(cell) || Sea::islandOn(cell) <= Sea::monsters)
        throw Refusal("island_gone");
    std::vector<FleetState> ships = Sea::garrisonOf(cell);
    writeFleets(request.reply, ships);
    request.reply.writeByte(static_cast<int>(ships.size()));
}

// One change to a bookmark, in the form in which the game sends it. The constructor reads it,
// apply() carries it out, and write() puts the same fields in the same order into another buffer.
struct NoteChange {
    using enum BookmarkChange::Operation;

    bool hasName() const { return operation == Change || operation == Rename; }
    bool hasType() const { return operation == Change || operation == SetType; }

    // The members are initialised in the order of their declaration, which is therefore the order
    // of reading. hasName() and hasType() look at operation, so it must be read before name and
    // type.
    explicit NoteChange(client::IoBuffer& request)
        : cell(request.readInt())
        , isMoved(request.readBoolean())
        , place(isMoved ? request.readUnsignedByte() : 0)
        , operation(request.readByte())
        , name(hasName() ? readText(request, lettersOfBookmark) : std::string())
        , type(hasType() ? request.readUnsignedByte() : 0)
    {
    }
    void write(client::IoBuffer& buffer) const
    {
        buffer.writeInt(cell);
        buffer.writeBoolean(isMoved);
        if (isMoved)
            buffer.writeByte(place);
        // The optional fields depend on isMoved and operation, so a reader needs both to know what
        // follows.
        buffer.writeByte(operation);
        if (hasName())
            buffer.writeUtf(name);
        if (hasType())
            buffer.writeByte(type);
    }
    void apply(std::vector<BookmarkState>& bookmarks) const
    {
        // A change for a cell that isn't in the list does nothing.
        auto found = std::ranges::find(bookmarks, cell, &BookmarkState::cell);
        if (found == bookmarks.end())
            return;
        if (hasName())
            found->name = name;
        if (hasType())
            found->type = type;
        if (operation != Delete && !isMoved)
            return;
        // The copy is needed because erase() ends the life of what found points to.
        BookmarkState bookmark = *found;
        bookmarks.erase(found);
        // The place counts in the list without the bookmark: moving A to place 2 in A, B, C, D
        // gives B, C, A, D. A place beyond the end puts it last.
        if (operation != Delete)
            bookmarks.insert(bookmarks.begin() + std::min<std::ptrdiff_t>(place, std::ssize(bookmarks)), bookmark);
    }

    // Keep this order of members: it is the order in which the constructor reads the request.
    int cell;
    bool isMoved;
    int place;
    int operation;
    std::string name;
    int type;
};

} // namespace

bool changeBookmarks(std::vector<BookmarkState>& kept, client::IoBuffer& request, client::IoBuffer& told)
{
    // The changes go to a copy, which replaces the list only when the whole request has been read.
    std::vector<BookmarkState> bookmarks = kept;
    const int changes = request.readUnsignedByte();
    told.writeByte(changes);
    for (int i = changes; i > 0 && !request.hasFailed(); --i) {
        const NoteChange change(request);
        change.apply(bookmarks);
        // A change goes out even if its cell was unknown, so that the number of records matches
        // the count written above. After a failure the buffer is incomplete and of use to nobody.
        change.write(told);
    }
    if (!request.hasFailed())
        kept = bookmarks;
    return !request.hasFailed();
}

// A const object at namespace scope is private to its file by default; extern makes this one
// visible to others.
extern const Area mapArea {
    .name = "map",
    .commands = {
        { { ServerPort::fleet, FleetRequest::Scout }, scout },
        { { ServerPort::fleet, FleetRequest::GetHome }, tellHome },
        { { ServerPort::fleet, FleetRequest::GetMonster }, tellMonster },
        { { ServerPort::player, PlayerRequest::AddBookmark }, noteCell },
        { { ServerPort::player, PlayerRequest::ChangeBookmarks }, changeNotes },
        { { ServerPort::map, MapRequest::GetBlock }, tellBlock },
        { { ServerPort::map, MapRequest::GetNeighbours }, tellNeighbours },
        { { ServerPort::move, MoveRequest::MoveAnywhere }, moveAnywhere },
        { { ServerPort::move, MoveRequest::MoveWithProp }, moveWithProp },
        { { ServerPort::move, MoveRequest::MoveForGems }, moveForGems },
    },
    .player = { .kept = keptBesideOwner<BookmarksState> },
    .block = { { "bookmarks", writeBookmarks } },
};

} // namespace practice
