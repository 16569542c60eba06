/*
 * Lists the recruited comrades' levels and the rewards for recruiting them.
 */
#include "game/social/ComradeRecruitment.h"
#include "stage/Belongings.h"

static Owned comrades([](Player&, Belongings& all) {
    const auto& recruitment = ComradeRecruitment::instance();
    for (const auto& one : recruitment.getTheComradesInfoArray())
        all["comrade " + one->getName()] = one->getLevel();
    // The three groups share one kind of name, told apart by id. A reward earned twice with status
    // 1 gives 21.
    for (int group : { ComradeRecruitment::Recharge, ComradeRecruitment::Level, ComradeRecruitment::Combat })
        for (const auto& reward : recruitment.getRewards(group))
            all["reward for comrades " + std::to_string(reward->getId())] = reward->getEarnedRewardCount() * 10 + reward->getStatus();
});
