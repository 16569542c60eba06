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

int known(int stage)
{
    if (!Catalog::shipped().find("challengeFactory", stage))
        throw Refusal("not_now");
    return stage;
}

// Reads the props that the player wants to use in the fight. None is used up yet, since the request can still be refused.
std::set<int> readProps(AllianceVisit& at)
{
    std::set<int> props;
    for (int i = at.visit.request.readUnsignedByte(); i > 0; --i) {
        int sid = at.visit.request.readShort();
        auto owned = at.player.props.find(sid);
        if ((sid != ItemSid::fireSupport && sid != ItemSid::empCharge) || owned == at.player.props.end() || owned->second < 1
            || !props.insert(sid).second)
            throw Refusal("not_now");
    }
    return props;
}

void fight(Visit& visit)
{
    // Percent that `fireSupport` adds to the fleet's attack, and that `empCharge` takes from the enemy's.
    constexpr int moreAttack = 25, blindness = 30;
    AllianceVisit at(visit);
    int stage = known(visit.request.readShort());
    std::set<int> props = readProps(at);
    Deployment deployment = readDeployment(visit);
    if (deployment.fleets.empty() || !at.player.hasShips(deployment.fleets))
        throw Refusal("needFleet");
    if (Catalog::shipped().find("challengeFactory", stage)->number("limitLevel") > at.alliance.level)
        throw Refusal("not_now");
    if (progressOf(at.alliance, stage) == 0)
        throw Refusal("alliance_challenge_successed");
    if (at.player.part<DonorState>().fights >= AllianceLimits::stageFightsADay)
        throw Refusal("alliance_challenge_no_fights");
    ++at.player.part<DonorState>().fights;
    for (int sid : props)
        at.player.removeProp(sid, 1);

    StageAttack attack { at.player, stage, BattleSide::of(at.player, deployment.fleets),
        props.contains(ItemSid::empCharge) ? blindness : 0 };
    attack.fleet.moreAttack += props.contains(ItemSid::fireSupport) ? moreAttack : 0;
    Battle battle = attackStage(at.realm, at.alliance, attack, at.now);
    note(at.player, Deed::Sinking, battle.sunk(Battle::Defender));
    note(at.player, Deed::AllianceBoss);
    std::vector<RewardState> rewards = at.player.openBag(stage + rewardOffset); // experience and reputation
    visit.reply.writeBoolean(rewards[0].isRaised);
    visit.reply.writeLongLong(rewards[0].amount);
    visit.reply.writeByte(static_cast<int>(rewards[1].amount));
    battle.write(visit.reply, BattleKind::AllianceStage);
}

void tellShips(Visit& visit)
{
    AllianceVisit at(visit);
    for (int ships : shipsLeft(at.alliance, known(visit.request.readShort())))
        visit.reply.writeShort(ships);
}

void openChest(Visit& visit)
{
    AllianceVisit at(visit);
    int sid = known(visit.request.readShort());
    if (progressFor(at.alliance, sid, at.player.id) != 0)
        throw Refusal("alliance_challenge_no_chest");
    writeRewards(visit.reply, openStageChest(at.player, at.alliance.battle.stages[sid], sid));
}

void openChests(Visit& visit)
{
    AllianceVisit at(visit);
    std::vector<int> opened;
    for (int i = visit.request.readUnsignedByte(); i > 0; --i) {
        int sid = known(visit.request.readShort());
        if (progressFor(at.alliance, sid, at.player.id) == 0 && !openStageChest(at.player, at.alliance.battle.stages[sid], sid).empty())
            opened.push_back(sid);
    }
    if (opened.empty())
        throw Refusal("alliance_challenge_no_chest");
    visit.reply.writeByte(static_cast<int>(opened.size()));
    for (int sid : opened)
        visit.reply.writeShort(sid);
}

void tellWinners(Visit& visit)
{
    const std::map<int, StageState>& stages = AllianceVisit(visit).alliance.battle.stages;
    auto isFought = [](const auto& entry) { return !entry.second.fights.empty(); };
    visit.reply.writeByte(static_cast<int>(std::ranges::count_if(stages, isFought)));
    for (const auto& [sid, stage] : stages) {
        if (stage.fights.empty())
            continue;
        const StageFightState& last = stage.fights.front();
        visit.reply.writeShort(sid);
        visit.reply.writeBoolean(last.isLast);
        if (last.isLast)
            visit.reply.writeUtf(last.player);
    }
}

// Lists the fights against a stage: the one that beat it with the points that the alliance got for it, all others with the ships that they
// sank.
void tellFights(Visit& visit)
{
    AllianceVisit at(visit);
    int sid = known(visit.request.readInt());
    auto found = at.alliance.battle.stages.find(sid);
    std::vector<StageFightState> fights = found == at.alliance.battle.stages.end() ? std::vector<StageFightState>() : found->second.fights;
    visit.reply.writeShort(sid - AllianceLimits::firstStage + 1);
    visit.reply.writeByte(static_cast<int>(fights.size()));
    for (const StageFightState& fight : fights) {
        visit.reply.writeBoolean(fight.isLast);
        if (fight.isLast)
            visit.reply.writeInt(Catalog::shipped().find("challengeFactory", sid)->number("alliancePoint"));
        else {
            visit.reply.writeFloat(static_cast<float>(fight.sunk));
            visit.reply.writeDouble(100.0 * fight.sunk / shipsOf(sid));
        }
        visit.reply.writeUtf(fight.player);
        visit.reply.writeInt(fight.at);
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
