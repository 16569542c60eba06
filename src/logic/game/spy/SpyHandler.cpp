#include "game/spy/SpyHandler.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/MapGrid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "game/battle/FightManager.h"
#include "game/core/Command.h"
#include "game/core/CommandWriter.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/main/MainRequests.h"
#include "game/spy/spyFightManager.h"
#include "game/spy/spyInvestigationData.h"
#include "game/spy/spySystem.h"
#include "sample/Factories.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// Marks the answer that brings a spy's report which was shared in the chat.
constexpr int actionSharedReport = 2633;

} // namespace

class SpyHandler::Request : public CommandWriter<Request> {
public:
    explicit Request(int command)
        : CommandWriter(command)
        , m_command(command)
    {
    }
    void order(SpyHandler& handler) const { handler.OrderSender::order(ServerPort::spy, m_buffer, m_command); }
    void ask(SpyHandler& handler) { ask(handler, m_command); }
    void ask(SpyHandler& handler, int action) { handler.access(ServerPort::spy, m_buffer, action); }
    // A failure isn't told, and touches go on meanwhile.
    void askQuietly(SpyHandler& handler) { handler.askQuietly(ServerPort::spy, m_buffer, m_command); }

private:
    int m_command;
};

struct SpyHandler::Answer {
    int command;
    Take take;
    bool isQuestion = false;
};

const SpyHandler::Answer SpyHandler::answers[] = {
    { SpyRequest::Unlock, &SpyHandler::takeUnlocked },
    { SpyRequest::RaiseEquipment, &SpyHandler::takeEquipment },
    { SpyRequest::BuyExperience, &SpyHandler::takeExperience },
    { SpyRequest::ChangeSkill, &SpyHandler::takeSkill },
    { SpyRequest::UseSkill, &SpyHandler::takeUse },
    { SpyRequest::RaiseRank, &SpyHandler::takeRank },
    { SpyRequest::Dispatch, &SpyHandler::takeDispatch },
    { SpyRequest::Investigate, &SpyHandler::takePort, true },
    { SpyRequest::GetReports, &SpyHandler::takeReports, true },
    { SpyRequest::GetReport, &SpyHandler::takeReport, true },
    { actionSharedReport, &SpyHandler::takeSharedReport, true },
    { SpyRequest::DeleteReport, &SpyHandler::takeDeletion },
    { SpyRequest::ReleaseEnergy, &SpyHandler::takeReleased },
    { SpyRequest::GetSpies, &SpyHandler::takeState, true },
    { SpyRequest::SaveGuideStep, &SpyHandler::takeGuideStep },
    { SpyRequest::Train, &SpyHandler::takeTraining },
    { SpyRequest::ResetTrainings, &SpyHandler::takeReset },
};

void SpyHandler::action(client::ActionEvent& event)
{
    const auto* answer = std::ranges::find(answers, event.actionId(), &Answer::command);
    bool isKnown = answer != std::end(answers);
    if (isKnown && answer->isQuestion && (!m_asker.isThere() || FightManager::isShowing()))
        return;
    if (IoBuffer* reply = event.reply()) {
        if (isKnown)
            (this->*answer->take)(spySystem::instance(), *reply);
        return;
    }
    if (event.actionId() == SpyRequest::GetWork)
        return;
    tellFailure(event);
    if (event.actionId() == SpyRequest::SaveGuideStep)
        fire(spySystem::eventGuideNotSaved);
}

void SpyHandler::unlockOneSpy(int spySid) { Request(SpyRequest::Unlock).number16(spySid).order(*this); }

void SpyHandler::takeUnlocked(spySystem& spies, IoBuffer& reply)
{
    spies.bytesRead(reply);
    toast("unlock_success");
    fire(spySystem::eventUnlocked);
}

void SpyHandler::lvUpSpyOneEquipment(int spyId, int equipmentSid)
{
    Request(SpyRequest::RaiseEquipment).number(spyId).number16(equipmentSid).order(*this);
}

void SpyHandler::takeEquipment(spySystem& spies, IoBuffer& reply)
{
    const spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int sid = reply.readUnsignedShort();
    int level = reply.readUnsignedByte();
    if (spy)
        for (const auto& piece : spy->getTheEquipmentArray())
            if (piece->getSid() == sid)
                piece->setLevel(level);
    fire(spySystem::eventEquipment);
    fire(MainRequests::eventLevelBanner);
}

void SpyHandler::buySpyExp(int spyId) { Request(SpyRequest::BuyExperience).number(spyId).order(*this); }

void SpyHandler::takeExperience(spySystem& spies, IoBuffer& reply)
{
    bool hasRisen = reply.readBoolean();
    spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int level = reply.readUnsignedByte();
    int exp = reply.readInt();
    spies.setCurAddCnt(reply.readUnsignedByte());
    if (spy) {
        spy->setLevel(level);
        spy->setCurExp(exp);
    }
    fire(spySystem::eventExperience);
    if (hasRisen)
        fire(MainRequests::eventLevelBanner);
}

void SpyHandler::oneSpyRank(int spyId) { Request(SpyRequest::RaiseRank).number(spyId).order(*this); }

void SpyHandler::takeRank(spySystem& spies, IoBuffer& reply)
{
    spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int rank = reply.readUnsignedByte();
    auto skill = spySkillFactory::instance()->create<spySkill>(reply.readUnsignedShort());
    if (spy) {
        spy->setRank(rank);
        if (skill)
            spy->getTheSkillArray().push_back(skill);
    }
    if (spyInfo* next = spies.getOneSpyBySid(reply.readUnsignedShort()); next && next->isLocked())
        next->setIsCanUnlock(true);
    fire(spySystem::eventRank);
    fire(MainRequests::eventRankBanner);
}

void SpyHandler::changeSpyOneSkill(int spyId, int quality)
{
    Request(SpyRequest::ChangeSkill).number(spyId).number16(quality).order(*this);
}

void SpyHandler::takeSkill(spySystem& spies, IoBuffer& reply)
{
    spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int quality = reply.readUnsignedByte();
    int sid = reply.readUnsignedShort();
    auto skill = spySkillFactory::instance()->create<spySkill>(sid);
    int seconds = sid == spySkill::HomingSignal ? reply.readInt() : 0;
    if (spy && skill) {
        if (seconds > 0) {
            skill->setWorkTime(client::timeIn(seconds));
            skill->setWorkState(1);
        }
        auto& skills = spy->getTheSkillArray();
        auto before = std::ranges::find(skills, quality, [](const auto& held) { return held->getQuality(); });
        if (before == skills.end())
            skills.push_back(skill);
        else
            *before = skill;
    }
    fire(spySystem::eventSkillChanged);
}

void SpyHandler::requestTraining(int spyId, int trainingSid)
{
    Request(SpyRequest::Train).number(spyId).number16(trainingSid).order(*this);
}

void SpyHandler::takeTraining(spySystem& spies, IoBuffer& reply)
{
    const spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int sid = reply.readUnsignedShort();
    if (spy)
        for (const auto& training : spy->getTheTrainInfoArray())
            if (training->getSid() == sid)
                training->setIsTrained(true);
    Global::globalListenerList->changeO(nullptr, spySystem::eventTrained, make<Integer>(sid).get());
    if (!spies.getFirstTrain()) // sent together with the training, this would be lost while the connection is down
        make<SpyHandler>()->requestSaveFirstTrain();
}

void SpyHandler::requestResetTraining(int spyId) { Request(SpyRequest::ResetTrainings).number(spyId).order(*this); }

void SpyHandler::takeReset(spySystem& spies, IoBuffer& reply)
{
    if (const spyInfo* spy = spies.getOneSpyById(reply.readInt()))
        for (const auto& training : spy->getTheTrainInfoArray())
            training->setIsTrained(false);
    fire(spySystem::eventTrainingsReset);
}

void SpyHandler::requestSaveFirstTrain()
{
    spySystem::instance().setFirstTrain();
    Request(SpyRequest::SaveFirstTraining).byte(1).order(*this);
}

void SpyHandler::useSpyOneSkill(int spyId, int skillSid) { Request(SpyRequest::UseSkill).number(spyId).number16(skillSid).order(*this); }

void SpyHandler::useSpyPrecisePosSkill(int spyId, int skillSid, const std::string& name)
{
    Request(SpyRequest::UseSkill).number(spyId).number16(skillSid).text(name).order(*this);
}

namespace {

void showFoundPlayer(IoBuffer& reply)
{
    auto found = make<TargetInfo>();
    found->setIsPlayer(true);
    found->setLevel(reply.readUnsignedByte());
    found->setType(reply.readUnsignedByte());
    int cell = reply.readInt();
    found->setIndex(cell);
    found->setX(MapGrid::getColByindex(cell) + 1);
    found->setY(MapGrid::getRowByindex(cell) + 1);
    found->setName(reply.readUtf());
    openScreen("SpyPrecisePosResultScene", found.get());
}

// Notes when sabotage or a torpedo ends, if the spy is at the port that the player looks at.
void noteEffect(int spyId, int skillSid, int seconds)
{
    static constexpr struct {
        int skillSid;
        void (spyInvestigationData::*setEnd)(int time);
        int event;
    } effects[] { { spySkill::Sabotage, &spyInvestigationData::setSpyDestructionTime, spySystem::eventDestruction },
        { spySkill::GreatSabotage, &spyInvestigationData::setSpyDestructionTimeAdd, spySystem::eventAdvancedDestruction },
        { spySkill::Torpedo, &spyInvestigationData::setSpyTorpedoTime, spySystem::eventTorpedo } };
    auto& port = spyInvestigationData::instance();
    for (const auto& effect : effects)
        if (effect.skillSid == skillSid && port.isThere(spyId)) {
            (port.*effect.setEnd)(client::timeIn(seconds));
            fire(effect.event);
        }
}

void startSkill(spySkill& skill, int value)
{
    bool isCounted = !skill.getIsShowTime();
    skill.setWorkState(1);
    if (skill.getSid() == spySkill::Assault)
        skill.getTheIslandArray().clear();
    else if (!isCounted)
        skill.setWorkTime(client::timeIn(value)); // not for a skill that lasts for some battles, which its service counts
}

} // namespace

void SpyHandler::takeUse(spySystem& spies, IoBuffer& reply)
{
    int spyId = reply.readInt();
    int sid = reply.readUnsignedShort();
    int value = reply.readInt();
    if (sid == spySkill::Pinpoint)
        return showFoundPlayer(reply);
    for (const auto& spy : spies.getTheSpyArray())
        if (spySkill* skill = spy->getSkillBySid(sid); skill && (spy->getTheId() == spyId || sid == spySkill::HomingSignal))
            startSkill(*skill, value);
    if (spyInfo* spy = spies.getOneSpyById(spyId); spy && sid == spySkill::Patrol)
        spy->setWorkState(spyInfo::SPY_STATE_PATROLLING);
    toast(sid == spySkill::Patrol ? "spy_patrol_success" : "use_success");
    fire(spySystem::eventSkillUsed);
    noteEffect(spyId, sid, value);
}

void SpyHandler::dispatchSpy(int cell, const std::vector<int>& spyIds)
{
    Request request(SpyRequest::Dispatch);
    request.number(cell).byte(static_cast<int>(spyIds.size()));
    for (int id : spyIds)
        request.number(id);
    request.order(*this);
}

void SpyHandler::takeDispatch(spySystem& spies, IoBuffer& reply)
{
    for (int i = reply.limitCount(reply.readUnsignedByte(), 10); i > 0; --i) {
        spyInfo* spy = spies.getOneSpyById(reply.readInt());
        reply.readUnsignedShort(); // sid of the skill with which the spy travels
        int seconds = reply.readInt();
        if (spy)
            spies.setWork(*spy, spyInfo::SPY_STATE_ARRIVING, seconds);
    }
    toast("spy_dispatch_success");
    fire(spySystem::eventDispatched);
}

void SpyHandler::stopPatrolOrInvestigation(int spyId) { Request(SpyRequest::CallBack).number(spyId).order(*this); }
void SpyHandler::requestSpyWorkState(int spyId) { Request(SpyRequest::GetWork).number(spyId).askQuietly(*this); }

void SpyHandler::releaseEnergy() { Request(SpyRequest::ReleaseEnergy).order(*this); }

void SpyHandler::takeReleased(spySystem&, IoBuffer&)
{
    toast("spy_energy_succes");
    fire(spySystem::eventEnergyReleased);
}

void SpyHandler::checkOneTarget(int spyId) { Request(SpyRequest::Investigate).number(spyId).ask(*this); }

void SpyHandler::takePort(spySystem&, IoBuffer& reply)
{
    spyInvestigationData::instance().bytesReadSpyInvestigationData(&reply);
    openScreen("spyInvestigationRootScene");
}

void SpyHandler::requestFightReportList(int spyId)
{
    m_spyId = spyId;
    Request(SpyRequest::GetReports).number(spyId).ask(*this);
}

void SpyHandler::takeReports(spySystem& spies, IoBuffer& reply)
{
    auto reports = make<Array>();
    for (int i = reply.limitCount(reply.readUnsignedByte(), 12); i > 0; --i)
        reports->add(spyFightReportInfo::bytesReadSpyFightReportInfo(&reply));
    if (spyInfo* spy = spies.getOneSpyById(m_spyId); spy && spy->getIsHaveNewReport()) {
        spy->setIsHaveNewReport(false);
        fire(spySystem::eventNewReport);
    }
    openScreen("spyFightreportScene", reports.get());
}

static void showReport(IoBuffer& reply, const char* screen)
{
    auto report = make<spyFightManager>();
    report->bytesReadSpyBattleData(&reply);
    openScreen(screen, report.get());
}

void SpyHandler::requestFightReport(int reportId, int kind) { Request(SpyRequest::GetReport).number(reportId).byte(kind).ask(*this); }
void SpyHandler::takeReport(spySystem&, IoBuffer& reply) { showReport(reply, "spyFightScene"); }

void SpyHandler::requestChatFightReport(int reportId, int kind)
{
    Request(SpyRequest::GetReport).number(reportId).byte(kind).ask(*this, actionSharedReport);
}

void SpyHandler::takeSharedReport(spySystem&, IoBuffer& reply) { showReport(reply, "spyChatFightScene"); }

void SpyHandler::deleteFightReport(int reportId) { Request(SpyRequest::DeleteReport).number(reportId).order(*this); }

void SpyHandler::takeDeletion(spySystem&, IoBuffer& reply)
{
    Global::globalListenerList->changeO(nullptr, spySystem::eventReportDeleted, make<Integer>(reply.readInt()).get());
}

void SpyHandler::requestSpyAllData() { Request(SpyRequest::GetSpies).ask(*this); }

void SpyHandler::takeState(spySystem& spies, IoBuffer& reply)
{
    spies.bytesRead(reply);
    fire(spySystem::eventState);
}

void SpyHandler::saveGuideStep(int step)
{
    spySystem::instance().setGuideStep(step);
    Request(SpyRequest::SaveGuideStep).byte(step).order(*this);
}

void SpyHandler::takeGuideStep(spySystem&, IoBuffer&) { fire(spySystem::eventGuideSaved); }
