/*
 * Takes in the server's unasked messages about the player's spies and keeps the spies' clocks
 * running. The first byte of a message picks a reader from a table, and that reader takes its
 * fields from the buffer in a fixed order, changes the spy or the spySystem, and then fires an
 * event for the listeners. A timer set in the constructor passes the present time to
 * spySystem::live, which heals and teaches the spies between messages. Both paths do nothing while
 * there is no player.
 */
#include "game/spy/SpyPort.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/Timer.h"
#include "common/Pushes.h"
#include "common/SpyRules.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/spy/spyInvestigationData.h"
#include "game/spy/spySystem.h"

#include <map>

using namespace engine;
using client::IoBuffer;

namespace {

// Takes the id from the buffer even if no spy has it. The result is null for an unknown id and for
// id 0, so callers must check it.
spyInfo* readSpy(IoBuffer& buffer) { return spySystem::instance().getOneSpyById(buffer.readInt()); }

} // namespace

SpyPort::SpyPort() { client::getTimer()->add(client::TimerEvent(this, 1, nullptr, 1000)); }

void SpyPort::onTimer(client::TimerEvent&)
{
    if (Global::player)
        spySystem::instance().live(client::currentRectifiedTimeSeconds());
}

void SpyPort::transmit(client::Connect&, IoBuffer& buffer)
{
    static const std::map<int, void (*)(IoBuffer&)> news {
        { SpyPush::Energy, readEnergy },
        { SpyPush::Growth, readGrowth },
        { SpyPush::Work, readWork },
        { SpyPush::NewReport, readReport },
        { SpyPush::EndedSkills, readEndedSkills },
        { SpyPush::FoundIsland, readAssault },
    };
    if (!Global::player)
        return;
    // A type that isn't in the table is ignored, and the rest of its message stays unread.
    if (auto found = news.find(buffer.readUnsignedByte()); found != news.end())
        found->second(buffer);
}

void SpyPort::readEnergy(IoBuffer& buffer)
{
    spySystem::instance().setCurEnergy(buffer.readInt());
    fire(spySystem::eventEnergy);
}

void SpyPort::readGrowth(IoBuffer& buffer)
{
    if (spyInfo* spy = readSpy(buffer)) {
        // The level is read in a statement of its own because C++ doesn't fix the order in which
        // arguments are evaluated. Two reads inside one call could swap level and experience.
        int level = buffer.readUnsignedByte();
        spySystem::instance().setGrowth(*spy, level, buffer.readInt());
        spy->setCurHP(buffer.readInt());
    }
    fire(spySystem::eventGrown);
}

void SpyPort::readWork(IoBuffer& buffer)
{
    // The Ref keeps the spy alive while the listeners of the events below run, since he is used
    // again after them.
    Ref<spyInfo> spy { readSpy(buffer) };
    int workState = buffer.readUnsignedByte();
    int seconds = buffer.readInt();
    if (spy) {
        spySystem::instance().setWork(*spy, workState, seconds);
        spy->setTargetName(buffer.readUtf());
    }
    fire(spySystem::eventWorkState);
    // A spy who starts his way back has left the port, so his torpedo ends and eventLeft tells
    // listeners his id.
    if (!spy || workState != spyInfo::SPY_STATE_RETURNING)
        return;
    leaveTorpedo(*spy);
    Global::globalListenerList->changeI(nullptr, spySystem::eventLeft, spy->getTheId());
}

// A torpedo doesn't go off without its spy. The player may meanwhile look at another port, whose torpedo time then stays.
void SpyPort::leaveTorpedo(spyInfo& spy)
{
    spySkill* torpedo = spy.getSkillBySid(spySkill::Torpedo);
    if (!torpedo || !torpedo->isWorking())
        return;
    // Time and state are cleared before the events are fired, so that listeners already find the
    // torpedo idle.
    torpedo->setWorkTime(0);
    torpedo->setWorkState(0);
    if (auto& port = spyInvestigationData::instance(); port.isThere(spy.getTheId())) {
        port.setSpyTorpedoTime(0);
        fire(spySystem::eventTorpedo);
    }
    fire(spySystem::eventSkillUsed);
}

void SpyPort::readReport(IoBuffer& buffer)
{
    spyInfo* spy = readSpy(buffer);
    if (!spy)
        return;
    spy->setIsHaveNewReport(true);
    fire(spySystem::eventNewReport);
}

void SpyPort::readEndedSkills(IoBuffer& buffer)
{
    constexpr int numbersInRecord = 2; // the server counts the numbers, not the records: an id and a sid for each skill
    // Rounds up to whole records: 6 numbers give 3 records, and so do 5. The loop also ends as
    // soon as the buffer reports a failure.
    for (int i = (buffer.readUnsignedByte() + 1) / numbersInRecord; i > 0 && !buffer.hasFailed(); --i) {
        spyInfo* spy = readSpy(buffer);
        // Read even for an unknown spy, or the next record would begin in the wrong place.
        int sid = buffer.readUnsignedShort();
        if (spySkill* skill = spy ? spy->getSkillBySid(sid) : nullptr) {
            skill->setWorkTime(0);
            skill->setWorkState(0);
        }
    }
    fire(spySystem::eventSkillsEnded);
}

void SpyPort::readAssault(IoBuffer& buffer)
{
    spyInfo* spy = readSpy(buffer);
    int seconds = buffer.readInt();
    int left = buffer.readUnsignedByte();
    // The island's data follows only if the flag is set.
    Ref<TargetInfo> island = buffer.readBoolean() ? spySkill::readIsland(buffer) : nullptr;
    spySkill* assault = spy ? spy->getSkillBySid(spySkill::Assault) : nullptr;
    if (!assault)
        return;
    auto& found = assault->getTheIslandArray();
    assault->setNextTime(client::timeIn(seconds, client::currentRectifiedTimeSeconds() + 1));
    assault->setRemainCnt(left);
    if (island)
        found.push_back(island);
    // The new island is added first, so that it counts here. The state is 1 while fewer than
    // mostFinds islands are found and 0 from then on.
    assault->setWorkState(found.size() < SpyRules::mostFinds);
    // A message without an island still updates the time and the remaining count, but fires no
    // event.
    if (island)
        fire(spySystem::eventIslandFound);
}
