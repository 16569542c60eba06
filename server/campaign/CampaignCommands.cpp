/*
 * Answers the player's requests about the campaign's points, the rift, the ruins and the arms
 * convoys, from fights and sweeps to resets, chests and chapter buffs. A fight or sweep checks
 * that the point is open, opens the point's bag and records the win, which can move the campaign
 * on and raise buffs. Progress is kept in the player's CampaignState, which the handlers change
 * directly, and a request that breaks a rule ends in a Refusal. The table at the end ties requests
 * to handlers, and tell() pushes the buffs that have changed since it last ran.
 */
#include "server/campaign/CampaignCommands.h"

#include "common/CampaignRules.h"
#include "common/ClientPort.h"
#include "common/EnergyRules.h"
#include "common/FightKind.h"
#include "common/ItemSid.h"
#include "common/OpeningLevels.h"
#include "common/Prices.h"
#include "common/Pushes.h"
#include "common/RuinsEnemy.h"
#include "server/Area.h"
#include "server/LocalTime.h"
#include "server/campaign/CampaignBlock.h"
#include "server/campaign/CampaignState.h"
#include "server/equipment/ArmouryState.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Battle.h"
#include "server/sea/Deployment.h"
#include "server/spies/SpiesState.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <bit>

namespace practice {

// Hands over each member with its key. The reference isn't const, so an archive can fill the
// members as well as read them.
template <class Archive> void fields(ArmsConvoyState& convoy, Archive field)
{
    field("stars", convoy.stars);
    field("fights", convoy.fights);
    field("resets", convoy.resets);
}

// A new member of CampaignState has to be listed here too, or no archive sees it. The keys are
// independent of the members' names: armsConvoys goes under "convoys".
template <class Archive> void fields(CampaignState& campaign, Archive field)
{
    field("chapterBuffs", campaign.chapterBuffs);
    field("currentPoint", campaign.currentPoint);
    field("stars", campaign.stars);
    field("chests", campaign.chests);
    field("beatenPoints", campaign.beatenPoints);
    field("riftResets", campaign.riftResets);
    field("convoys", campaign.armsConvoys);
    field("ruinsEndAt", campaign.ruinsEndAt);
    field("ruinsSeed", campaign.ruinsSeed);
    field("ruinsChests", campaign.ruinsChests);
    field("ruinsFleets", campaign.ruinsFleets);
}

namespace {

// With two bits of stars for each point, 16 points fill a 32-bit int exactly, so a chapter can't
// have more.
constexpr int chapterPoints = 16;
// The 16 lowest bits, 65535: the value of beatenPoints once the points with index 0 to 15 are all
// beaten.
constexpr int allPoints = (1 << chapterPoints) - 1;
constexpr int bagOffset = 20000; // the bag with a point's rewards has the point's sid + bagOffset
constexpr int ruinsGroups = 3;

// Ties a sid to its template and hides where each kind of point keeps its stars. The template is
// held by reference, so copying a Point is cheap.
struct Point {
    int sid;
    const Template& data;

    bool isA(std::string_view kind) const { return data.kind == kind; }
    bool isConvoy() const { return isA("EQChallengePoint"); }
    // Whether a victory closes the point for a while
    bool isBeatenOnce() const { return isA("tearPoint") || isA("ruinsPoint"); }
    int chapter() const { return data.number("chapter"); }
    int index() const { return data.number("index"); }
    // Text key of the enemy's name
    std::string enemy() const
    {
        // Chapters and points share one factory, so the chapter's number serves as a sid here.
        const Template* home = Catalog::shipped().find("checkPointFactory", chapter());
        return isConvoy() ? data.text("name") : isA("ruinsPoint") || !home ? "ruinsCity" : home->text("chapterName");
    }
    int starsOf(const PlayerState& player) const
    {
        const CampaignState& campaign = player.part<CampaignState>();
        // Convoys keep their stars in a record of their own, under their sid. The other kinds
        // share the packed marks of their chapter.
        return isConvoy() ? entryOf(campaign.armsConvoys, sid).stars : campaign.starsOf(sid);
    }
};

// Looks up a sid that may come straight from a request. Since chapters and points share the
// factory, the kind must match too, or a chapter's sid would pass for a point.
const Template& find(int sid, std::initializer_list<std::string_view> kinds)
{
    const Template* found = Catalog::shipped().find("checkPointFactory", sid);
    if (!found || !std::ranges::count(kinds, found->kind))
        throw Refusal("not_now");
    return *found;
}

Point pointOf(int sid) { return { sid, find(sid, { "checkPoint", "tearPoint", "ruinsPoint", "EQChallengePoint" }) }; }

// Besides the player's level, the rift needs a level of the command centre.
bool isLevelReached(const PlayerState& player, const Point& point)
{
    if (point.isA("tearPoint") && player.commandLevel() < OpeningLevels::rift)
        return false;
    // The stricter of two levels counts: where the ruins open at 40 and the point has a levelLimit
    // of 45, the player needs 45. Ordinary points and the rift have only their levelLimit here.
    const int opensAt = point.isA("ruinsPoint") ? OpeningLevels::ruins : point.isConvoy() ? OpeningLevels::armsConvoys : 0;
    return player.level >= std::max(opensAt, point.data.number("levelLimit"));
}

// Returns why the player can't fight for the point; null if he can.
const char* obstacleTo(PlayerState& player, const Point& point)
{
    // The order of the checks decides which reason the player gets when several apply.
    CampaignState& campaign = player.part<CampaignState>();
    // A prevPoint of 0 means that nothing has to be won before. One star at the previous point is
    // enough.
    if (int before = point.data.number("prevPoint"); before && pointOf(before).starsOf(player) == 0)
        return "battle_before";
    // The lookup adds a blank record for a convoy that the player hasn't met, with 0 fights. This
    // is why the player isn't const here.
    if (point.isConvoy() && campaign.armsConvoys[point.sid].fights >= point.data.number("limitCount"))
        return "no_fights_left";
    // The shift binds tighter than the mask. With beatenPoints at 5, binary 101, the points with
    // index 0 and 2 are closed and index 1 is open.
    if (point.isBeatenOnce() && campaign.beatenPoints[point.chapter()] >> point.index() & 1)
        return "battle_won";
    return isLevelReached(player, point) ? nullptr : "level_not_enough";
}

void checkIsOpen(PlayerState& player, const Point& point)
{
    if (const char* obstacle = obstacleTo(player, point))
        throw Refusal(obstacle);
}

// Whether the storeroom for this item holds more than it has room for
bool isOverfull(const PlayerState& player, int sid)
{
    // Meant to be asked after the item has been added, so a storeroom that is exactly full isn't
    // overfull yet.
    const ArmouryState& armoury = player.part<ArmouryState>();
    const Template* data = Catalog::shipped().find("EquipmentFactory", sid);
    if (!data)
        return false;
    // All toolboxes share the last entry of rooms. A sid that doesn't occur in expProps never
    // counts as overfull.
    if (data->kind != "Equipment") // a toolbox or a material; only toolboxes need room
        return std::ranges::count(armoury.expProps, sid, &std::pair<const int, int>::second) > 0
            && static_cast<int>(armoury.expProps.size()) > armoury.rooms.back();
    // Pieces of one style share a storeroom, whatever their sid.
    const int style = data->number("style");
    const auto held
        = std::ranges::count_if(armoury.pieces, [style](const EquipmentState& piece) { return piece.data().number("style") == style; });
    // The style is a single bit whose position picks the room: style 4 gives rooms[2]. It must not
    // be 0, for which countr_zero gives 32.
    return held > armoury.rooms[static_cast<std::size_t>(std::countr_zero(static_cast<unsigned>(style)))];
}

// Takes away what doesn't fit into a full storeroom. The game warns of this before the fight.
void leaveSurplus(PlayerState& player, std::vector<RewardState>& spoils)
{
    // Goes piece by piece, since each removal changes what isOverfull() finds. With room for 10
    // and 12 held after a spoil of 4, two are removed and the spoil's amount drops to 2.
    for (RewardState& spoil : spoils)
        for (; spoil.amount > 0 && isOverfull(player, spoil.sid); --spoil.amount)
            removeEquipment(player, spoil.sid, 1);
    // Spoils that were removed completely must not appear among the rewards in the reply.
    std::erase_if(spoils, [](const RewardState& spoil) { return spoil.amount == 0; });
}

// Gives the rewards for a victory. A spy's service doubles them for a number of battles.
std::vector<RewardState> openPointBag(PlayerState& player, int point)
{
    // A doubled battle opens the bag a second time and appends the result, so the same sid can
    // stand in the list twice. The surplus is taken away only after both openings, when the
    // storerooms hold everything.
    std::vector<RewardState> rewards = player.openBag(point + bagOffset);
    if (player.part<SpiesState>().takeDoubledBattle(player))
        for (const RewardState& reward : player.openBag(point + bagOffset))
            rewards.push_back(reward);
    leaveSurplus(player, rewards);
    return rewards;
}

void spendEnergy(PlayerState& player, int points)
{
    if (player.energy < points)
        throw Refusal("energy_lack");
    // From a full store the wait for the next point begins now. Below that a wait is already
    // running, and setting the time again would make the player lose what he has waited so far.
    if (player.energy >= EnergyRules::mostPoints)
        player.energyAt = now() + EnergyRules::secondsForPoint;
    player.energy -= points;
}

// Unpacks two bits for each point: a mark of 27, binary 01 10 11, holds 3, 2 and 1 stars, together
// 6. The loop counts points instead of shifting until 0, so a mark that is negative through its
// top bit ends as well.
int sumOfStars(const PlayerState& player, int chapter)
{
    const CampaignState& campaign = player.part<CampaignState>();
    int stars = 0;
    for (int index = 0; index < chapterPoints && campaign.stars.contains(chapter); ++index)
        stars += campaign.stars.at(chapter) >> 2 * index & 3;
    return stars;
}

// A chapter's stars make its buff ready, and later stronger.
void raiseBuffs(PlayerState& player, int chapter)
{
    CampaignState& campaign = player.part<CampaignState>();
    // A buff has no entry until its first step is reached, then 0 while it waits for
    // activateBuff(), and after that the number of steps reached.
    for (const auto& [sid, data] : Catalog::shipped().all("serviceFactory")) {
        if (data.kind != "chapterService" || data.number("chapter") != chapter)
            continue;
        std::vector<int> steps = data.list("star");
        // With steps at 16, 32 and 48 stars and 35 stars won, this gives 2.
        auto reached = static_cast<int>(std::ranges::count_if(steps, [&](int stars) { return stars <= sumOfStars(player, chapter); }));
        auto known = campaign.chapterBuffs.find(sid);
        // Skips buffs without a reached step, those still waiting to be switched on, and those
        // already at the right strength, so news arises only from a change.
        if (reached == 0 || (known != campaign.chapterBuffs.end() && (known->second == 0 || known->second == reached)))
            continue;
        // A new buff starts at 0 however many steps are reached, since the player has to switch it
        // on first.
        campaign.chapterBuffs[sid] = known == campaign.chapterBuffs.end() ? 0 : reached;
        player.news.chapterBuffs.insert(sid);
    }
}

// Records a victory from a fight or a sweep. Callers open the point's bag themselves.
void keepWin(PlayerState& player, const Point& point, int stars)
{
    CampaignState& campaign = player.part<CampaignState>();
    if (point.isConvoy()) {
        // A convoy keeps its best result and counts every win against its limit. It has no part in
        // chapter marks, buffs or the campaign's current point, hence the early return.
        ArmsConvoyState& convoy = campaign.armsConvoys[point.sid];
        convoy.stars = std::max(convoy.stars, stars);
        ++convoy.fights;
        note(player, Deed::Convoy);
        return;
    }
    if (!point.isA("ruinsPoint")) // like the arms convoys, the ruins don't count as victories
        note(player, Deed::Victory);
    // A worse result never lowers the stars. For index 1 the shift is 2: a mark of 5 (one star at
    // each of two points) loses bits 2 and 3 and becomes 1, then 3 stars make it 13. The work is
    // unsigned because index 15 reaches the sign bit.
    if (stars > point.starsOf(player)) {
        int shift = 2 * point.index();
        int& mark = campaign.stars[point.chapter()];
        mark = static_cast<int>((static_cast<unsigned>(mark) & ~(3u << shift)) | static_cast<unsigned>(stars) << shift);
    }
    // Kept apart from the stars, so that a point can be opened again without losing them.
    if (point.isBeatenOnce())
        campaign.beatenPoints[point.chapter()] |= 1 << point.index();
    // Winning an older point again doesn't move the campaign, and at the last point, without a
    // nextPoint, it stays where it is.
    if (point.sid == campaign.currentPoint && point.data.number("nextPoint"))
        campaign.currentPoint = point.data.number("nextPoint");
    // Has to follow the change of the stars, which it adds up.
    raiseBuffs(player, point.chapter());
    checkTasks(player);
}

// Makes the chest of a chapter in the ruins ready once all points are beaten. Returns whether it became ready now.
bool isChestReady(PlayerState& player, int chapter)
{
    CampaignState& campaign = player.part<CampaignState>();
    // The chest is entered only when all 16 bits are set. emplace() leaves an existing entry
    // alone, so a chest already opened (2) doesn't become ready again, and the answer is true just
    // once in a period.
    return campaign.beatenPoints[chapter] == allPoints && campaign.ruinsChests.emplace(chapter, 1).second;
}

// Answers a fight of the campaign. It costs the player no ships.
void answerFight(CommandRequest& request, const Point& point, const Battle& battle, int kind)
{
    PlayerState& player = request.player();
    // Sunk ships count even when the player loses.
    note(player, Deed::Sinking, battle.sunk(Battle::Defender));
    request.reply.writeShort(point.sid);
    request.reply.writeByte(battle.stars());
    // A defeat brings no rewards and costs no energy. The reply then goes straight from the stars
    // to the battle.
    if (battle.stars() > 0) {
        if (!point.isConvoy())
            spendEnergy(player, 1);
        writeRewards(request.reply, openPointBag(player, point.sid));
        keepWin(player, point, battle.stars());
    }
    battle.write(request.reply, kind);
}

unsigned seedOfNow() { return static_cast<unsigned>(now()); }

void fight(CommandRequest& request)
{
    Point point = pointOf(request.body.readShort());
    PlayerState& player = request.player();
    // The ruins are fought with several groups of fleets, which fightRuins() handles.
    if (point.isA("ruinsPoint"))
        throw Refusal("not_now");
    checkIsOpen(player, point);
    // Checked before the battle, because answerFight() takes the energy only after a victory.
    if (player.energy < 1 && !point.isConvoy())
        throw Refusal("energy_lack");
    Deployment deployment = readDeployment(request);
    checkShips(player, deployment.fleets);
    // The enemy has a single fleet, and the player's own level if the point has no levelLimit.
    Battle battle(BattleSide::of(player, deployment.fleets),
        { point.enemy(), point.data.number("levelLimit", player.level), { BattleSide::troops(point.data.list("troopArray")) }, {} },
        seedOfNow());
    answerFight(request, point, battle, BattleKind::Campaign);
}

// The seed that draws the enemy's fleets for a point of the ruins
int seedOf(const PlayerState& player, int point) { return player.part<CampaignState>().ruinsSeed + point; }

void tellSeed(CommandRequest& request)
{
    int sid = request.body.readShort();
    // Called only to refuse a sid that isn't a point of the ruins.
    find(sid, { "ruinsPoint" });
    request.reply.writeInt(seedOf(request.player(), sid));
}

// Draws from the seed that tellSeed() sends. As the seed stays the same for the whole period,
// fights and sweeps at a point meet the same fleets.
std::vector<BattleSide::Fleet> ruinsEnemy(const PlayerState& player, const Point& point)
{
    std::vector<BattleSide::Fleet> fleets;
    for (const RuinsEnemy::Group& group :
        RuinsEnemy::draw(point.data.list("troopArray"), point.data.number("group"), seedOf(player, point.sid))) {
        BattleSide::Fleet& fleet = fleets.emplace_back();
        // Places count from 1 in the draw and from 0 in a fleet, so place 1 becomes 0.
        for (const RuinsEnemy::Stack& stack : group)
            fleet.push_back({ stack.place - 1, stack.ship, stack.number, stack.attack, stack.life });
    }
    return fleets;
}

using RuinsFleets = std::map<int, std::vector<FleetState>>;

// Fights for a point of the ruins. The player can send the same fleets again with fightRuinsAgain().
void fightRuins(CommandRequest& request, int sid, const RuinsFleets& fleets)
{
    Point point { sid, find(sid, { "ruinsPoint" }) };
    PlayerState& player = request.player();
    checkIsOpen(player, point);
    if (player.energy < 1)
        throw Refusal("energy_lack");
    std::vector<FleetState> all;
    // Takes over the player's side without ships, then fills in only the groups that have some. An
    // empty group doesn't count as a fleet in the battle.
    BattleSide own = BattleSide::of(player, {});
    own.fleets.clear();
    for (const auto& [group, fleet] : fleets) {
        all.insert(all.end(), fleet.begin(), fleet.end());
        if (!fleet.empty())
            own.fleets.push_back(BattleSide::ships(fleet));
    }
    // The checks get all groups as one list, so they judge what the player sends in total.
    checkShips(player, all);
    checkSize(player, all);
    // Stored once the checks have passed but before the battle, so the fleets are remembered after
    // a defeat too. Empty groups are kept as well.
    player.part<CampaignState>().ruinsFleets = fleets;
    BattleSide enemy { point.enemy(), point.data.number("levelLimit"), ruinsEnemy(player, point), {} };
    auto counts = { own.fleets.size(), enemy.fleets.size() };
    answerFight(request, point, Battle(own, enemy, seedOfNow()), BattleKind::Ruins);
    for (std::size_t count : counts)
        request.reply.writeByte(static_cast<int>(count));
    // Has to come after answerFight(), which sets the point's bit through keepWin().
    request.reply.writeByte(isChestReady(player, point.chapter()));
}

void fightRuinsAnew(CommandRequest& request)
{
    // The body holds the number of groups, which must be 3, then the places of each group, and the
    // point's sid last. The groups are numbered from 1.
    RuinsFleets fleets;
    if (request.body.readByte() != ruinsGroups)
        throw Refusal("not_now");
    for (int group = 1; group <= ruinsGroups; ++group)
        fleets[group] = readPlaces(request.body);
    fightRuins(request, request.body.readShort(), fleets);
}

void fightRuinsAgain(CommandRequest& request)
{
    // Passes a copy, since fightRuins() assigns to the very member that these fleets come from.
    fightRuins(request, request.body.readShort(), RuinsFleets(request.player().part<CampaignState>().ruinsFleets));
}

// Sends the seconds that are left, not the time of the end.
void tellPeriod(CommandRequest& request) { request.reply.writeInt(request.player().part<CampaignState>().ruinsEndAt - now()); }

void openRuinsChest(CommandRequest& request)
{
    // This request counts the chapters of the ruins from 0, while sweepRuins() counts them from 1:
    // 0 here and 1 there both mean firstRuins.
    int chapter = request.body.readShort() + CampaignRules::firstRuins;
    std::map<int, int>& chests = request.player().part<CampaignState>().ruinsChests;
    auto chest = chests.find(chapter);
    if (chest == chests.end() || chest->second != 1)
        throw Refusal("not_now");
    // 2 marks the chest as opened, so a second request fails the check above.
    chest->second = 2;
    request.player().openBag(find(chapter, { "ruinsChapter" }).number("chest"));
}

// Counts a sweep like a victory, and all of the enemy's ships as sunk.
void keepSweep(PlayerState& player, const Point& point)
{
    // No battle is fought, so the ships are counted from the fleets that a fight would have met.
    const std::vector<BattleSide::Fleet> fleets = point.isA("ruinsPoint")
        ? ruinsEnemy(player, point)
        : std::vector<BattleSide::Fleet> { BattleSide::troops(point.data.list("troopArray")) };
    int ships = 0;
    for (const BattleSide::Fleet& fleet : fleets)
        for (const ShipStack& stack : fleet)
            ships += stack.count;
    note(player, Deed::Sinking, ships);
    // A sweep requires all stars already, so this leaves the stars alone but still counts the win
    // and closes points of the rift and the ruins.
    keepWin(player, point, CampaignRules::allStars);
}

void sweep(CommandRequest& request)
{
    Point point = pointOf(request.body.readShort());
    int times = request.body.readUnsignedByte();
    PlayerState& player = request.player();
    // A win closes a point of the rift or the ruins, so one sweep is the most there. A convoy with
    // a limitCount of 5 and 2 fights allows 3 more.
    int left = point.isBeatenOnce() ? 1
        : point.isConvoy()          ? point.data.number("limitCount") - player.part<CampaignState>().armsConvoys[point.sid].fights
                                    : CampaignRules::mostSweeps;
    checkIsOpen(player, point);
    if (times < 1 || times > left || point.starsOf(player) < CampaignRules::allStars)
        throw Refusal("not_now");
    // Checked before paySweeps(), so that no tickets or gems go into a sweep that lacks energy.
    if (player.energy < times && !point.isConvoy())
        throw Refusal("energy_lack");
    paySweeps(player, times);
    if (!point.isConvoy())
        spendEnergy(player, times);
    request.reply.writeShort(point.sid);
    request.reply.writeByte(times);
    // Each sweep opens its own bag, and the reply lists the rewards sweep by sweep.
    for (int i = 0; i < times; ++i) {
        writeRewards(request.reply, openPointBag(player, point.sid));
        keepSweep(player, point);
    }
    if (point.isA("ruinsPoint"))
        request.reply.writeByte(isChestReady(player, point.chapter()));
}

void sweepChapter(CommandRequest& request, int chapter, std::string_view kind)
{
    PlayerState& player = request.player();
    std::vector<Point> points;
    // Picks the points that could be swept singly, in the catalog's order, and stops at the
    // player's energy: with 3 energy and 5 open points, the first 3 are taken.
    for (const auto& [sid, data] : Catalog::shipped().all("checkPointFactory"))
        if (Point point { sid, data }; data.kind == kind && point.chapter() == chapter && point.starsOf(player) == CampaignRules::allStars
            && !obstacleTo(player, point) && static_cast<int>(points.size()) < player.energy)
            points.push_back(point);
    if (points.empty())
        throw Refusal("no_wipe_out");
    auto times = static_cast<int>(points.size());
    paySweeps(player, times);
    spendEnergy(player, times);
    request.reply.writeShort(chapter);
    request.reply.writeByte(times);
    for (const Point& point : points) {
        // The chapter is already in the reply, so the point's index is enough here, unlike in
        // sweep().
        request.reply.writeShort(point.index());
        writeRewards(request.reply, openPointBag(player, point.sid));
        keepSweep(player, point);
    }
}

void sweepRift(CommandRequest& request) { sweepChapter(request, request.body.readShort() + CampaignRules::riftOffset, "tearPoint"); }

void sweepRuins(CommandRequest& request)
{
    // The chapters count from 1 in this request, hence the subtraction.
    int chapter = request.body.readShort() + CampaignRules::firstRuins - 1;
    sweepChapter(request, chapter, "ruinsPoint");
    request.reply.writeByte(isChestReady(request.player(), chapter));
}

// Tells which points of the rift the player has beaten, and how often he has reset them for gems.
void tellRift(CommandRequest& request)
{
    CampaignState& campaign = request.player().part<CampaignState>();
    request.reply.writeInt(campaign.beatenPoints[request.body.readUnsignedByte()]);
    request.reply.writeByte(campaign.riftResets);
}

void resetRift(CommandRequest& request)
{
    PlayerState& player = request.player();
    CampaignState& campaign = player.part<CampaignState>();
    int chapter = request.body.readUnsignedByte();
    find(chapter, { "tear" });
    // Without a beaten point there is nothing to reset, and the player would pay for nothing.
    if (campaign.beatenPoints[chapter] == 0)
        throw Refusal("battles_open");
    // One reset is allowed until CampaignState::startDay() sets the count back to 0.
    if (campaign.riftResets > 0)
        throw Refusal("not_now");
    player.payGems(Prices::riftAnew);
    ++campaign.riftResets;
    // Only the beaten bits go. The stars stay, so points with all stars can be swept again at
    // once.
    campaign.beatenPoints.erase(chapter);
}

void resetConvoy(CommandRequest& request)
{
    int sid = request.body.readShort();
    const Template& data = find(sid, { "EQChallengePoint" });
    ArmsConvoyState& convoy = request.player().part<CampaignState>().armsConvoys[sid];
    // A reset is possible only after the fights are used up.
    if (convoy.fights < data.number("limitCount"))
        throw Refusal("battles_open");
    if (convoy.resets >= data.number("resetlimitCount"))
        throw Refusal("not_now");
    // The price depends on the resets so far: the first costs entry 0 of gemCost, the second entry
    // 1. So it has to be read before the count goes up.
    request.player().payGems(data.at("gemCost", convoy.resets));
    convoy.fights = 0;
    ++convoy.resets;
    request.reply.writeShort(sid);
    request.reply.writeByte(convoy.fights);
    request.reply.writeByte(convoy.resets);
}

void openChest(CommandRequest& request)
{
    int sid = request.body.readShort();
    int chest = request.body.readUnsignedByte();
    std::vector<int> chests = find(sid, { "chapter" }).list("chest"); // in pairs: the stars that open a chest, and its bag
    PlayerState& player = request.player();
    // With the list 10, 501, 20, 502, chest 1 starts at entry 2: it needs 20 stars and gives bag
    // 502.
    auto entry = static_cast<std::size_t>(2 * chest);
    int& opened = player.part<CampaignState>().chests[sid];
    // The bounds check stands first, as the later conditions read the list and shift by the
    // chest's number.
    if (entry + 1 >= chests.size() || sumOfStars(player, sid) < chests[entry] || opened >> chest & 1)
        throw Refusal("not_now");
    opened |= 1 << chest;
    player.openBag(chests[entry + 1]);
    request.reply.writeByte(chest);
}

// Switches on a buff that a chapter's stars have made ready.
void activateBuff(CommandRequest& request)
{
    PlayerState& player = request.player();
    CampaignState& campaign = player.part<CampaignState>();
    auto buff = campaign.chapterBuffs.find(request.body.readShort());
    if (buff == campaign.chapterBuffs.end() || buff->second != 0)
        throw Refusal("not_now");
    // raiseBuffs() skips a buff at 0, so it is set to 1 first and then lifted to the steps
    // reached, say from 1 to 2. The news is noted here because raiseBuffs() notes none if one step
    // is right.
    buff->second = 1;
    player.news.chapterBuffs.insert(buff->first);
    raiseBuffs(player, Catalog::shipped().find("serviceFactory", buff->first)->number("chapter"));
}

void tell(PlayerState& player, std::vector<Push>& pushes, int)
{
    // Takes the list and leaves an empty one, so each change is pushed once. Only sids are listed;
    // the strength is read from the state.
    for (int sid : std::exchange(player.news.chapterBuffs, {}))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::ChapterBuff, [&](client::IoBuffer& push) {
            push.writeShort(sid);
            push.writeByte(player.part<CampaignState>().chapterBuffs.at(sid));
        }));
}

} // namespace

void paySweeps(PlayerState& player, int times)
{
    // Tickets go first and gems cover the rest: 5 sweeps with 3 tickets cost 3 tickets and 2 gems.
    int tickets = std::min(times, entryOf(player.props, ItemSid::sweepOrder));
    player.payGems(times - tickets);
    if (tickets > 0)
        player.removeProp(ItemSid::sweepOrder, tickets);
}

// fight() and sweep() serve several requests, because the point's own kind decides which rules
// apply. The extern is needed since a const object at namespace scope is otherwise visible only in
// its own file.
extern const Area campaignArea {
    .name = "campaign",
    .commands = {
        { { ServerPort::fleet, FleetRequest::FightPoint }, fight },
        { { ServerPort::fleet, FleetRequest::FightRift }, fight },
        { { ServerPort::fleet, FleetRequest::ResetRift }, resetRift },
        { { ServerPort::fleet, FleetRequest::GetRift }, tellRift },
        { { ServerPort::fleet, FleetRequest::FightRuins }, fightRuinsAnew },
        { { ServerPort::fleet, FleetRequest::GetRuinsSeed }, tellSeed },
        { { ServerPort::fleet, FleetRequest::GetRuinsPeriod }, tellPeriod },
        { { ServerPort::fleet, FleetRequest::FightRuinsAgain }, fightRuinsAgain },
        { { ServerPort::fleet, FleetRequest::FightConvoy }, fight },
        { { ServerPort::fleet, FleetRequest::ResetConvoy }, resetConvoy },
        { { ServerPort::fleet, FleetRequest::SweepConvoy }, sweep },
        { { ServerPort::fleet, FleetRequest::SweepPoint }, sweep },
        { { ServerPort::fleet, FleetRequest::OpenChapterChest }, openChest },
        { { ServerPort::fleet, FleetRequest::OpenRuinsChest }, openRuinsChest },
        { { ServerPort::fleet, FleetRequest::SweepRiftPoint }, sweep },
        { { ServerPort::fleet, FleetRequest::SweepRuinsPoint }, sweep },
        { { ServerPort::fleet, FleetRequest::SweepRift }, sweepRift },
        { { ServerPort::fleet, FleetRequest::SweepRuins }, sweepRuins },
        { { ServerPort::player, PlayerRequest::ActivateChapterBuff }, activateBuff },
    },
    .player = { .kept = keptBesideOwner<CampaignState> },
    .block = {
        { "campaign", writeCampaign },
        { "tear chapters", writeRift },
        { "ruins", writeRuins },
        { "chapter buffs", writeChapterBuffs },
        { "equipment chapters", writeArmsConvoys },
    },
    .tell = tell,
};

} // namespace practice
