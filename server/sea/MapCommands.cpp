#include "server/sea/MapCommands.h"

#include "client/ClientHelpers.h"
#include "common/AttributeId.h"
#include "common/ItemSid.h"
#include "common/MailType.h"
#include "common/SocialTerms.h"
#include "engine/base/Format.h"
#include "server/Area.h"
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

template <class Archive> void fields(BookmarksState& bookmarks, Archive field) { field("bookmarks", bookmarks.all); }

namespace {

Sea seaOf(const Visit& visit) { return { visit.world, visit.session->realm }; }

// The cells of a block, without those beyond the map's edge.
std::vector<int> cellsOf(int start, int width, int height)
{
    std::vector<int> cells;
    int left = start % Sea::columns;
    int top = start / Sea::columns;
    for (int row = top; row < std::min(top + height, Sea::rows); ++row)
        for (int column = left; column < std::min(left + width, Sea::columns); ++column)
            cells.push_back(row * Sea::columns + column);
    return cells;
}

void tellBlock(Visit& visit)
{
    constexpr std::size_t mostIslands = 255;
    int start = visit.request.readInt();
    int width = visit.request.readUnsignedByte();
    int height = visit.request.readUnsignedByte();
    int number = visit.request.readInt();
    if (!isSigned(engine::formatText("%d%d%d%d", start, width, height, number), visit.request.readUtf()))
        throw Refusal("connect server error");
    std::vector<int> cells = Sea::isOnMap(start) ? cellsOf(start, width, height) : std::vector<int>();
    if (cells.size() > mostIslands)
        throw Refusal("connect server error");
    Sea sea = seaOf(visit);
    visit.reply.writeByte(static_cast<int>(cells.size()));
    for (int cell : cells)
        sea.writeIsland(visit.reply, cell, visit.player());
    sea.writeRoutes(visit.reply, start, width, height, visit.player());
}

// Lists islands and homes around a home, for the game's search.
void tellNeighbours(Visit& visit)
{
    constexpr int around = 6;
    int home = visit.request.readInt();
    if (!Sea::isOnMap(home))
        throw Refusal("connect server error");
    int left = std::max(home % Sea::columns - around, 0);
    int top = std::max(home / Sea::columns - around, 0);
    Sea sea = seaOf(visit);
    client::IoBuffer islands;
    int count = 0;
    for (int cell : cellsOf(top * Sea::columns + left, 2 * around + 1, 2 * around + 1)) {
        const PlayerState* player = sea.playerOn(cell);
        int sid = player ? Sea::openWaterSid : Sea::islandOn(cell);
        if (!player && sid == Sea::openWaterSid)
            continue;
        ++count;
        islands.writeShort(sid);
        islands.writeBoolean(player != nullptr);
        islands.writeBoolean(false);
        islands.writeInt(cell);
        if (!player)
            continue;
        islands.writeByte(player->level);
        islands.writeUtf(player->name);
        for (int number : { player->headSid, player->frameSid, player->prosperity, player->mostProsperity })
            islands.writeInt(number);
    }
    visit.reply.writeShort(count);
    visit.reply.write(islands.unread().data(), islands.length());
}

void tellHome(Visit& visit)
{
    const PlayerState* player = seaOf(visit).playerOn(visit.request.readInt());
    if (!player)
        throw Refusal("island_gone");
    client::IoBuffer& reply = visit.reply;
    reply.writeByte(player->rank);
    reply.writeInt(player->fightScore);
    reply.writeUtf(visit.realm().part<AlliancesState>().nameOf(player->id));
    for (int number : { player->prosperity, player->mostProsperity, player->headSid, player->frameSid })
        reply.writeInt(number);
    reply.writeShort(player->part<TitlesState>().worn);
    reply.writeByte(player->level);
    reply.writeByte(Sea::isProtected(*player));
}

// The owner of the fleet that guards the player's home; empty for none.
std::string guardOf(const PlayerState& player)
{
    auto guest = std::ranges::find(player.voyages, player.coverFleet, &VoyageState::id);
    return player.coverFleet && guest != player.voyages.end() && guest->stays ? guest->owner : std::string();
}

// Whether the other player's alliance is among the enemies that the player's own alliance has named.
bool isHostile(Visit& visit, const PlayerState& other)
{
    AlliancesState& alliances = visit.realm().part<AlliancesState>();
    const AllianceState* own = alliances.of(visit.player().id);
    const AllianceState* others = alliances.of(other.id);
    return own && others && own->enemies.contains(others->id);
}

// Answers with the scout's report, written like a mail.
void scout(Visit& visit)
{
    constexpr int command = FleetRequest::Scout, minutesAnHour = 60, isRead = 1;
    int cell = visit.request.readInt();
    int number = visit.request.readInt();
    if (!isSigned(engine::formatText("%d%d%d", command, cell, number), visit.request.readUtf()) || !Sea::isOnMap(cell))
        throw Refusal("connect server error");
    const PlayerState* owner = seaOf(visit).playerOn(cell);
    int island = owner ? 0 : Sea::islandOn(cell);
    if (island == Sea::openWaterSid)
        throw Refusal("island_gone");
    if (owner && Sea::isProtected(*owner))
        throw Refusal("player have noFightBuff view");
    const Template* data = Catalog::shipped().find("islandFactory", island);
    int level = owner ? owner->level : data ? data->number("level") : 1;
    std::int64_t& money = visit.player().resources[PlayerState::Money];
    int cost = Catalog::shipped().rules("islandFactory").at("scoutConsume", level - 1);
    cost = std::max(cost * (100 + visit.player().bonus(AttributeId::scouting)) / 100, 0);
    if (money < cost)
        throw Refusal("not_enough_resources");
    money -= cost;
    visit.player().news.resources = true;
    note(visit.player(), Deed::Scout);

    client::IoBuffer& mail = visit.reply;
    mail.writeByte(MailType::Report);
    mail.writeInt(static_cast<int>(client::currentTimeMillis() & 0x3fffffff)); // the report's id; the server doesn't keep the report
    mail.writeInt(client::currentTimeSeconds());
    for (int value : { int(MailType::Scout), isRead, 0 })
        mail.writeByte(value);
    mail.writeShort(island);
    mail.writeUtf(owner ? owner->name : std::string());
    mail.writeShort(island);
    mail.writeInt(cell);
    Sea::Holder holder = seaOf(visit).holderOf(cell);
    if (!owner) {
        mail.writeUtf(holder.player ? holder.player->name : std::string());
        if (holder.player) {
            mail.writeInt(data ? static_cast<int>(data->fraction("resource") * minutesAnHour) : 0);
            mail.writeBoolean(isHostile(visit, *holder.player));
        }
    } else {
        mail.writeUtf(owner->name);
        for (int kind = PlayerState::Metal; kind <= PlayerState::Money; ++kind)
            mail.writeLongLong(owner->loot(kind));
    }
    const std::vector<FleetState> ships = owner ? homeFleet(*owner) : holder.fleet ? holder.fleet->fleets : Sea::garrisonOf(cell);
    mail.writeByte(static_cast<int>(ships.size()));
    for (const FleetState& ship : ships) {
        mail.writeByte(ship.slot);
        mail.writeShort(ship.sid);
        mail.writeShort(ship.count);
    }
    mail.writeUtf(owner ? guardOf(*owner) : std::string());
    const PlayerState* commander = owner ? owner : holder.player;
    mail.writeUtf(commander ? visit.realm().part<AlliancesState>().nameOf(commander->id) : std::string());
    const std::vector<int> services = commander ? BattleSide::of(*commander, {}).services : std::vector<int>();
    writeList(mail, &client::IoBuffer::writeByte, services, [&mail](int sid) { mail.writeShort(sid); });
    mail.writeInt(0);
    mail.writeShort(0);
}

void moveHome(Visit& visit, int cell)
{
    PlayerState& player = visit.player();
    int before = std::exchange(player.cell, cell);
    seaOf(visit).tellIslands({ before, cell }, visit.session.get());
    visit.reply.writeInt(cell);
}

void checkFleets(const PlayerState& player)
{
    if (std::ranges::count(player.voyages, player.cell, &VoyageState::source) > 0)
        throw Refusal("randomMoveIslandError1");
    if (!player.voyages.empty())
        throw Refusal("island_expects_others");
}

void moveAnywhere(Visit& visit)
{
    checkFleets(visit.player());
    if (!visit.player().removeProp(ItemSid::driftingOrders, 1))
        throw Refusal("prop_lack");
    moveHome(visit, seaOf(visit).findFarHome());
}

int readFreeCell(Visit& visit)
{
    checkFleets(visit.player());
    int cell = visit.request.readInt();
    if (!seaOf(visit).isFree(cell))
        throw Refusal("island_place_taken");
    return cell;
}

void moveWithProp(Visit& visit)
{
    int cell = readFreeCell(visit);
    if (!visit.player().removeProp(ItemSid::surveyOrders, 1))
        throw Refusal("prop_lack");
    moveHome(visit, cell);
}

void moveForGems(Visit& visit)
{
    int cell = readFreeCell(visit);
    const Template* prop = Catalog::shipped().find("propFactory", ItemSid::surveyOrders);
    if (!prop || !visit.player().payGems(prop->number("gemCost")))
        throw Refusal("gem_lack");
    moveHome(visit, cell);
}

void noteCell(Visit& visit)
{
    constexpr std::size_t most = 100;
    std::vector<BookmarkState>& bookmarks = visit.player().part<BookmarksState>().all;
    BookmarkState bookmark;
    bookmark.cell = visit.request.readInt();
    bookmark.name = readText(visit.request, lettersOfBookmark);
    bookmark.type = visit.request.readUnsignedByte();
    bool isKnown = std::ranges::count(bookmarks, bookmark.cell, &BookmarkState::cell) > 0;
    if (!Sea::isOnMap(bookmark.cell) || isKnown || bookmarks.size() >= most || visit.request.hasFailed())
        throw Refusal("connect server error");
    bookmarks.push_back(bookmark);
}

void changeNotes(Visit& visit)
{
    client::IoBuffer told;
    changeBookmarks(visit.player().part<BookmarksState>().all, visit.request, told);
}

void writeBookmarks(const PlayerState& player, client::IoBuffer& buffer, int)
{
    writeList(buffer, &client::IoBuffer::writeByte, player.part<BookmarksState>().all, [&](const BookmarkState& bookmark) {
        buffer.writeInt(bookmark.cell);
        buffer.writeUtf(bookmark.name);
        buffer.writeByte(bookmark.type);
    });
}

void tellMonster(Visit& visit)
{
    int cell = visit.request.readInt();
    if (!Sea::isOnMap(cell) || Sea::islandOn(cell) <= Sea::monsters)
        throw Refusal("island_gone");
    std::vector<FleetState> ships = Sea::garrisonOf(cell);
    visit.reply.writeByte(static_cast<int>(ships.size()));
    for (const FleetState& stack : ships) {
        visit.reply.writeShort(stack.sid);
        visit.reply.writeShort(stack.count);
        visit.reply.writeByte(stack.slot);
    }
    visit.reply.writeByte(static_cast<int>(ships.size()));
}

struct NoteChange {
    using enum BookmarkChange::Operation;

    bool hasName() const { return operation == Change || operation == Rename; }
    bool hasType() const { return operation == Change || operation == SetType; }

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
        buffer.writeByte(operation);
        if (hasName())
            buffer.writeUtf(name);
        if (hasType())
            buffer.writeByte(type);
    }
    void apply(std::vector<BookmarkState>& bookmarks) const
    {
        auto found = std::ranges::find(bookmarks, cell, &BookmarkState::cell);
        if (found == bookmarks.end())
            return;
        if (hasName())
            found->name = name;
        if (hasType())
            found->type = type;
        if (operation != Delete && !isMoved)
            return;
        BookmarkState bookmark = *found;
        bookmarks.erase(found);
        if (operation != Delete)
            bookmarks.insert(bookmarks.begin() + std::min<std::ptrdiff_t>(place, std::ssize(bookmarks)), bookmark);
    }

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
    std::vector<BookmarkState> bookmarks = kept;
    const int changes = request.readUnsignedByte();
    told.writeByte(changes);
    for (int i = changes; i > 0 && !request.hasFailed(); --i) {
        const NoteChange change(request);
        change.apply(bookmarks);
        change.write(told);
    }
    if (!request.hasFailed())
        kept = bookmarks;
    return !request.hasFailed();
}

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
