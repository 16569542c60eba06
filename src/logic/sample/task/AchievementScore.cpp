/*
 * Fills the score from three numbers, which must be read in this order; isReceive keeps its value.
 */
#include "sample/task/AchievementScore.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"

namespace {
Delegating<AchievementScore> achievementScore("AchievementScore");
}

void AchievementScore::bytesRead(client::IoBuffer& buffer)
{
    achievementPoint = buffer.readInt();
    maxAchievementPoints = buffer.readInt();
    myAchievementRank = buffer.readInt();
}
