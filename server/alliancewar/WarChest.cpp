// Material, buildings and the shop of an alliance: members donate material for its wars, and get points for the shop.

#include "server/alliancewar/WarChest.h"

#include "common/ClientPort.h"
#include "common/OpeningLevels.h"
#include "common/Pushes.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancewar/Hegemony.h"
#include "server/alliancewar/WarChestState.h"
#include "server/player/PlayerJson.h"
#include "server/shop/ShopOffers.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

template <class Archive> void fields(WarBuildingState& building, Archive field)
{
    field("level", building.level);
    field("points", building.points);
}

template <class Archive> void fields(WarDonorState& donor, Archive field) { field("given", donor.given); }

template <class Archive> void fields(WarChestState& chest, Archive field)
{
    field("material", chest.material);
    field("points", chest.points);
    field("buildings", chest.buildings);
    field("donors", chest.donors);
}

// The day and the time of the next donation are stored with the chests, so that a restored state
// knows which day's lists are already emptied.
template <class Archive> void fields(WarChestsState& chests, Archive field)
{
    field("all", chests.all);
    field("day", chests.day);
    field("nextAt", chests.nextAt);
}

template <class Archive> void fields(WarShareState& share, Archive field)
{
    field("day", share.day);
    field("donations", share.donations);
    field("bought", share.bought);
    field("points", share.points);
}

namespace {

using client::IoBuffer;

constexpr int material = 100; // material of a donation, which also brings as many points for the buildings
// Sent in place of a donor's points when he is taken off the lists, see forgetDonor.
constexpr int gone = -1;

struct Good {
    int sid;
    int price;
    int limit; // how many a player can buy in a day
};
// Both writeShop and exchange use this table, so the prices and limits that a player sees are
// those applied. The first entry means that good 902 costs 4 points and can be bought 20 times a
// day.
constexpr Good goods[] = { { 902, 4, 20 }, { 2021, 30, 5 }, { 2009, 40, 5 }, { 2022, 80, 3 }, { 4002, 120, 2 }, { 4003, 400, 1 } };

// Gem prices of the day's donations in turn, read from the catalog once. The list's length is also
// the number of donations a player can make in a day.
const std::vector<int>& prices()
{
    static const std::vector<int> gems = Catalog::shipped().rules("allianceWar").list("donateGems");
    return gems;
}

// A member whom the realm doesn't find is still written, with an empty name, level 1 and score 0,
// so that the entry keeps its layout. The points are a sum, a single donation or gone, depending
// on the caller.
void writeDonor(IoBuffer& buffer, const RealmState& realm, const MemberState& member, int points)
{
    const PlayerState* player = realm.find(member.id);
    buffer.writeInt(member.id);
    buffer.writeUtf(player ? player->name : "");
    buffer.writeByte(member.office);
    buffer.writeByte(player ? player->level : 1);
    buffer.writeInt(player ? player->fightScore : 0);
    buffer.writeInt(points);
}

template <class Write> void tellMembers(RealmState& realm, const AllianceState& alliance, int type, Write write, int now)
{
    AllianceNews(realm, alliance, now).tellAll(pushOf(ClientPort::allianceWar, type, write));
}

// Sends the chest's totals, not the change, so it has to be called after the amounts have been
// altered.
void tellAmounts(RealmState& realm, const AllianceState& alliance, int now)
{
    const WarChestState& chest = chestOf(realm, alliance);
    tellMembers(
        realm, alliance, AllianceWarPush::Chest,
        [&chest](IoBuffer& push) {
            push.writeLongLong(chest.material);
            push.writeLongLong(chest.points);
        },
        now);
}

// Books one donation for the alliance, whether a player made it or the server did for one of its
// own members. Gems and shop points aren't touched here; donate deals with them.
void count(RealmState& realm, const AllianceState& alliance, const MemberState& member, int now)
{
    WarChestState& chest = chestOf(realm, alliance);
    // Has to be asked before the material goes up. Compared with the answer afterwards, it shows
    // whether this very donation made enrolment possible.
    const bool couldEnrol = canEnrol(realm, alliance);
    chest.material += material;
    chest.points += material;
    // One donation counts in each period's sum at once. The first one creates the donor's entry.
    for (int& given : chest.donors[member.id].given)
        given += material;
    tellAmounts(realm, alliance, now);
    // Sends this donation's amount alone, unlike the donor lists of writeOwn, which hold sums.
    tellMembers(
        realm, alliance, AllianceWarPush::Donor, [&](IoBuffer& push) { writeDonor(push, realm, member, material); }, now);
    // Only the change from no to yes is told, so later donations don't repeat the news.
    if (!couldEnrol && canEnrol(realm, alliance))
        tellThatItCan(realm, alliance, now);
}

void writeShop(const PlayerState& player, IoBuffer& buffer)
{
    buffer.writeShort(static_cast<int>(std::size(goods)));
    for (const Good& good : goods) {
        buffer.writeShort(good.sid);
        buffer.writeInt(good.price);
        buffer.writeShort(good.limit);
        // The player is const here, so the number bought is read with entryOf, which adds no
        // entry.
        buffer.writeShort(entryOf(player.part<WarShareState>().bought, good.sid));
    }
}

// Writes the chest as one member sees it: the alliance's amounts, his own points and donations, a
// donor list for each period, and the shop. The leading true is the counterpart of the false that
// writeChest sends to a player without an alliance.
void writeOwn(IoBuffer& buffer, RealmState& realm, const AllianceState& alliance, const PlayerState& player)
{
    const WarChestState& chest = chestOf(realm, alliance);
    buffer.writeBoolean(true);
    buffer.writeLongLong(chest.material);
    buffer.writeLongLong(chest.points);
    buffer.writeInt(player.part<WarShareState>().points);
    buffer.writeByte(player.part<WarShareState>().donations);
    for (std::size_t period = 0; period < std::tuple_size_v<decltype(WarDonorState::given)>; ++period) {
        std::vector<std::pair<const MemberState*, int>> donors;
        // Goes through the members rather than the donors, so only present members are listed, in
        // the alliance's order. Those with nothing in the period are left out.
        for (const MemberState& member : alliance.members)
            if (auto donor = chest.donors.find(member.id); donor != chest.donors.end() && donor->second.given[period] > 0)
                donors.emplace_back(&member, donor->second.given[period]);
        buffer.writeShort(static_cast<int>(donors.size()));
        for (auto [member, points] : donors)
            writeDonor(buffer, realm, *member, points);
    }
    writeShop(player, buffer);
}

// Empties the day's list of donors, and with a new week or month also the list of that time.
void beginDay(WarChestsState& chests, int now)
{
    // The old day is needed below for the comparison of weeks and months, so it is read before
    // chests.day is overwritten.
    int day = dayOf(now), before = chests.day;
    // Makes repeated calls on the same day harmless, as both the realm and each player's new day
    // call this.
    if (day <= before)
        return;
    chests.day = day;
    // In the order of the periods in given. A new week within the same month gives true, true,
    // false, so the month's sums stay. Comparing with the stored day also works if several days
    // have passed. Entries of given after the third aren't emptied and go on growing.
    const bool isOver[] { true, weekOfDay(day) != weekOfDay(before), monthOfDay(day) != monthOfDay(before) };
    for (auto& [id, chest] : chests.all)
        for (auto& [player, donor] : chest.donors)
            for (std::size_t period = 0; period < std::size(isOver); ++period)
                if (isOver[period])
                    donor.given[period] = 0;
}

// Lets the player donate and buy anew. If he is playing, his game gets the new numbers and lists.
void beginDay(PlayerState& player, int now)
{
    WarShareState& share = player.part<WarShareState>();
    // Stores the new day and compares the old one in one step, so the rest runs once a day.
    if (std::exchange(share.day, dayOf(now)) == dayOf(now))
        return;
    share.donations = 0;
    share.bought.clear();
    if (const AllianceState* alliance = player.realm ? player.realm->part<AlliancesState>().of(player.id) : nullptr) {
        // The realm may not have begun its day yet. Without this call the player could be sent
        // yesterday's donors.
        beginDay(player.realm->part<WarChestsState>(), now);
        tellChest(*player.realm, *alliance, player);
    }
}

constexpr int pause = 180; // seconds between the donations of members whom the server plays

// Donates for one of the members whom the server plays, each time for another one.
void donateForOne(RealmState& realm, const AllianceState& alliance, int now)
{
    std::vector<const MemberState*> own;
    for (const MemberState& member : alliance.members)
        if (const PlayerState* player = realm.find(member.id); player && player->past == Past::Stranger)
            own.push_back(&member);
    // The time picks the member: at 1800 seconds 1800 / 180 is 10, which for three members gives
    // place 1, and 180 seconds later place 2. The check for an empty list also prevents a division
    // by zero.
    if (!own.empty())
        count(realm, alliance, *own[static_cast<std::size_t>(now / pause) % own.size()], now);
}

// The new day is handled before the pause is checked, so that it doesn't wait for the next
// donation.
void live(RealmState& realm, int now)
{
    WarChestsState& chests = realm.part<WarChestsState>();
    beginDay(chests, now);
    if (chests.nextAt > now)
        return;
    // Counted from now, not from the time that was due, so a long standstill is followed by one
    // donation and not by a series.
    chests.nextAt = now + pause;
    // Drops the chests of alliances that no longer exist. This happens here only, so such a chest
    // can stay until the next donation is due.
    std::erase_if(chests.all, [&](const auto& chest) { return !realm.part<AlliancesState>().all.contains(chest.first); });
    for (const auto& [id, alliance] : realm.part<AlliancesState>().all)
        if (!alliance.isLedByServer && alliance.level >= OpeningLevels::allianceForWars)
            donateForOne(realm, alliance, now);
}

// Takes gems and gives points to two sides: shop points to the player, material and building
// points to the alliance through count.
void donate(CommandRequest& request)
{
    MemberRequest at(request);
    constexpr int points[] = { 20, 30, 45, 70, 120 }; // points for the alliance's shop, for each donation of the day in turn
    if (at.alliance.level < OpeningLevels::allianceForWars)
        throw Refusal("not_now");
    WarShareState& share = at.player.part<WarShareState>();
    // The donations already made today, and so the place of this one in the price list, counted
    // from 0.
    auto number = static_cast<std::size_t>(share.donations);
    if (number >= prices().size())
        throw Refusal("alliance_MaterialCollection_Limit");
    // Paid before anything is counted, so a refused payment leaves the share and the chest as they
    // were.
    at.player.payGems(prices()[number]);
    ++share.donations;
    // The third donation of the day has number 2 and brings 45 points. From the fifth on, the last
    // value of 120 is used, should the price list be longer than this one.
    share.points += points[std::min(number, std::size(points) - 1)];
    count(at.realm, at.alliance, at.member, at.now);
    note(at.player, Deed::Donation);
    at.realm.push(
        at.player, pushOf(ClientPort::allianceWar, AllianceWarPush::Points, [&](IoBuffer& push) { push.writeInt(share.points); }));
    at.realm.push(
        at.player, pushOf(ClientPort::allianceWar, AllianceWarPush::Donations, [&](IoBuffer& push) { push.writeByte(share.donations); }));
}

void exchange(CommandRequest& request)
{
    MemberRequest at(request);
    int sid = request.body.readShort();
    auto good = std::ranges::find(goods, sid, &Good::sid);
    WarShareState& share = at.player.part<WarShareState>();
    // The table is searched first, so an unknown number never reaches the limit or adds an entry
    // to bought. A good with limit 3 is refused once 3 have been bought, until beginDay clears the
    // list.
    if (good == std::end(goods) || share.bought[sid] >= good->limit)
        throw Refusal("not_now");
    if (share.points < good->price)
        throw Refusal("alliance_integral_lack");
    share.points -= good->price;
    ++share.bought[sid];
    at.player.addProp(sid, 1);
    request.reply.writeShort(sid);
    at.realm.push(
        at.player, pushOf(ClientPort::allianceWar, AllianceWarPush::Points, [&](IoBuffer& push) { push.writeInt(share.points); }));
}

// Used for the plain request and for the reply to improve, so the client reads the same layout in
// both. The points are those gathered towards the building's next level.
void writeBuildings(const MemberRequest& at)
{
    const WarChestState& chest = chestOf(at.realm, at.alliance);
    at.request.reply.writeByte(static_cast<int>(chest.buildings.size()));
    for (const auto& [sid, building] : chest.buildings) {
        at.request.reply.writeShort(sid);
        at.request.reply.writeByte(building.level);
        at.request.reply.writeInt(building.points);
    }
}

void sendBuildings(CommandRequest& request) { writeBuildings(MemberRequest(request)); }

// Puts points of the alliance into a building. What is left over at the building's highest level goes back.
void improve(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    int sid = request.body.readShort();
    int points = request.body.readInt();
    WarChestState& chest = chestOf(at.realm, at.alliance);
    const Template* data = Catalog::shipped().find("allianceWar", sid);
    // A building can't outgrow its alliance: with a general limit of 10 and an alliance of level
    // 6, it stops at 6.
    int highest = std::min(Catalog::shipped().rules("allianceWar").number("allianceBuildMaxLevel"), at.alliance.level);
    // Zero and negative numbers are refused, since a negative one would move points from the
    // building back into the chest.
    if (!data || points <= 0 || points > chest.points || chest.buildings[sid].level >= highest)
        throw Refusal("allianceWar_Technology_Point_Upgrade_Fail");
    WarBuildingState& building = chest.buildings[sid];
    int before = building.level;
    chest.points -= points;
    building.points += points;
    // The points may pay for several levels, and the need is read anew after each. If the levels
    // cost 100 and 250, a building with 40 points that gets 330 has 370, rises twice and keeps 20.
    for (int need = data->at("exp", building.level); building.level < highest && building.points >= need;
         need = data->at("exp", building.level)) {
        building.points -= need;
        ++building.level;
        at.alliance.note(
            { .type = AllianceEventState::SkillUp, .at = at.now, .player = std::to_string(sid), .info = std::to_string(building.level) });
    }
    // Points can't wait in a building at its highest level, so the rest returns to the chest and
    // the building starts from 0 when the limit rises.
    if (building.level == highest)
        chest.points += std::exchange(building.points, 0);
    writeBuildings(at);
    request.reply.writeBoolean(building.level > before);
    // Comes last, so that the members see the chest with the returned points.
    tellAmounts(at.realm, at.alliance, at.now);
}

// Tells that the older war, in which alliances bid for islands, isn't on.
void tellOlderWar(CommandRequest& request)
{
    request.reply.writeByte(0);
    request.reply.writeInt(0);
    request.reply.writeInt(0); // when the war's stage ends
    request.reply.writeBoolean(false); // whether the alliance has won an island
    request.reply.writeBoolean(false); // whether the player has enrolled for the war
}

} // namespace

// Returns the alliance's chest and fills a new one on first use, so callers needn't check for it.
// An alliance of level 5 starts with 355 material and 115 points, with its buildings listed from
// the catalog.
WarChestState& chestOf(RealmState& realm, const AllianceState& alliance)
{
    constexpr int materialALevel = 71, pointsALevel = 23; // what a new chest holds for each level of the alliance
    auto [found, isNew] = realm.part<WarChestsState>().all.try_emplace(alliance.id);
    WarChestState& chest = found->second;
    if (!isNew)
        return chest;
    chest.material = alliance.level * materialALevel;
    chest.points = alliance.level * pointsALevel;
    for (int sid : Catalog::shipped().rules("allianceWar").list("techBuildingSidArray"))
        chest.buildings[sid] = {};
    // Members whom the server plays begin with earlier donations, none of them in the current day
    // or week. The member with id 10 gets 100 for the month and 400 in the last entry.
    for (const MemberState& member : alliance.members)
        if (const PlayerState* player = realm.find(member.id); player && player->past == Past::Stranger)
            chest.donors[member.id].given = { 0, 0, member.id % 3 * material, (1 + member.id % 7) * material };
    return chest;
}

// Works on a const realm and so, unlike chestOf, makes no chest. An alliance without one counts as
// level 0.
int levelOf(const RealmState& realm, int alliance, WarBuilding building)
{
    auto chest = realm.part<WarChestsState>().all.find(alliance);
    return chest == realm.part<WarChestsState>().all.end() ? 0 : entryOf(chest->second.buildings, static_cast<int>(building)).level;
}

// Removes only the donor's entry; what he gave stays in the chest. The members are told only if
// there was an entry to remove.
void forgetDonor(RealmState& realm, const AllianceState& alliance, int playerId, int now)
{
    auto chest = realm.part<WarChestsState>().all.find(alliance.id);
    if (chest != realm.part<WarChestsState>().all.end() && chest->second.donors.erase(playerId) > 0)
        tellMembers(
            realm, alliance, AllianceWarPush::Donor, [&](IoBuffer& push) { writeDonor(push, realm, { .id = playerId }, gone); }, now);
}

void tellChest(RealmState& realm, const AllianceState& alliance, const PlayerState& member)
{
    if (!realm.isPlayed(member))
        return;
    realm.push(member, pushOf(ClientPort::news, NewsPush::WarChest, [&](IoBuffer& push) {
        // Goes ahead of the flag that writeOwn writes itself, so the push begins with two.
        push.writeBoolean(true);
        writeOwn(push, realm, alliance, member);
    }));
}

// Relies on player.realm being set, which beginDay by contrast checks.
void writeChest(const PlayerState& player, IoBuffer& buffer, int)
{
    if (const AllianceState* alliance = player.realm->part<AlliancesState>().of(player.id))
        writeOwn(buffer, *player.realm, *alliance, player);
    else
        buffer.writeBoolean(false);
}

// Each player's share is kept with the player and the chests with the realm, so each side has its
// own hook for time. The type of the player's hook selects the beginDay that takes a PlayerState.
extern const Area warChestArea {
    .name = "war chest",
    .commands = {
        { { ServerPort::allianceWar, AllianceWarRequest::Donate }, donate },
        { { ServerPort::allianceWar, AllianceWarRequest::GetBuildings }, sendBuildings },
        { { ServerPort::allianceWar, AllianceWarRequest::Improve }, improve },
        { { ServerPort::allianceWar, AllianceWarRequest::Exchange }, exchange },
        { { ServerPort::allianceWar, AllianceWarRequest::GetBiddingWar }, tellOlderWar },
    },
    .player = { .kept = kept<WarShareState>, .advance = beginDay },
    .realm = { .kept = kept<WarChestsState>,
        .advance = live,
        .nextDue = [](const RealmState& realm) { return realm.part<WarChestsState>().nextAt; } },
    .block = { { "alliance war", writeChest } },
};

} // namespace practice
