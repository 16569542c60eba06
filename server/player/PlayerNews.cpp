#include "common/ClientPort.h"
#include "server/Area.h"
#include "server/player/PlayerBlock.h"
#include "server/sea/Sea.h"

#include <utility>

namespace practice {

using client::IoBuffer;

namespace {

constexpr int pushPlayer = 6, pushTask = 1, pushNewTask = 2, pushResources = 3, pushEnergy = 4, pushServices = 5, pushBag = 8,
              pushTroops = 13, pushLevel = 14, pushVoyage = 15, pushDamagedShips = 16, pushReputation = 17, pushDefence = 18,
              pushBuilding = 21, pushOffers = 26, pushChapterBuff = 33, pushAchievement = 34, pushMonthCard = 39, pushFirstPurchase = 40,
              pushOpenings = 42, pushName = 57, pushRoutes = 62, pushAlarm = 20, pushEquipment = 45;

constexpr int pushGems = 38, pushPower = 61, pushProsperity = 73, pushGiftPack = 114, pushGiftPackSold = 115;
constexpr int pushDiscounts = 49;
constexpr int pushPackages = 90;
constexpr int pushSpecialPackage = 91;
constexpr int pushHelpedOrder = 81, pushHelpedJob = 83;

} // namespace

std::vector<Push> PlayerState::takeNews(int now)
{
    std::vector<Push> pushes;
    auto tell = [&](int type, auto write) { pushes.push_back(pushOf(ClientPort::news, type, write)); };
    News told = std::exchange(news, {});
    if (told.resources)
        tell(pushResources, [&](IoBuffer& push) { writeResources(*this, push, now); });
    if (told.gems)
        tell(pushGems, [&](IoBuffer& push) {
            push.writeBoolean(told.gems > 0);
            push.writeInt(static_cast<int>(std::abs(told.gems)));
        });
    if (told.level)
        tell(pushLevel, [&](IoBuffer& push) {
            push.writeLongLong(exp);
            push.writeByte(level);
        });
    if (told.day) // comes behind the level: after the whole player, the game wouldn't notice that it has risen
        tell(pushPlayer, [&](IoBuffer& push) { write(push, now); });
    if (told.openings)
        tell(pushOpenings, [&](IoBuffer& push) { push.writeByte(told.openings); });
    for (int site : told.sites)
        if (buildings.contains(site))
            tell(pushBuilding, [&](IoBuffer& push) {
                push.writeByte(site);
                writeBuilding(push, site, now);
            });
    for (const auto& [site, helper] : told.helpedJobs)
        if (buildings.contains(site))
            tell(pushHelpedJob, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                writeBuilding(push, site, now);
            });
    for (const auto& [site, helper] : told.helpedOrders)
        if (buildings.contains(site) && !buildings.at(site).orders.empty())
            tell(pushHelpedOrder, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                push.writeByte(site);
                push.writeInt(buildings.at(site).orders.front().seconds);
            });
    if (told.defence)
        tell(pushDefence, [&](IoBuffer& push) { writeFleets(push, defence); });
    if (told.troops || told.defence) // the game counts ships at home and in the defence when this push arrives
        tell(pushTroops, [&](IoBuffer& push) { writeTroops(push); });
    if (told.damagedShips)
        tell(pushDamagedShips, [&](IoBuffer& push) { writeAllDamagedShips(*this, push); });
    for (int id : told.endedVoyages)
        tell(pushVoyage, [&](IoBuffer& push) {
            push.writeByte(1);
            push.writeInt(id);
        });
    for (const auto& [fleet, alarm] : told.alarms)
        if (findVoyage(fleet)) // the fleet may have turned back, or have fought already
            tell(pushAlarm, [&, alarm = alarm](IoBuffer& push) { push.writeUtf(alarm); });
    auto tellRoute = [&](const VoyageState& voyage) {
        tell(pushRoutes, [&](IoBuffer& push) {
            push.writeInt(1);
            Sea::writeRoute(push, voyage, cell, now);
        });
    };
    for (int id : told.endedVoyages)
        tellRoute({ .id = id });
    for (const auto& [id, voyage] : told.routes)
        tellRoute(voyage);
    for (const VoyageState& voyage : voyages)
        if (told.voyages.contains(voyage.id)) {
            tell(pushVoyage, [&](IoBuffer& push) {
                push.writeByte(0);
                writeVoyage(push, voyage, now);
            });
            tellRoute(voyage);
        }
    if (told.bag)
        tell(pushBag, [&](IoBuffer& push) { writeBag(*this, push, now); });
    if (told.equipment)
        tell(pushEquipment, [&](IoBuffer& push) { writeEquipment(push); });
    if (told.offers)
        tell(pushOffers, [&](IoBuffer& push) { writeLimitedOffers(*this, push, now); });
    for (int sid : told.chapterBuffs)
        tell(pushChapterBuff, [&](IoBuffer& push) {
            push.writeShort(sid);
            push.writeByte(chapterBuffs.at(sid));
        });
    if (told.monthCard)
        tell(pushMonthCard, [&](IoBuffer& push) {
            push.writeInt(monthCardDays(now));
            push.writeInt(left(monthCardEndsAt, now));
            push.writeByte(0);
        });
    if (told.firstPurchase)
        tell(pushFirstPurchase, [&](IoBuffer& push) { push.writeByte(hasFirstRewards); });
    if (told.giftPack)
        tell(pushGiftPack, [&](IoBuffer& push) {
            push.writeInt(giftPack);
            push.writeByte(giftPackLevel);
            push.writeInt(left(giftPackEndsAt, now));
        });
    if (told.soldGiftPack)
        tell(pushGiftPackSold, [&](IoBuffer& push) { push.writeInt(told.soldGiftPack); });
    if (told.discounts)
        tell(pushDiscounts, [&](IoBuffer& push) { writeDiscounts(*this, push, now); });
    if (told.packages)
        for (bool isWeekly : { false, true })
            tell(pushPackages, [&](IoBuffer& push) {
                push.writeByte(isWeekly ? 2 : 1);
                writePackages(*this, push, isWeekly);
            });
    if (told.packages)
        pushes.push_back(pushOf(ClientPort::activity, pushSpecialPackage, [&](IoBuffer& push) { writeSpecialPackage(*this, push, now); }));
    if (told.name)
        tell(pushName, [&](IoBuffer& push) { push.writeUtf(name); });
    if (told.services)
        tell(pushServices, [&](IoBuffer& push) { writeServices(*this, push, now); });
    if (told.energy)
        tell(pushEnergy, [&](IoBuffer& push) { writeEnergy(*this, push, now); });
    if (told.prosperity)
        tell(pushProsperity, [&](IoBuffer& push) {
            push.writeInt(prosperity);
            push.writeInt(mostProsperity);
        });
    for (const TaskState& task : tasks)
        if (told.newTasks.contains(task.sid) || told.tasks.contains(task.sid))
            tell(told.newTasks.contains(task.sid) ? pushNewTask : pushTask, [&](IoBuffer& push) { writeTask(push, task); });
    if (told.tasks.contains(dailySet))
        tell(pushTask, [&](IoBuffer& push) { writeDailySet(push); });
    for (int sid : told.achievements)
        tell(pushAchievement, [&](IoBuffer& push) {
            writeAchievement(push, sid);
            writeAchievementPoints(push);
        });
    if (told.reputation)
        tell(pushReputation, [&](IoBuffer& push) {
            push.writeInt(reputation);
            push.writeByte(reputationLevel);
        });
    if (int power = strength(); std::exchange(fightScore, power) != power)
        tell(pushPower, [&](IoBuffer& push) {
            push.writeInt(power);
            push.writeByte(0);
        });
    for (const Area* area : areas)
        if (area->tell)
            area->tell(*this, pushes, now);
    return pushes;
}

} // namespace practice
