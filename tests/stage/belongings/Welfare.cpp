/*
 * Lists gifts and daily tasks, the growth plan, and the rewards for gems bought and spent. Three
 * Owned objects share the work, and each reads the player's own record.
 */
#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "game/activity/GrowUpActivity.h"
#include "sample/campaign/Accumulation.h"
#include "sample/role/LimitAward.h"
#include "sample/role/Player.h"
#include "sample/task/ActivationTask.h"

static Owned welfare([](Player& player, Belongings& all) {
    all["daily gifts taken"] = player.getDailyReawrdCount();
    all["day of the daily gift"] = player.getDailyAwardDate();
    all["activity points"] = player.getPlayerActivationValue();
    all["boxes opened"] = player.getPlayerActivationCount();
    // The tasks come in groups, but the names hold only the sid, so a task that moves to another
    // group makes no difference.
    for (const auto& tasks : player.getActivationTask())
        for (const auto& task : tasks)
            all["daily task " + std::to_string(task->getSid())] = task->getActivationTaskNumber();
    all["free draws"] = player.getFreeLottoCount();
    // A wait that is over isn't listed, whether or not its old time is still held.
    if (player.getFreeLottoTime() > client::currentTimeSeconds())
        all["wait for a free draw ends"] = player.getFreeLottoTime();
    all["energy in the galley"] = player.getIsCanGetEnergy();
    for (const auto& award : player.getLimitAward())
        all["limited gift " + std::to_string(award->getIndex())] = award->getPropSid();
});

static Owned growthPlan([](Player& player, Belongings& all) {
    const GrowUpActivity& plan = *player.getGrowUpPlan();
    all["growth plan"] = plan.getIsJoin();
    // The steps are the same for everyone, while the flags come from the player's plan. They are
    // added up, so flags 1, 1, 0 give 2.
    for (const auto& step : GrowUpActivity::growUpLevelArray)
        all["growth plan's levels"] += plan.getLevelAwardFlag(step->level);
    for (const auto& step : GrowUpActivity::growUpNumArray)
        all["growth plan's numbers"] += plan.getNumAwardFlag(step->buyerCount);
});

static Owned gems([](Player& player, Belongings& all) {
    for (const auto& step : player.getAccumulationRechargeArray()) {
        // Each step sets the same entry again, so the last step's number stays.
        all["gems bought"] = step->getCurrentNum();
        // Counts the steps whose state is zero or false: states 1, 0, 0 give 2.
        all["rewards for gems bought"] += !step->getState();
    }
    // Spending is kept apart by sid, unlike buying above.
    for (const auto& entry : player.getAccumulationConsumptionArray())
        all["gems spent, " + std::to_string(entry->getSid())] = entry->getCurrentNum();
});
