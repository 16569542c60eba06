/*
 * Answers the requests that alliance members make about stages: to fight one, to see its ships and
 * fights, and to open the chests of beaten ones. The handlers reach the player and his alliance
 * through `MemberRequest`, and those that take a stage from the request pass its sid through
 * `known` first. What they read from the body and write to the reply has a fixed order, so reads
 * and writes can't be swapped. The battle itself and the stage's state are left to `attackStage`
 * and the other functions of `Stages.h`. `stageCommands` binds the handlers to their requests.
 */
#include "common/AllianceLimits.h"
#include "common/FightKind.h"
#include "common/ItemSid.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/BattleCommands.h"
#include "server/alliancebattle/StageState.h"
#include "server/alliancebattle/Stages.h"
#include "server/sea/Deployment.h"
#include "server/tasks/Deeds.h"

#include <algorithm>

namespace practice {

using client::IoBuffer;

namespace {

constexpr int rewardOffset = 20000; // a stage's sid plus this number is the sid of the reward for a fight

// Returns the sid itself, so that a read from the body can be wrapped in it. Later lookups in the
// catalogue use the result of `find` without a null check and rely on this one.
int known(int stage)
{
    if (!Catalog::shipped().find("challengeFactory", stage))
        throw Refusal("not_now");
    return stage;
}

// Reads the props that the player wants to use in the fight. None is used up yet, since the request can still be refused.
std::set<int> readProps(MemberRequest& at)
{
    std::set<int> props;
    for (int i = at.request.body.readUnsignedByte(); i > 0; --i) {
        int sid = at.request.body.readShort();
        // `insert` comes last and gives false for a sid that is already in the set, so a prop
        // can't be named twice in one fight.
        if ((sid != ItemSid::fireSupport && sid != ItemSid::empCharge) || entryOf(at.player.props, sid) < 1 || !props.insert(sid).second)
            throw Refusal("not_now");
    }
    return props;
}

void fight(CommandRequest& request)
{
    // Percent that `fireSupport` adds to the fleet's attack, and that `empCharge` takes from the enemy's.
    constexpr int moreAttack = 25, blindness = 30;
    MemberRequest at(request);
    int stage = known(request.body.readShort());
    std::set<int> props = readProps(at);
    Deployment deployment = readDeployment(request);
    checkShips(at.player, deployment.fleets);
    if (Catalog::shipped().find("challengeFactory", stage)->number("limitLevel") > at.alliance.level)
        throw Refusal("not_now");
    // Progress is rounded up, so 0 means that no ship is left, not merely that few are.
    if (progressOf(at.alliance, stage) == 0)
        throw Refusal("alliance_challenge_successed");
    if (at.player.part<DonorState>().fights >= AllianceLimits::stageFightsADay)
        throw Refusal("alliance_challenge_no_fights");
    // The refusals that this function throws itself all stand above this line, so they cost the
    // player neither a fight nor a prop.
    ++at.player.part<DonorState>().fights;
    for (int sid : props)
        at.player.removeProp(sid, 1);

    // `attackStage` takes the blindness off the enemy's attack: 30 here becomes -30 there.
    StageAttack attack { at.player, stage, BattleSide::of(at.player, deployment.fleets),
        props.contains(ItemSid::empCharge) ? blindness : 0 };
    // The prop's 25 percent come on top of what `BattleSide::of` has already set.
    attack.fleet.moreAttack += props.contains(ItemSid::fireSupport) ? moreAttack : 0;
    Battle battle = attackStage(at.realm, at.alliance, attack, at.now);
    note(at.player, Deed::Sinking, battle.sunk(Battle::Defender));
    note(at.player, Deed::AllianceBoss);
    // The reply takes the rewards by position, so the bag must hold at least two, experience
    // first.
    std::vector<RewardState> rewards = at.player.openBag(stage + rewardOffset); // experience and reputation
    request.reply.writeBoolean(rewards[0].isRaised);
    request.reply.writeLongLong(rewards[0].amount);
    request.reply.writeByte(static_cast<int>(rewards[1].amount));
    battle.write(request.reply, BattleKind::AllianceStage);
}

void tellShips(CommandRequest& request)
{
    MemberRequest at(request);
    // For a stage that the alliance hasn't touched yet, `shipsLeft` first sets up its full
    // squadrons. The reply has no count in front, so the reader must know the number of squadrons.
    for (int ships : shipsLeft(at.alliance, known(request.body.readShort())))
        request.reply.writeShort(ships);
}

void openChest(CommandRequest& request)
{
    MemberRequest at(request);
    int sid = known(request.body.readShort());
    // 0 means beaten with this player's chest still closed; an opened or missing chest gives -1,
    // and an unbeaten stage more than 0. With 0 the stage surely has an entry, so `stages[sid]`
    // below creates none.
    if (progressFor(at.alliance, sid, at.player.id) != 0)
        throw Refusal("alliance_challenge_no_chest");
    writeRewards(request.reply, openStageChest(at.player, at.alliance.battle.stages[sid], sid));
}

void openChests(CommandRequest& request)
{
    MemberRequest at(request);
    std::vector<int> opened;
    for (int i = request.body.readUnsignedByte(); i > 0; --i) {
        int sid = known(request.body.readShort());
        // Stages without a chest for the player are passed over, not refused. If a sid comes
        // twice, the first opening removes the chest, and the second finds -1.
        if (progressFor(at.alliance, sid, at.player.id) == 0 && !openStageChest(at.player, at.alliance.battle.stages[sid], sid).empty())
            opened.push_back(sid);
    }
    if (opened.empty())
        throw Refusal("alliance_challenge_no_chest");
    request.reply.writeByte(static_cast<int>(opened.size()));
    for (int sid : opened)
        request.reply.writeShort(sid);
}

void tellWinners(CommandRequest& request)
{
    const std::map<int, StageState>& stages = MemberRequest(request).alliance.battle.stages;
    auto isFought = [](const auto& entry) { return !entry.second.fights.empty(); };
    // The count goes out before the entries, so the stages are counted beforehand, by the same
    // test that the loop uses to skip.
    request.reply.writeByte(static_cast<int>(std::ranges::count_if(stages, isFought)));
    for (const auto& [sid, stage] : stages) {
        if (stage.fights.empty())
            continue;
        // The newest fight is at the front, and it alone decides whether the stage is shown as
        // beaten.
        const StageFightState& last = stage.fights.front();
        request.reply.writeShort(sid);
        request.reply.writeBoolean(last.isLast);
        if (last.isLast)
            request.reply.writeUtf(last.player);
    }
}

// Lists the fights against a stage: the one that beat it with the points that the alliance got for it, all others with the ships that they
// sank.
void tellFights(CommandRequest& request)
{
    MemberRequest at(request);
    // This request sends the sid as an int, while the other stage requests send a short.
    int sid = known(request.body.readInt());
    auto found = at.alliance.battle.stages.find(sid);
    // `find` is used so that looking at a stage doesn't create its state; without an entry, the
    // list is empty.
    std::vector<StageFightState> fights = found == at.alliance.battle.stages.end() ? std::vector<StageFightState>() : found->second.fights;
    // The reply carries the stage's number instead of its sid: `firstStage` gives 1, and
    // `firstStage` + 4 gives 5.
    request.reply.writeShort(sid - AllianceLimits::firstStage + 1);
    // `attackStage` cuts the list to 100 fights, so the count fits into a byte.
    request.reply.writeByte(static_cast<int>(fights.size()));
    for (const StageFightState& fight : fights) {
        request.reply.writeBoolean(fight.isLast);
        if (fight.isLast)
            request.reply.writeInt(Catalog::shipped().find("challengeFactory", sid)->number("alliancePoint"));
        else {
            request.reply.writeFloat(static_cast<float>(fight.sunk));
            // Percent of the full stage: 30 ships sunk out of 120 give 25. The 100.0 keeps the
            // division from dropping the fraction.
            request.reply.writeDouble(100.0 * fight.sunk / shipsOf(sid));
        }
        request.reply.writeUtf(fight.player);
        request.reply.writeInt(fight.at);
    }
}

} // namespace

Commands stageCommands()
{
    return {
        { { ServerPort::stage, StageRequest::Fight }, fight },
        { { ServerPort::stage, StageRequest::GetShips }, tellShips },
        { { ServerPort::stage, StageRequest::OpenChest }, openChest },
        { { ServerPort::stage, StageRequest::OpenChests }, openChests },
        { { ServerPort::alliance, AllianceRequest::GetStageWinners }, tellWinners },
        { { ServerPort::alliance, AllianceRequest::GetStageFights }, tellFights },
    };
}

} // namespace practice
