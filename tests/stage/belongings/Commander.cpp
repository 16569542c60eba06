/*
 * Lists the player's own standing, from level and energy to skills and services. All of it is read
 * from the Player.
 */
#include "stage/Belongings.h"

#include "sample/campaign/CheckPointInfo.h"
#include "sample/role/BookMark.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "sample/skill/Skill.h"

static Owned commander([](Player& player, Belongings& all) {
    all["level"] = player.getLevel();
    all["experience"] = player.getExp();
    all["energy"] = player.getEnergy();
    all["energy bought"] = player.getEnergyCount();
    // The checkpoint info is used without a check, so the player has to have it by the time this
    // runs.
    all["campaign point"] = player.getCheckPointInfo()->getCurrentPoint();
    all["bookmarks"] = static_cast<std::int64_t>(player.getBookMarkArray().size());
    all["VIP level"] = player.getUser_state();
    all["month card"] = player.getDays();
    all["rank"] = player.getPlayerRank();
    all["leadership"] = player.getCommanderLevel();
    all["luck"] = player.getLuckyRate();
    all["reputation"] = player.getReputation();
    all["reputation level"] = player.getReputationLevel();
    all["planes"] = player.getFlyPlaneCount();
    all["place"] = player.getIsLandIndex();
    // A skill in the array is listed even at level 0, while one that isn't in it has no entry.
    for (const auto& skill : player.getSkillArray())
        all["skill " + std::to_string(skill->getSid())] = skill->getLevel();
    // The 1 only says that the service is there; its presence is what counts.
    for (const auto& service : player.getServiceArray())
        all["service " + std::to_string(service->getSid())] = 1;
});
