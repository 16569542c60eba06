// Duels with captains. A player who beats a captain gets chips of officers.

#include "common/CampaignRules.h"
#include "common/FightKind.h"
#include "server/LocalTime.h"
#include "server/campaign/CampaignCommands.h"
#include "server/officers/OfficerCommands.h"
#include "server/officers/OfficersState.h"
#include "server/sea/Battle.h"
#include "server/sea/Deployment.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

namespace {

// Reads the sid from the request and stores it for the caller's reply. The sid comes from the
// client, and checkPointFactory can hold points of other kinds, so a point that isn't an
// OfficerChallengePoint is refused just like an unknown sid.
const Template& readDuel(CommandRequest& request, int& sid)
{
    sid = request.body.readShort();
    const Template* duel = Catalog::shipped().find("checkPointFactory", sid);
    if (!duel || duel->kind != "OfficerChallengePoint")
        throw Refusal("not_now");
    return *duel;
}

// Victories and sweeps both add to state.duels, so they share one limit.
int duelsLeft(const OfficersState& state)
{
    return Catalog::shipped().rules("GeneralsFactory").number("officerChallengeLimitCount") - state.duels;
}

// Every duel has its own bag, whose sid is the duel's plus 20000: duel 7 opens bag 20007. Each
// call opens the bag once more.
std::vector<RewardState> prizeOf(PlayerState& player, int sid)
{
    constexpr int bagOffset = 20000;
    return player.openBag(sid + bagOffset);
}

// Lets the player fight a duel. Only a victory counts towards the duels of the day.
void fight(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& state = player.part<OfficersState>();
    int sid = 0;
    const Template& duel = readDuel(request, sid);
    // A defeat doesn't raise state.duels, so the player can try again as long as one duel is left.
    if (duelsLeft(state) < 1)
        throw Refusal("no_fights_left");
    const Deployment deployment = readDeployment(request);
    checkShips(player, deployment.fleets);
    const Battle battle(BattleSide::of(player, deployment.fleets),
        { duel.text("name"), player.level, { BattleSide::troops(duel.list("troopArray")) } }, static_cast<unsigned>(now()));
    const int stars = battle.stars();
    note(player, Deed::Sinking, battle.sunk(Battle::Defender));
    // The comparison counts as 1 for a victory and as 0 for a defeat.
    state.duels += stars > 0;
    request.reply.writeShort(sid);
    request.reply.writeByte(state.duels);
    request.reply.writeByte(stars);
    if (stars > 0) {
        // Keeps the best result, because sweep() asks for it: a victory with fewer stars can't
        // take away the right to sweep.
        state.duelStars[sid] = std::max(state.duelStars[sid], stars);
        writeRewards(request.reply, prizeOf(player, sid));
    }
    battle.write(request.reply, BattleKind::Campaign);
}

// Gives the prizes of several victories without a battle, but only for a duel that the player has
// once won with all stars.
void sweep(CommandRequest& request)
{
    PlayerState& player = request.player();
    OfficersState& state = player.part<OfficersState>();
    int sid = 0;
    readDuel(request, sid);
    const int times = request.body.readUnsignedByte();
    // With 3 duels left, 4 sweeps are refused here, while 0 sweeps pass and are refused by the
    // next check.
    if (times > duelsLeft(state))
        throw Refusal("no_fights_left");
    if (times < 1 || entryOf(state.duelStars, sid) < CampaignRules::allStars)
        throw Refusal("not_now");
    paySweeps(player, times);
    state.duels += times;
    request.reply.writeShort(sid);
    request.reply.writeByte(state.duels);
    request.reply.writeByte(times);
    // The reply has one list of rewards for each sweep, as many as the number written just before.
    for (int i = 0; i < times; ++i)
        writeRewards(request.reply, prizeOf(player, sid));
}

} // namespace

Commands duelCommands()
{
    return {
        { { ServerPort::fleet, FleetRequest::FightDuel }, fight },
        { { ServerPort::fleet, FleetRequest::SweepDuel }, sweep },
    };
}

} // namespace practice
