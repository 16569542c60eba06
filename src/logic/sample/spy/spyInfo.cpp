/*
 * Reads a spy's state from the buffer and works out his strength, recovery and chances to learn.
 * bytesRead replaces the equipment, skills and trainings, and the percentages and hit points are
 * computed from these lists at each call. Recovery compares the current hit points with that
 * computed maximum, so the lists must be complete before it is asked for.
 */
#include "sample/spy/spyInfo.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/OpeningLevels.h"
#include "common/SpyRules.h"
#include "game/core/Global.h"
#include "kit/ClampToInt.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"

#include <algorithm>
#include <ranges>

using namespace engine;
using client::IoBuffer;

namespace {

template <class Read> void readList(IoBuffer& buffer, int smallestRecord, Read read)
{
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), smallestRecord); i > 0; --i)
        read();
}

// Adds the item to the list, unless this client doesn't know its kind.
template <class T> void add(std::vector<Ref<T>>& list, const Ref<T>& item)
{
    if (item)
        list.push_back(item);
}

// The fraction is cut off: 15 percent of 250 is 37.
int shareOf(int value, int percent) { return static_cast<int>(static_cast<float>(value) * (static_cast<float>(percent) / 100)); }

} // namespace

Ref<spyInfo> spyInfo::bytesReadspyInfo(IoBuffer* buffer)
{
    auto known = spySystemFactory::instance()->create<spyInfo>(buffer->readUnsignedShort());
    // An unknown spy's record must still be read to its end, or the next one would start at the
    // wrong byte. A blank spy takes it, and the caller gets null.
    Ref<spyInfo> spy = known ? known : make<spyInfo>();
    spy->bytesRead(buffer);
    return known;
}

void spyInfo::bytesRead(IoBuffer* buffer)
{
    m_theId = buffer->readInt();
    m_level = buffer->readUnsignedByte();
    m_curExp = buffer->readInt();
    m_rank = buffer->readUnsignedByte();
    m_curHP = buffer->readInt();
    m_workState = buffer->readUnsignedByte();
    setWorkSeconds(buffer->readInt());
    m_targetName = buffer->readUtf();
    m_isHaveNewReport = buffer->readBoolean();
    m_theEquipmentArray.clear();
    // A piece takes 3 bytes: two for the sid and one for the level.
    readList(*buffer, 3, [&] { add(m_theEquipmentArray, spyEquipment::bytesReadspyEquipment(buffer)); });
    m_theSkillArray.clear();
    readList(*buffer, 7, [&] { add(m_theSkillArray, spySkill::bytesReadspySkill(buffer)); });
    m_theTrainInfoArray.clear();
    for (int sid : m_trainSidArray)
        add(m_theTrainInfoArray, spySkillFactory::instance()->create<spyTrainInfo>(sid));
    readList(*buffer, 2, [&] {
        // The sid is read even if no training matches, so an unknown one is skipped cleanly.
        auto training = std::ranges::find(m_theTrainInfoArray, buffer->readShort(), [](const auto& entry) { return entry->getSid(); });
        if (training != m_theTrainInfoArray.end())
            (*training)->setIsTrained(true);
    });
    // If a single step is all that's missing, the spy is full at once. This has to come last,
    // since the maximum depends on the lists above.
    if (getStepsToRecover() == 1)
        recover();
}

// Turns a remaining time into a point in time; 0 means that no work is running.
void spyInfo::setWorkSeconds(int seconds) { m_workTime = seconds > 0 ? client::timeIn(seconds, client::currentRectifiedTimeSeconds()) : 0; }

spySkill* spyInfo::getSkillBySid(int sid) const { return findIn(m_theSkillArray, sid, &spySkill::getSid); }

spySkill* spyInfo::getSkillByQuality(int quality) const { return findIn(m_theSkillArray, quality, &spySkill::getQuality); }

int spyInfo::getOwnValue(SpyStat stat, int level, int rank) const
{
    const std::vector<int>* byLevel[] { &m_hpLvArray, &m_attackLvArray, &m_speedLvArray };
    // Both arrays of lists must keep the order of SpyStat, whose number picks the list.
    const std::vector<int>* byRank[] { &m_rankHpArray, &m_rankAttackArray, &m_rankSpeedArray };
    auto place = static_cast<int>(stat);
    return Global::valueAtIndex(*byLevel[place], level) + Global::valueForLevel(*byRank[place], rank);
}

int spyInfo::getEquipmentValue(SpyStat stat) const
{
    int sum = 0;
    for (const auto& piece : m_theEquipmentArray)
        sum += piece->getValue(stat);
    return sum;
}

int spyInfo::getPercent(SpyStat stat) const
{
    spySkill* skill = getSkillBySid(spySkill::Treatment);
    int percent = skill ? Global::costAtIndex(skill->getValueArray(), static_cast<int>(stat)) : 0;
    for (const auto& training : getTrained())
        percent += training->getValue(stat);
    return percent;
}

int spyInfo::getSuitcasePercent() const
{
    spySkill* skill = getSkillBySid(spySkill::Suitcase);
    // The suitcase counts only while it is working.
    return skill && skill->isWorking() ? Global::costAtIndex(skill->getValueArray(), 0) : 0;
}

int spyInfo::getGainExp(int level, int rank) const
{
    return Global::valueAtIndex(m_expGainLvArray, level) + Global::valueForLevel(m_rankExpGainArray, rank);
}

int spyInfo::getHpWithSkillBuff() const
{
    int strength = getValue(SpyStat::Hp);
    // The suitcase raises only the equipment's part. With strength 1000, 10 percent, equipment 200
    // and suitcase 50 percent, the sum is 1000 + 100 + 100 = 1200.
    return strength + shareOf(strength, getPercent(SpyStat::Hp)) + shareOf(getEquipmentValue(SpyStat::Hp), getSuitcasePercent());
}

// A step of recovery brings a hundredth of all hit points.
int spyInfo::getRecoveryStep() const { return std::max(getHpWithSkillBuff() / SpyRules::healingSteps, 1); }

int spyInfo::getStepsToRecover() const
{
    const std::int64_t missing = std::int64_t(getHpWithSkillBuff()) - m_curHP;
    const int step = getRecoveryStep();
    // Rounds up, so a last partial step counts: 250 missing at 100 a step makes 3. The answer is 0
    // away from home, and then recover does nothing.
    return isAtHome() && missing > 0 ? clampToInt((missing + step - 1) / step) : 0;
}

void spyInfo::recover()
{
    // The minimum keeps the last step from going over the maximum.
    if (getStepsToRecover() > 0)
        m_curHP = std::min(m_curHP + getRecoveryStep(), getHpWithSkillBuff());
}

std::vector<Ref<spyTrainInfo>> spyInfo::getTrained() const
{
    auto trained = m_theTrainInfoArray | std::views::filter([](const auto& training) { return training->getIsTrained(); });
    return { trained.begin(), trained.end() };
}

bool spyInfo::IsHaveTrainingNoChoice() const
{
    constexpr std::size_t types = 3; // a spy can have one training of each type
    bool isBusy = m_workState == SPY_STATE_AT_TARGET || m_workState == SPY_STATE_PATROLLING;
    return m_rank >= OpeningLevels::spyForTraining && !isBusy && !isLocked() && getTrained().size() < types;
}

// A spy learns the patrol by himself at rank 2, and can learn one more skill at each of the ranks 4 to 6.
bool spyInfo::canLearnSkill() const
{
    constexpr std::size_t most = 4;
    constexpr int rankBefore = 3;
    std::size_t known = m_theSkillArray.size();
    // One known skill asks for rank 4, two for rank 5 and three for rank 6.
    return !isLocked() && known > 0 && known < most && m_rank >= rankBefore + static_cast<int>(known);
}
