/*
 * Lists the player's tasks, orders of the day and achievements.
 */
#include "stage/Belongings.h"

#include "common/TaskSid.h"
#include "game/task/TaskHandler.h"
#include "sample/role/Player.h"
#include "sample/task/Achievement.h"
#include "sample/task/Task.h"

static Owned tasks([](Player& player, Belongings& all) {
    // An unfinished task is listed as 0, which differs from a task that is gone.
    for (const auto& task : player.getTask())
        all["task " + std::to_string(task->getSid())] = task->isFinish();
    all["orders of the day"] = player.getCombTaskMark(TaskSid::dailySet);
    all["new orders of the day"] = player.getResetTaskCount();
    // Without a daily set there is no entry.
    if (auto* daily = TaskHandler::getDailySet())
        all["order of the day"] = daily->getCurrentTask();
    // The categories share one kind of name, told apart by sid; a category without a record is
    // passed over.
    for (int category : { 1, 2, 3 })
        if (const auto* achievements = player.getAchievementByType(category))
            for (const auto& [sid, achievement] : *achievements)
                all["achievement " + std::to_string(sid)] = achievement->getAchievementProgress();
});
