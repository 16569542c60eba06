/*
 * Creates an achievement from the sid in a message and finds the goal of its current stage.
 */
#include "sample/task/Achievement.h"

#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "sample/Factories.h"

using namespace engine;

Ref<Achievement> Achievement::bytesReadAchievement(client::IoBuffer* buffer)
{
    Ref<Achievement> achievement = AchievementFactory::instance()->create<Achievement>(buffer->readUnsignedShort());
    check(achievement, "bad Achievement sid,the sample is NULL!");
    return achievement;
}

// The number of claimed stages is also the current stage's index: with goals 10, 50, 100 and
// progress 1, it is 50.
void Achievement::updateMaxValue() { m_maxValue = Global::valueAtIndex(stages().achievementCondition, m_achievementProgress); }
