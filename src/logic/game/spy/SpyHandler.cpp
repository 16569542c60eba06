/*
 * Sends orders and questions about spies to the spy port and applies the replies to the spySystem.
 * A request method packs its arguments into a Command. When the answer comes, action() finds its
 * id in the answers table and calls the take method listed there, which reads the fields in the
 * order sent, updates the spies, and fires events or opens a screen. m_asker and m_spyId carry
 * over from request to answer, so one object should serve one request.
 */
#include "game/spy/SpyHandler.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/MapGrid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "game/battle/FightManager.h"
#include "game/core/Command.h"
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

// Links an action id to the method that reads its reply. The id is the command's number, except
// for a shared report, which has an id of its own.
struct SpyHandler::Answer {
    int command;
    Take take;
    // True if the answer matters only to the screen that asked; action() then drops it once that
    // screen has gone.
    bool isQuestion = false;
};

// SaveFirstTraining, CallBack and GetWork have no row, so action() ignores their replies. A new
// command whose reply matters needs a row here.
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
    // This stands before the reply is looked at, so a late question loses both its result and its
    // error message. Orders pass, because their results must reach the spySystem wherever the
    // player is.
    if (isKnown && answer->isQuestion && (!m_asker.isThere() || FightManager::isShowing()))
        return;
    if (IoBuffer* reply = event.reply()) {
        if (isKnown)
            (this->*answer->take)(spySystem::instance(), *reply);
        return;
    }
    // From here on the request has failed. requestSpyWorkState asks quietly, so its failure ends
    // here without a dialog.
    if (event.actionId() == SpyRequest::GetWork)
        return;
    tellFailure(event);
    // saveGuideStep has already set the step locally, so listeners are told that the server didn't
    // confirm it.
    if (event.actionId() == SpyRequest::SaveGuideStep)
        fire(spySystem::eventGuideNotSaved);
}

// Takes the spy's sid from the static data, whereas the orders for a single spy below take its id.
void SpyHandler::unlockOneSpy(int spySid) { order(ServerPort::spy, command(SpyRequest::Unlock).number16(spySid)); }

void SpyHandler::takeUnlocked(spySystem& spies, IoBuffer& reply)
{
    // The reply is read by the same method as the full state in takeState, not as a change to one
    // spy.
    spies.bytesRead(reply);
    toast("unlock_success");
    fire(spySystem::eventUnlocked);
}

void SpyHandler::lvUpSpyOneEquipment(int spyId, int equipmentSid)
{
    order(ServerPort::spy, command(SpyRequest::RaiseEquipment).number(spyId).number16(equipmentSid));
}

void SpyHandler::takeEquipment(spySystem& spies, IoBuffer& reply)
{
    const spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int sid = reply.readUnsignedShort();
    int level = reply.readUnsignedByte();
    // The fields are read before this test, and an unknown spy or piece changes nothing, yet the
    // events are still fired.
    if (spy)
        for (const auto& piece : spy->getTheEquipmentArray())
            if (piece->getSid() == sid)
                piece->setLevel(level);
    fire(spySystem::eventEquipment);
    fire(MainRequests::eventLevelBanner);
}

void SpyHandler::buySpyExp(int spyId) { order(ServerPort::spy, command(SpyRequest::BuyExperience).number(spyId)); }

void SpyHandler::takeExperience(spySystem& spies, IoBuffer& reply)
{
    bool hasRisen = reply.readBoolean();
    spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int level = reply.readUnsignedByte();
    int exp = reply.readInt();
    // This count belongs to the spySystem and not to the spy, so it is stored even if the spy
    // isn't found.
    spies.setCurAddCnt(reply.readUnsignedByte());
    if (spy) {
        spy->setLevel(level);
        spy->setCurExp(exp);
    }
    fire(spySystem::eventExperience);
    if (hasRisen)
        fire(MainRequests::eventLevelBanner);
}

void SpyHandler::oneSpyRank(int spyId) { order(ServerPort::spy, command(SpyRequest::RaiseRank).number(spyId)); }

void SpyHandler::takeRank(spySystem& spies, IoBuffer& reply)
{
    spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int rank = reply.readUnsignedByte();
    // The new rank can bring a skill. If the factory has none for the sid, the rank still rises
    // and the list of skills stays as it is.
    auto skill = spySkillFactory::instance()->create<spySkill>(reply.readUnsignedShort());
    if (spy) {
        spy->setRank(rank);
        if (skill)
            spy->getTheSkillArray().push_back(skill);
    }
    // The reply ends with the sid of a spy that this rank may open. One that is already unlocked
    // is left alone.
    if (spyInfo* next = spies.getOneSpyBySid(reply.readUnsignedShort()); next && next->isLocked())
        next->setIsCanUnlock(true);
    fire(spySystem::eventRank);
    fire(MainRequests::eventRankBanner);
}

void SpyHandler::changeSpyOneSkill(int spyId, int quality)
{
    order(ServerPort::spy, command(SpyRequest::ChangeSkill).number(spyId).number16(quality));
}

void SpyHandler::takeSkill(spySystem& spies, IoBuffer& reply)
{
    spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int quality = reply.readUnsignedByte();
    int sid = reply.readUnsignedShort();
    auto skill = spySkillFactory::instance()->create<spySkill>(sid);
    // Only a homing signal has this extra field in the reply. Reading it for another skill would
    // run past the fields sent.
    int seconds = sid == spySkill::HomingSignal ? reply.readInt() : 0;
    if (spy && skill) {
        // Time left means that the signal is already at work, so the new skill object takes over
        // its end and its working state.
        if (seconds > 0) {
            skill->setWorkTime(client::timeIn(seconds));
            skill->setWorkState(1);
        }
        auto& skills = spy->getTheSkillArray();
        // A spy holds one skill per quality here. With qualities 1 and 2 held, an answer of
        // quality 2 replaces the second skill, while quality 3 finds no match and is appended.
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
    order(ServerPort::spy, command(SpyRequest::Train).number(spyId).number16(trainingSid));
}

void SpyHandler::takeTraining(spySystem& spies, IoBuffer& reply)
{
    const spyInfo* spy = spies.getOneSpyById(reply.readInt());
    int sid = reply.readUnsignedShort();
    if (spy)
        for (const auto& training : spy->getTheTrainInfoArray())
            if (training->getSid() == sid)
                training->setIsTrained(true);
    // The event carries the training's sid, so that listeners can tell which training was done.
    Global::globalListenerList->changeO(nullptr, spySystem::eventTrained, make<Integer>(sid).get());
    if (!spies.getFirstTrain()) // sent together with the training, this would be lost while the connection is down
        make<SpyHandler>()->requestSaveFirstTrain();
}

void SpyHandler::requestResetTraining(int spyId) { order(ServerPort::spy, command(SpyRequest::ResetTrainings).number(spyId)); }

void SpyHandler::takeReset(spySystem& spies, IoBuffer& reply)
{
    if (const spyInfo* spy = spies.getOneSpyById(reply.readInt()))
        for (const auto& training : spy->getTheTrainInfoArray())
            training->setIsTrained(false);
    fire(spySystem::eventTrainingsReset);
}

void SpyHandler::requestSaveFirstTrain()
{
    // Set before the order goes out, so that the answer to the next training finds the flag and
    // doesn't send this again. No reply is needed to set it.
    spySystem::instance().setFirstTrain();
    order(ServerPort::spy, command(SpyRequest::SaveFirstTraining).byte(1));
}

void SpyHandler::useSpyOneSkill(int spyId, int skillSid)
{
    order(ServerPort::spy, command(SpyRequest::UseSkill).number(spyId).number16(skillSid));
}

void SpyHandler::useSpyPrecisePosSkill(int spyId, int skillSid, const std::string& name)
{
    // Same command as useSpyOneSkill with a player's name added at the end; takeUse reads both
    // answers.
    order(ServerPort::spy, command(SpyRequest::UseSkill).number(spyId).number16(skillSid).text(name));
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
    // Columns and rows count from 0 but are shown from 1: a cell in column 4 and row 7 becomes 5,
    // 8.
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
    // spyInvestigationData describes one port, so an effect elsewhere is passed over. The table
    // pairs each skill with its own setter and event, and a skill that isn't in it does nothing.
    for (const auto& effect : effects)
        if (effect.skillSid == skillSid && port.isThere(spyId)) {
            (port.*effect.setEnd)(client::timeIn(seconds));
            fire(effect.event);
        }
}

// The meaning of value depends on the skill: for one that shows a time it is the seconds left,
// otherwise it isn't used here. Assault gets no time either; its list of islands is emptied for a
// new run.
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
    // After the three common fields this answer goes on with the player who was found, so it goes
    // straight to the result screen and no skill is started.
    if (sid == spySkill::Pinpoint)
        return showFoundPlayer(reply);
    // A homing signal starts for all spies who hold it, whichever spy was named in the order.
    // Another skill starts only for the spy with this id.
    for (const auto& spy : spies.getTheSpyArray())
        if (spySkill* skill = spy->getSkillBySid(sid); skill && (spy->getTheId() == spyId || sid == spySkill::HomingSignal))
            startSkill(*skill, value);
    // A patrol also changes what the spy himself is doing, so his state is set besides that of the
    // skill.
    if (spyInfo* spy = spies.getOneSpyById(spyId); spy && sid == spySkill::Patrol)
        spy->setWorkState(spyInfo::SPY_STATE_PATROLLING);
    toast(sid == spySkill::Patrol ? "spy_patrol_success" : "use_success");
    fire(spySystem::eventSkillUsed);
    noteEffect(spyId, sid, value);
}

void SpyHandler::dispatchSpy(int cell, const std::vector<int>& spyIds)
{
    // The number of spies goes ahead of their ids in a single byte, so the list must have at most
    // 255 entries.
    Command request = command(SpyRequest::Dispatch).number(cell).byte(static_cast<int>(spyIds.size()));
    for (int id : spyIds)
        request.number(id);
    order(ServerPort::spy, request);
}

void SpyHandler::takeDispatch(spySystem& spies, IoBuffer& reply)
{
    // 10 is the size of one record: id 4, skill sid 2 and seconds 4. The sid is read although it
    // isn't used, since the seconds come after it.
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

void SpyHandler::stopPatrolOrInvestigation(int spyId) { order(ServerPort::spy, command(SpyRequest::CallBack).number(spyId)); }
// The reply isn't handled in action(), as GetWork has no row in the table.
void SpyHandler::requestSpyWorkState(int spyId) { askQuietly(ServerPort::spy, command(SpyRequest::GetWork).number(spyId)); }

void SpyHandler::releaseEnergy() { order(ServerPort::spy, command(SpyRequest::ReleaseEnergy)); }

void SpyHandler::takeReleased(spySystem&, IoBuffer&)
{
    toast("spy_energy_succes");
    fire(spySystem::eventEnergyReleased);
}

void SpyHandler::checkOneTarget(int spyId) { access(ServerPort::spy, command(SpyRequest::Investigate).number(spyId)); }

void SpyHandler::takePort(spySystem&, IoBuffer& reply)
{
    spyInvestigationData::instance().bytesReadSpyInvestigationData(&reply);
    openScreen("spyInvestigationRootScene");
}

void SpyHandler::requestFightReportList(int spyId)
{
    // The reply doesn't name the spy, so takeReports needs the id kept here to know whose reports
    // have come.
    m_spyId = spyId;
    access(ServerPort::spy, command(SpyRequest::GetReports).number(spyId));
}

void SpyHandler::takeReports(spySystem& spies, IoBuffer& reply)
{
    auto reports = make<Array>();
    for (int i = reply.limitCount(reply.readUnsignedByte(), 12); i > 0; --i)
        reports->add(spyFightReportInfo::bytesReadSpyFightReportInfo(&reply));
    // Opening the list counts as having seen the reports. The event is fired only if the mark was
    // set, so reopening the list doesn't repeat it.
    if (spyInfo* spy = spies.getOneSpyById(m_spyId); spy && spy->getIsHaveNewReport()) {
        spy->setIsHaveNewReport(false);
        fire(spySystem::eventNewReport);
    }
    openScreen("spyFightreportScene", reports.get());
}

// Shared by both report answers: the bytes are read in the same way and only the screen differs.
static void showReport(IoBuffer& reply, const char* screen)
{
    auto report = make<spyFightManager>();
    report->bytesReadSpyBattleData(&reply);
    openScreen(screen, report.get());
}

void SpyHandler::requestFightReport(int reportId, int kind)
{
    access(ServerPort::spy, command(SpyRequest::GetReport).number(reportId).byte(kind));
}
void SpyHandler::takeReport(spySystem&, IoBuffer& reply) { showReport(reply, "spyFightScene"); }

void SpyHandler::requestChatFightReport(int reportId, int kind)
{
    // The command is the same as in requestFightReport. The separate action id makes action()
    // choose takeSharedReport, and with it the chat's screen.
    access(ServerPort::spy, command(SpyRequest::GetReport).number(reportId).byte(kind), actionSharedReport);
}

void SpyHandler::takeSharedReport(spySystem&, IoBuffer& reply) { showReport(reply, "spyChatFightScene"); }

void SpyHandler::deleteFightReport(int reportId) { order(ServerPort::spy, command(SpyRequest::DeleteReport).number(reportId)); }

void SpyHandler::takeDeletion(spySystem&, IoBuffer& reply)
{
    // Nothing in the spySystem changes; the listeners get the report's id and have to drop it from
    // their own lists.
    Global::globalListenerList->changeO(nullptr, spySystem::eventReportDeleted, make<Integer>(reply.readInt()).get());
}

void SpyHandler::requestSpyAllData() { access(ServerPort::spy, command(SpyRequest::GetSpies)); }

void SpyHandler::takeState(spySystem& spies, IoBuffer& reply)
{
    spies.bytesRead(reply);
    fire(spySystem::eventState);
}

void SpyHandler::saveGuideStep(int step)
{
    // The step counts locally at once, without waiting for the server. The answer only decides
    // whether eventGuideSaved or eventGuideNotSaved is fired.
    spySystem::instance().setGuideStep(step);
    order(ServerPort::spy, command(SpyRequest::SaveGuideStep).byte(step));
}

void SpyHandler::takeGuideStep(spySystem&, IoBuffer&) { fire(spySystem::eventGuideSaved); }
