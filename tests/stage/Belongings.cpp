#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "game/task/TaskHandler.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/Prop.h"
#include "sample/role/BookMark.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "sample/skill/Skill.h"
#include "sample/task/Achievement.h"
#include "sample/task/Task.h"
#include "sample/technology/Technology.h"

namespace {

constexpr const char* ends = " ends"; // a time
constexpr const char* produced[] { "metal", "oil", "silicon", "uranium", "money" };

void countShips(Belongings& all, const std::string& where, const auto& ships)
{
    for (const auto& ship : ships)
        all[where + std::to_string(ship->getSid())] += ship->getNum();
}

} // namespace

Belongings belongingsOf(Player& player)
{
    Belongings all;
    for (int kind = 0; kind < 5; ++kind)
        all[produced[kind]] = player.getResourceByType(kind);
    all["gems"] = player.getGemNum();
    all["honour coins"] = player.getHonourCoinNum();
    all["energy"] = player.getEnergy();
    all["level"] = player.getLevel();
    all["experience"] = player.getExp();
    all["campaign point"] = player.getCheckPointInfo()->getCurrentPoint();
    for (const auto& prop : player.getPropArray())
        all["prop " + std::to_string(prop->getSid())] = player.getPropNum(prop->getSid());
    for (const auto& piece : player.getAllEquipArray())
        all["equipment " + std::to_string(piece->getSid())] += 1;
    for (const auto& material : player.getMaterialArray())
        all["material " + std::to_string(material->getSid())] += material->getNum();
    for (const auto& task : player.getTask())
        all["task " + std::to_string(task->getSid())] = task->isFinish();
    all["bookmarks"] = static_cast<std::int64_t>(player.getBookMarkArray().size());
    all["energy bought"] = player.getEnergyCount();
    all["VIP level"] = player.getUser_state();
    all["rank"] = player.getPlayerRank();
    all["leadership"] = player.getCommanderLevel();
    all["luck"] = player.getLuckyRate();
    all["reputation"] = player.getReputation();
    all["reputation level"] = player.getReputationLevel();
    all["planes"] = player.getFlyPlaneCount();
    all["month card"] = player.getDays();
    all["place"] = player.getIsLandIndex();
    all["orders of the day"] = player.getCombTaskMark(TaskHandler::dailySet);
    all["new orders of the day"] = player.getResetTaskCount();
    if (auto* daily = TaskHandler::getDailySet())
        all["order of the day"] = daily->getCurrentTask();
    for (const auto& skill : player.getSkillArray())
        all["skill " + std::to_string(skill->getSid())] = skill->getLevel();
    for (const auto& service : player.getServiceArray())
        all["service " + std::to_string(service->getSid())] = 1;
    for (int category : { 1, 2, 3 })
        if (const auto* achievements = player.getAchievementByType(category))
            for (const auto& [sid, achievement] : *achievements)
                all["achievement " + std::to_string(sid)] = achievement->getAchievementProgress();

    Island& island = *player.getIsland();
    all["crews"] = island.getBuildingProcessNum();
    for (int option = 0; option < 32; ++option)
        all["option " + std::to_string(option)] = island.optCheck(option);
    for (const auto& building : island.getBuildingArray()) {
        std::string site = "site " + std::to_string(building->getIndex());
        all[site + " sid"] = building->getSid();
        all[site + " level"] = building->getLevel();
        all[site + " in work"] = building->isUpgrading();
        all[site + ends] = building->getBuildCompleteTime();
        if (auto* maker = engine::as<Produce>(building))
            for (const auto& order : maker->getProduceQueue())
                all[site + " makes " + std::to_string(order->sid)] += order->count;
        if (auto* maker = engine::as<Produce>(building); maker && !maker->getProduceQueue().empty())
            all[site + " order" + ends] = maker->getProduceQueue().front()->finishTime;
        if (auto* centre = engine::as<TechnologyBuilding>(building))
            for (const auto& [sid, technology] : centre->getResearchTech())
                all["technology " + std::to_string(sid)] = technology->getLevel();
    }
    countShips(all, "ship at home ", island.getTroopsArray());
    countShips(all, "ship in the defence ", island.getDefenceFleet());
    countShips(all, "damaged ship ", island.getDamageShipList());
    for (const auto& voyage : island.getActionFleet())
        countShips(all, "ship under way ", voyage->getFleets());
    std::erase_if(all, [](const auto& entry) { return entry.second == 0; });
    return all;
}

std::string differences(const Belongings& before, const Belongings& after)
{
    constexpr double producedMeanwhile = 0.01;
    constexpr double inaccuracy = 5; // seconds: the clock of tests is faster than the network
    Belongings all = before;
    all.insert(after.begin(), after.end());
    std::string text;
    for (const auto& [name, unused] : all) {
        auto amountIn = [&name = name](const Belongings& owner) {
            auto found = owner.find(name);
            return found == owner.end() ? 0 : found->second;
        };
        std::int64_t had = amountIn(before);
        std::int64_t has = amountIn(after);
        bool isProduced = std::find(std::begin(produced), std::end(produced), name) != std::end(produced);
        double room = isProduced ? 1000 + static_cast<double>(had) * producedMeanwhile : name.ends_with(ends) ? inaccuracy : 0;
        if (std::abs(static_cast<double>(has - had)) > room)
            text += (text.empty() ? "" : ", ") + name + " " + std::to_string(had) + " -> " + std::to_string(has);
    }
    return text;
}

int secondsToNextChange(Player& player)
{
    constexpr int minute = 60; // with each, the server can begin a job by itself
    int now = client::currentTimeSeconds();
    int next = (now / minute + 1) * minute;
    auto consider = [&](int end) {
        if (end > 0)
            next = std::min(next, end);
    };
    Island& island = *player.getIsland();
    for (const auto& building : island.getBuildingArray()) {
        consider(building->getBuildCompleteTime());
        if (auto* maker = engine::as<Produce>(building); maker && !maker->getProduceQueue().empty())
            consider(maker->getProduceQueue().front()->finishTime);
    }
    for (const auto& voyage : island.getActionFleet())
        consider(voyage->getEndTime());
    return next - now;
}
