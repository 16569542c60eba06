/*
 * Creates achievements from the server's data and works out the goal of the stage they are in. The
 * goal depends on the progress, so updateMaxValue() has to run again after each change of it.
 */
#include "sample/task/Achievement.h"

#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "parser/Factories.h"

using namespace engine;

namespace {
// These count resources, which are told in millions.
constexpr int firstInMillions = 5;
constexpr int lastInMillions = 9;
constexpr int million = 1000000;
} // namespace

Ref<Achievement> Achievement::bytesReadAchievement(client::IoBuffer* buffer)
{
    // The sid is taken from the buffer even if no achievement has it.
    Ref<Achievement> achievement = AchievementFactory::instance()->create<Achievement>(buffer->readUnsignedShort());
    check(achievement, "bad Achievement sid,the sample is NULL!");
    return achievement;
}

void Achievement::updateMaxValue()
{
    // The number of stages done is also the index of the current one: with 2 done, index 2 gives
    // the third stage's goal.
    m_maxValue = Global::valueAtIndex(m_stages->achievementCondition, m_achievementProgress);
    // Whole numbers only: 30000000 becomes 30, and 2500000 becomes 2.
    if (getSid() >= firstInMillions && getSid() <= lastInMillions)
        m_maxValue /= million;
}
