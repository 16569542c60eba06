#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "common/ShopTerms.h"
#include "common/TaskSid.h"
#include "server/Area.h"
#include "server/activities/Bags.h"
#include "server/activities/Week.h"
#include "server/campaign/CampaignState.h"
#include "server/equipment/ArmouryState.h"
#include "server/player/PlayerBlock.h"
#include "server/sea/Sea.h"
#include "server/shop/PaymentState.h"
#include "server/shop/ShopBlock.h"
#include "server/shop/ShopState.h"
#include "server/tasks/Achievements.h"
#include "server/tasks/TasksState.h"

#include <utility>

namespace practice {

using client::IoBuffer;

std::vector<Push> PlayerState::takeNews(int now)
{
    std::vector<Push> pushes;
    auto tell = [&](int type, auto write) { pushes.push_back(pushOf(ClientPort::news, type, write)); };
    News told = std::exchange(news, {});
    if (told.resources)
        tell(NewsPush::Resources, [&](IoBuffer& push) { writeResources(*this, push, now); });
    for (auto [type, change] : { std::pair(NewsPush::Gems, told.gems), std::pair(NewsPush::HonourCoins, told.honourCoins) })
        if (change)
            tell(type, [change = change](IoBuffer& push) {
                push.writeBoolean(change > 0);
                push.writeInt(static_cast<int>(std::abs(change)));
            });
    if (told.level)
        tell(NewsPush::Level, [&](IoBuffer& push) {
            push.writeLongLong(exp);
            push.writeByte(level);
        });
    // Comes behind the news of a new level: once the game has read the whole player, it wouldn't notice the rise.
    if (told.day)
        tell(NewsPush::Player, [&](IoBuffer& push) { write(push, now); });
    if (told.openings)
        tell(NewsPush::Tip, [&](IoBuffer& push) { push.writeByte(told.openings); });
    for (int site : told.sites)
        if (buildings.contains(site))
            tell(NewsPush::Building, [&](IoBuffer& push) {
                push.writeByte(site);
                writeBuilding(push, site, now);
            });
    for (const auto& [site, helper] : told.helpedJobs)
        if (buildings.contains(site))
            tell(NewsPush::HelpedBuilding, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                writeBuilding(push, site, now);
            });
    for (const auto& [site, helper] : told.helpedOrders)
        if (buildings.contains(site) && !buildings.at(site).orders.empty())
            tell(NewsPush::HelpedProduction, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                push.writeByte(site);
                push.writeInt(buildings.at(site).orders.front().seconds);
            });
    if (told.defence)
        tell(NewsPush::Defence, [&](IoBuffer& push) { writeFleets(push, defence); });
    if (told.troops || told.defence) // the game counts ships at home and in the defence when this push arrives
        tell(NewsPush::Ships, [&](IoBuffer& push) { writeTroops(push); });
    if (told.damagedShips)
        tell(NewsPush::DamagedShips, [&](IoBuffer& push) { writeAllDamagedShips(*this, push); });
    for (int id : told.endedVoyages)
        tell(NewsPush::Voyage, [&](IoBuffer& push) {
            push.writeByte(1);
            push.writeInt(id);
        });
    for (const auto& [fleet, alarm] : told.alarms)
        if (findVoyage(fleet)) // the fleet may have turned back, or have fought already
            tell(NewsPush::Alarm, [&, alarm = alarm](IoBuffer& push) { push.writeUtf(alarm); });
    auto tellRoute = [&](const VoyageState& voyage) {
        tell(NewsPush::Routes, [&](IoBuffer& push) {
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
            tell(NewsPush::Voyage, [&](IoBuffer& push) {
                push.writeByte(0);
                writeVoyage(push, voyage, now);
            });
            tellRoute(voyage);
        }
    if (told.bag)
        tell(NewsPush::Bag, [&](IoBuffer& push) { writeBag(*this, push, now); });
    if (told.equipment)
        tell(NewsPush::Equipment, [&](IoBuffer& push) { writeEquipment(*this, push, now); });
    if (told.offers)
        tell(NewsPush::LimitedOffers, [&](IoBuffer& push) { writeLimitedOffers(*this, push, now); });
    for (int sid : told.chapterBuffs)
        tell(NewsPush::ChapterBuff, [&](IoBuffer& push) {
            push.writeShort(sid);
            push.writeByte(part<CampaignState>().chapterBuffs.at(sid));
        });
    if (told.monthCard)
        tell(NewsPush::MonthCard, [&](IoBuffer& push) {
            push.writeInt(monthCardDays(now));
            push.writeInt(left(monthCardEndsAt, now));
            push.writeByte(0);
        });
    if (told.firstPurchase)
        tell(NewsPush::FirstPurchase, [&](IoBuffer& push) { push.writeByte(part<PaymentState>().hasFirstRewards); });
    if (told.giftPack)
        tell(NewsPush::GiftPack, [&](IoBuffer& push) {
            const ShopState& shop = part<ShopState>();
            push.writeInt(shop.giftPack);
            push.writeByte(shop.giftPackLevel);
            push.writeInt(left(shop.giftPackEndsAt, now));
        });
    if (told.soldGiftPack)
        tell(NewsPush::SoldGiftPack, [&](IoBuffer& push) { push.writeInt(told.soldGiftPack); });
    if (told.discounts)
        tell(NewsPush::DailyDiscounts, [&](IoBuffer& push) { writeDiscounts(*this, push, now); });
    if (told.packages)
        for (bool isWeekly : { false, true })
            tell(NewsPush::VipPackages, [&](IoBuffer& push) {
                push.writeByte(isWeekly ? PackagePeriod::Week : PackagePeriod::Day);
                writePackages(*this, push, isWeekly);
            });
    if (told.packages)
        pushes.push_back(
            pushOf(ClientPort::activity, ActivityPush::SpecialPackages, [&](IoBuffer& push) { writeSpecialPackage(*this, push, now); }));
    if (told.name)
        tell(NewsPush::Name, [&](IoBuffer& push) { push.writeUtf(name); });
    if (told.services)
        tell(NewsPush::Services, [&](IoBuffer& push) { writeServices(*this, push, now); });
    if (told.energy)
        tell(NewsPush::Energy, [&](IoBuffer& push) { writeEnergy(*this, push, now); });
    if (told.prosperity)
        tell(NewsPush::Prosperity, [&](IoBuffer& push) {
            push.writeInt(prosperity);
            push.writeInt(mostProsperity);
        });
    for (const TaskState& task : part<TasksState>().tasks)
        if (told.newTasks.contains(task.sid) || told.tasks.contains(task.sid))
            tell(told.newTasks.contains(task.sid) ? NewsPush::NewTask : NewsPush::Task, [&](IoBuffer& push) { writeTask(push, task); });
    if (told.tasks.contains(TaskSid::dailySet))
        tell(NewsPush::Task, [&](IoBuffer& push) { writeDailySet(*this, push); });
    for (int sid : told.achievements)
        tell(NewsPush::Achievement, [&](IoBuffer& push) {
            writeAchievement(*this, push, sid);
            writeAchievementPoints(*this, push);
        });
    if (told.reputation)
        tell(NewsPush::Reputation, [&](IoBuffer& push) {
            push.writeInt(reputation);
            push.writeByte(reputationLevel);
        });
    if (int power = strength(); std::exchange(fightScore, power) != power)
        tell(NewsPush::Power, [&](IoBuffer& push) {
            push.writeInt(power);
            push.writeByte(0);
        });
    for (const Area* area : areas)
        if (area->tell)
            area->tell(*this, pushes, now);
    return pushes;
}

} // namespace practice
