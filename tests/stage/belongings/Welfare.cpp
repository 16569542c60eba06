#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "sample/role/LimitAward.h"
#include "sample/role/Player.h"
#include "sample/task/ActivationTask.h"

static Owned welfare([](Player& player, Belongings& all) {
    all["daily gifts taken"] = player.getDailyReawrdCount();
    all["day of the daily gift"] = player.getDailyAwardDate();
    all["activity points"] = player.getPlayerActivationValue();
    all["boxes opened"] = player.getPlayerActivationCount();
    for (const auto& tasks : player.getActivationTask())
        for (const auto& task : tasks)
            all["daily task " + std::to_string(task->getSid())] = task->getActivationTaskNumber();
    all["free draws"] = player.getFreeLottoCount();
    if (player.getFreeLottoTime() > client::currentTimeSeconds())
        all["wait for a free draw ends"] = player.getFreeLottoTime();
    all["energy in the galley"] = player.getIsCanGetEnergy();
    for (const auto& award : player.getLimitAward())
        all["limited gift " + std::to_string(award->getIndex())] = award->getPropSid();
});
