#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "server/Area.h"
#include "server/player/PlayerBlock.h"
#include "server/sea/Sea.h"

#include <utility>

namespace practice {

using client::IoBuffer;

std::vector<Push> PlayerState::takeNews(int now)
{
    std::vector<Push> pushes;
    auto tell = [&](int type, auto write) { pushes.push_back(pushOf(ClientPort::news, type, write)); };
    if (std::exchange(news.resources, false))
        tell(NewsPush::Resources, [&](IoBuffer& push) { writeResources(*this, push, now); });
    auto tellChange = [&](int type, std::int64_t change) {
        if (change)
            tell(type, [&](IoBuffer& push) {
                push.writeBoolean(change > 0);
                push.writeInt(static_cast<int>(std::abs(change)));
            });
    };
    tellChange(NewsPush::Gems, std::exchange(news.gems, 0));
    tellChange(NewsPush::HonourCoins, std::exchange(news.honourCoins, 0));
    if (std::exchange(news.level, false))
        tell(NewsPush::Level, [&](IoBuffer& push) {
            push.writeLongLong(exp);
            push.writeByte(level);
        });
    // Comes behind the news of a new level: once the game has read the whole player, it wouldn't notice the rise.
    if (std::exchange(news.day, false))
        tell(NewsPush::Player, [&](IoBuffer& push) { write(push, now); });
    if (int openings = std::exchange(news.openings, 0))
        tell(NewsPush::Tip, [&](IoBuffer& push) { push.writeByte(openings); });
    for (int site : std::exchange(news.sites, {}))
        if (buildings.contains(site))
            tell(NewsPush::Building, [&](IoBuffer& push) {
                push.writeByte(site);
                writeBuilding(push, site, now);
            });
    for (const auto& [site, helper] : std::exchange(news.helpedJobs, {}))
        if (buildings.contains(site))
            tell(NewsPush::HelpedBuilding, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                writeBuilding(push, site, now);
            });
    for (const auto& [site, helper] : std::exchange(news.helpedOrders, {}))
        if (buildings.contains(site) && !buildings.at(site).orders.empty())
            tell(NewsPush::HelpedProduction, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                push.writeByte(site);
                push.writeInt(buildings.at(site).orders.front().seconds);
            });
    const bool isDefenceNew = std::exchange(news.defence, false);
    if (isDefenceNew)
        tell(NewsPush::Defence, [&](IoBuffer& push) { writeFleets(push, defence); });
    if (std::exchange(news.troops, false) || isDefenceNew) // the game counts ships at home and in the defence when this push arrives
        tell(NewsPush::Ships, [&](IoBuffer& push) { writeTroops(push); });
    if (std::exchange(news.damagedShips, false))
        tell(NewsPush::DamagedShips, [&](IoBuffer& push) { writeAllDamagedShips(*this, push); });
    const std::set<int> ended = std::exchange(news.endedVoyages, {}), changed = std::exchange(news.voyages, {});
    for (int id : ended)
        tell(NewsPush::Voyage, [&](IoBuffer& push) {
            push.writeByte(1);
            push.writeInt(id);
        });
    for (const auto& [fleet, alarm] : std::exchange(news.alarms, {}))
        if (findVoyage(fleet)) // the fleet may have turned back, or have fought already
            tell(NewsPush::Alarm, [&, alarm = alarm](IoBuffer& push) { push.writeUtf(alarm); });
    auto tellRoute = [&](const VoyageState& voyage) {
        tell(NewsPush::Routes, [&](IoBuffer& push) {
            push.writeInt(1);
            Sea::writeRoute(push, voyage, cell, now);
        });
    };
    for (int id : ended)
        tellRoute({ .id = id });
    for (const auto& [id, voyage] : std::exchange(news.routes, {}))
        tellRoute(voyage);
    for (const VoyageState& voyage : voyages)
        if (changed.contains(voyage.id)) {
            tell(NewsPush::Voyage, [&](IoBuffer& push) {
                push.writeByte(0);
                writeVoyage(push, voyage, now);
            });
            tellRoute(voyage);
        }
    if (std::exchange(news.bag, false))
        tell(NewsPush::Bag, [&](IoBuffer& push) { writeBag(*this, push, now); });
    if (std::exchange(news.name, false))
        tell(NewsPush::Name, [&](IoBuffer& push) { push.writeUtf(name); });
    if (std::exchange(news.services, false))
        tell(NewsPush::Services, [&](IoBuffer& push) { writeServices(*this, push, now); });
    if (std::exchange(news.energy, false))
        tell(NewsPush::Energy, [&](IoBuffer& push) { writeEnergy(*this, push, now); });
    if (std::exchange(news.prosperity, false))
        tell(NewsPush::Prosperity, [&](IoBuffer& push) {
            push.writeInt(prosperity);
            push.writeInt(mostProsperity);
        });
    if (std::exchange(news.reputation, false))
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
