/*
 * Decodes the answers about the alliance's challenge stages and passes the results on. takeFight
 * hands a fight to FightManager, while takeShips and the two chest functions change the alliance's
 * own Challenge objects and then fire an event. takeKillers and takeFights change no stage: they
 * build new lists that go out with their event. The replies carry no field names, so each read has
 * to stay in its place.
 */
#include "game/alliancebattle/ChallengeAnswers.h"

#include "engine/base/Values.h"
#include "game/alliance/Alliance.h"
#include "game/alliancebattle/ChallengeDetailedInfo.h"
#include "game/alliancebattle/ChallengeInfo.h"
#include "game/battle/FightManager.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/RecordReader.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <set>

using namespace engine;
using client::IoBuffer;

namespace {

client::ChangeListenerList& bus() { return *Global::globalListenerList; }

std::string namesOf(const std::vector<AwardObj>& awards)
{
    std::string names;
    for (const AwardObj& award : awards)
        names += (names.empty() ? "" : ", ") + RewardLook::of(award).name + " x" + str_kit::getLongNumString(award.getNum());
    return names;
}

int countSunkDefenders(const FightManager::Events& events)
{
    constexpr int defenders = 1;
    std::set<int> stacks;
    int sunk = 0;
    // An event's fighters are noted before its target is looked up, and the set lasts for the
    // whole fight. If the first event lists stack 7 among the defenders and sinks 30 of it, and
    // the second lists nobody but sinks 12 more, the result is 42.
    for (const Ref<FightEvent>& event : events) {
        for (const Ref<Fighter>& fighter : event->getFighterArray())
            if (fighter->getTeam() == defenders)
                stacks.insert(fighter->getUid());
        if (stacks.contains(event->getTargetUid()))
            sunk += event->getNum();
    }
    return sunk;
}

// Tells how many ships a fight has sunk. They count even if the fight was lost, since they stay sunk.
std::string tellSunk(Challenge* stage, const FightManager::Events& events)
{
    constexpr int whole = 100;
    int sunk = countSunkDefenders(events);
    int all = 0;
    for (const Ref<ChallengeTroop>& troop : stage->getTroopArray())
        all += troop->getTotalNum();
    // The percentage is rounded down but is at least 1: 250 of 1000 ships give 25, and 3 of 1000
    // give 1 instead of 0. The check of `all` also prevents a division by zero.
    return sunk > 0 && all > 0 ? Global::translate("alliance_challenge_sunk", sunk, std::max(sunk * whole / all, 1)) : "";
}

// Marks the stage's chest as taken. A stage that the alliance doesn't have is skipped.
void empty(Alliance& alliance, int stage)
{
    if (Challenge* challenge = alliance.getChallenge(stage))
        challenge->setProgress(Challenge::chestTaken);
}

} // namespace

void ChallengeAnswers::takeFight(int stage, client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    // No fight will be played after a refusal, so whoever waits for its end has to be told here.
    if (!reply) {
        fire(eventOver);
        return tellFailure(event);
    }
    // The flag lies before the amount in the reply, so it is read first and applied once the award
    // exists.
    bool isRaised = reply->readBoolean();
    AwardObj experience(AwardObj::Experience, reply->readLongLong());
    experience.setExpUp(isRaised);
    AwardObj reputation(AwardObj::Honour, reply->readUnsignedByte());
    auto info = make<Dictionary>();
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(reply, *info, events);
    // These entries must be in the dictionary before init gets it. An unknown stage only leaves
    // them out; the fight is still shown.
    if (auto* challenge = ChallengeFactory::instance()->getSample<Challenge>(stage)) {
        info->set("allianceChallengePoint", make<Integer>(challenge->getAlliancePoint()));
        info->set("allianceChallengeSunk", tellSunk(challenge, events));
    }
    // The attempt counts whether the fight was won or lost, but not if the server refused it.
    Global::player->setChallengeCount(Global::player->getChallengeCount() + 1);
    FightManager::instance()->init(info, events, { experience, reputation });
}

void ChallengeAnswers::takeShips(Alliance& alliance, int stage, IoBuffer& reply)
{
    Challenge* challenge = alliance.getChallenge(stage);
    if (!challenge)
        return;
    // The reply has only bare numbers, one for each troop, so they are matched by position. The
    // order of getTroopArray has to be the server's.
    for (const Ref<ChallengeTroop>& troop : challenge->getTroopArray())
        troop->setNum(reply.readUnsignedShort());
    fire(eventShips, challenge);
}

void ChallengeAnswers::takeChest(Alliance& alliance, int stage, IoBuffer& reply)
{
    PromptManager::instance()->addMsgInstance(
        Global::translate("alliance_challenge_get_award", namesOf(AwardObj::bytesReadAwards(&reply))), 2000);
    empty(alliance, stage);
    fire(Alliance::eventChallenges);
}

void ChallengeAnswers::takeChests(Alliance& alliance, IoBuffer& reply)
{
    toast("great_receive_success");
    // All the chests are marked before the single event, so listeners see the finished state.
    for (int i = reply.limitCount(reply.readUnsignedByte(), 2); i > 0; --i)
        empty(alliance, reply.readUnsignedShort());
    fire(Alliance::eventChallenges);
}

// Reads who has finished which stage. Stages in which somebody has fought come first, and harder stages before easier ones.
void ChallengeAnswers::takeKillers(const Alliance& alliance, IoBuffer& reply)
{
    // Each stage of both lists gets an entry up front, so that those which the reply doesn't name
    // are shown too, as not fought in.
    std::vector<Ref<ChallengeInfo>> stages;
    for (const Alliance::Challenges* list : { &alliance.getChallengeArray(), &alliance.getAdvanceChallengeArray() })
        for (const Ref<Challenge>& challenge : *list)
            stages.push_back(make<ChallengeInfo>(challenge->getSid()));
    for (int i = reply.limitCount(reply.readUnsignedByte(), 3); i > 0; --i) {
        int sid = reply.readUnsignedShort();
        // The name is sent only if the flag is set. An empty name therefore means that the stage
        // has been fought in but not beaten. It is read before the sid is looked up, so that
        // skipping an unknown stage leaves the buffer at the next record.
        std::string killer = reply.readBoolean() ? reply.readUtf() : std::string();
        auto stage = std::ranges::find(stages, sid, &ChallengeInfo::getSequenceNum);
        if (stage == stages.end())
            continue;
        (*stage)->setHaveHurt(true);
        (*stage)->setKillerName(killer);
    }
    // With std::greater, true comes before false and then the higher sid first. If stages 1 and 3
    // of four have been fought in, the order is 3, 1, 4, 2.
    std::ranges::sort(
        stages, std::greater(), [](const Ref<ChallengeInfo>& stage) { return std::pair(stage->getHaveHurt(), stage->getSequenceNum()); });
    // The array is a temporary that this statement holds, so a listener that wants to keep it
    // needs its own Ref.
    bus().changeO(nullptr, eventKillers, arrayOf(stages).get());
}

void ChallengeAnswers::takeFights(IoBuffer& reply)
{
    // The title lies before the fights in the reply, though the event passes it after them.
    Ref<Integer> title = make<Integer>(reply.readUnsignedShort());
    auto fights = readRecords<ChallengeDetailedInfo>(reply, reply.readUnsignedByte());
    bus().changeOO(nullptr, eventFights, arrayOf(fights).get(), title.get());
}
