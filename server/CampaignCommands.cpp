// The campaign: fights, sweeps and chests.

#include "client/ClientHelpers.h"
#include "server/Battle.h"
#include "server/Command.h"
#include "server/Deployment.h"

#include <algorithm>
#include <random>

namespace practice {

namespace {

constexpr int checkPointFight = 3; // kinds of battles
// At two bits a point, 16 points fill the 32 bits of a chapter's mark.
constexpr int chapterPoints = 16;
constexpr int allStars = 3;
// One of these pays for one sweep in place of a gem.
constexpr int sweepProp = 902;
// The bag of point 101, for example, has the sid 20101.
constexpr int bagOffset = 20000; // from a point's sid to that of what it brings

// Chapters and check points share one factory, so the kind is compared too; otherwise a chapter's
// sid would pass for a point.
const Template& pointOf(int sid, const char* kind)
{
    const Template* point = Catalog::shipped().find("checkPointFactory", sid);
    if (!point || point->kind != kind)
        throw Refusal("not_now");
    return *point;
}

// A chapter's stars lie in one int, two bits for each point by its index. A mark of 54, binary
// 110110, means 2 stars at index 0, 1 at index 1 and 3 at index 2. A chapter without a mark counts
// as 0, and no entry is made for it.
int starsOf(const PlayerState& player, const Template& point)
{
    auto mark = player.stars.find(point.number("chapter"));
    return mark == player.stars.end() ? 0 : mark->second >> 2 * point.number("index") & 3;
}

// What a bag holds, and sometimes one more thing.
std::vector<RewardState> openBag(PlayerState& player, int sid)
{
    static std::mt19937 random(std::random_device {}());
    const Template* bag = Catalog::shipped().find("propFactory", sid);
    // A sid without a bag brings nothing, but the request goes on.
    if (!bag)
        return {};
    std::vector<RewardState> rewards = rewardsIn(bag->text("awardArray"));
    std::vector<RewardState> chances = rewardsIn(bag->text("randomAwardArray"));
    // About every second opening adds one entry of the random list. The test for an empty list
    // comes first, since the modulo below would otherwise divide by zero.
    if (!chances.empty() && random() % 2)
        rewards.push_back(chances[random() % chances.size()]);
    // The rewards are handed over here. Callers use the returned list only to write the answer and
    // mustn't give it again.
    for (const RewardState& reward : rewards)
        player.give(reward);
    return rewards;
}

void spendEnergy(PlayerState& player, int points)
{
    if (player.energy < points)
        throw Refusal("energy_lack");
    // From a full store, the wait for new energy starts now. Below that, energyAt stays, so that
    // spending more doesn't push back a wait that is already running.
    if (player.energy >= PlayerState::mostEnergy)
        player.energyAt = client::currentTimeSeconds() + PlayerState::secondsForEnergy;
    player.energy -= points;
}

// Raises a point's stars but never lowers them, so a poorer repeat does no harm to the mark.
void keepStars(PlayerState& player, const Template& point, int sid, int stars)
{
    int shift = 2 * point.number("index");
    int& mark = player.stars[point.number("chapter")];
    // Clears the point's two bits, then sets them. With index 2 the shift is 4: a mark of 22 with
    // 3 new stars becomes 22 & ~48 = 6, then 6 | 48 = 54.
    if (stars > (mark >> shift & 3))
        mark = (mark & ~(3 << shift)) | stars << shift;
    // Winning an earlier point again doesn't move the player on, and a nextPoint of 0 leaves him
    // where he is.
    if (sid == player.currentPoint && point.number("nextPoint"))
        player.currentPoint = point.number("nextPoint");
    player.checkTasks();
}

void fight(Visit& visit)
{
    int sid = visit.request.readShort();
    const Template& point = pointOf(sid, "checkPoint");
    PlayerState& player = visit.player();
    // A prevPoint that names no template sets no condition; otherwise that point needs at least
    // one star.
    const Template* before = Catalog::shipped().find("checkPointFactory", point.number("prevPoint"));
    if (player.level < point.number("levelLimit") || (before && starsOf(player, *before) == 0))
        throw Refusal("not_now");
    // Tested before the battle, because spendEnergy runs after the ships are lost, when a refusal
    // would come too late.
    if (player.energy < 1)
        throw Refusal("energy_lack");
    Deployment deployment = readDeployment(visit);
    if (deployment.fleets.empty() || !player.hasShips(deployment.fleets))
        throw Refusal("needFleet");
    Battle battle(BattleSide::of(player, deployment.fleets), { "", point.number("levelLimit"), { BattleSide::troops(point.list("troopArray")) }, {} },
        static_cast<unsigned>(client::currentTimeSeconds()));
    // Ships are lost whatever the outcome, while energy, rewards and stars follow only from a win.
    // After a defeat the answer goes straight from 0 stars to the battle.
    player.loseShips(battle.lost(Battle::Attacker));
    visit.reply.writeShort(sid);
    visit.reply.writeByte(battle.stars());
    if (battle.stars() > 0) {
        spendEnergy(player, 1);
        writeRewards(visit.reply, openBag(player, sid + bagOffset));
        keepStars(player, point, sid, battle.stars());
    }
    battle.write(visit.reply, checkPointFight);
}

// Tickets go first and gems cover the rest: 5 sweeps with 3 tickets cost 2 gems. The gems are paid
// before the tickets are taken, so a refusal leaves the tickets in place.
void paySweeps(PlayerState& player, int times)
{
    auto owned = player.props.find(sweepProp);
    int tickets = std::min(times, owned == player.props.end() ? 0 : owned->second);
    if (!player.payGems(times - tickets))
        throw Refusal("gem_lack");
    if (tickets > 0)
        player.removeProp(sweepProp, tickets);
}

void sweep(Visit& visit)
{
    constexpr int mostTimes = 5;
    int sid = visit.request.readShort();
    const Template& point = pointOf(sid, "checkPoint");
    int times = visit.request.readUnsignedByte();
    PlayerState& player = visit.player();
    if (times < 1 || times > mostTimes || starsOf(player, point) < allStars)
        throw Refusal("not_now");
    // Tested before paySweeps, so that nobody pays for sweeps that his energy doesn't allow.
    if (player.energy < times)
        throw Refusal("energy_lack");
    paySweeps(player, times);
    spendEnergy(player, times);
    visit.reply.writeShort(sid);
    visit.reply.writeByte(times);
    for (int i = 0; i < times; ++i)
        writeRewards(visit.reply, openBag(player, sid + bagOffset));
}

void openChest(Visit& visit)
{
    int sid = visit.request.readShort();
    int chest = visit.request.readUnsignedByte();
    // The list holds pairs, the stars needed and then the bag's sid, so chest 1 uses entries 2 and
    // 3. pointOf refuses an unknown chapter before the maps below would make an entry for it.
    std::vector<int> chests = pointOf(sid, "chapter").list("chest"); // thresholds and bags
    PlayerState& player = visit.player();
    int stars = 0;
    for (int index = 0; index < chapterPoints; ++index)
        stars += player.stars[sid] >> 2 * index & 3;
    auto entry = static_cast<std::size_t>(2 * chest);
    int& opened = player.chests[sid];
    // The bounds test must stay first, since it guards both the list access and the shift by a
    // number that the client sent. Bit n of opened stands for chest n, so 5 means that chests 0
    // and 2 are open.
    if (entry + 1 >= chests.size() || stars < chests[entry] || opened >> chest & 1)
        throw Refusal("not_now");
    opened |= 1 << chest;
    openBag(player, chests[entry + 1]);
    visit.reply.writeByte(chest);
}

// A buff that a chapter's stars have made ready
void activateBuff(Visit& visit)
{
    PlayerState& player = visit.player();
    auto buff = player.chapterBuffs.find(visit.request.readShort());
    // 0 is a buff that is ready and 1 one that is active, so a second request for the same buff is
    // refused.
    if (buff == player.chapterBuffs.end() || buff->second != 0)
        throw Refusal("not_now");
    buff->second = 1;
}

} // namespace

const Commands campaignCommands { { { 1006, 2 }, fight }, { { 1006, 24 }, sweep }, { { 1006, 27 }, openChest }, { { 1010, 69 }, activateBuff } };

} // namespace practice
