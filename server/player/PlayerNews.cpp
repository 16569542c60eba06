/*
 * Turns what has changed for a player into pushes for the game. Changes leave flags, amounts and
 * ids in player.news; takeNews runs the six tell functions in order and then the areas' own. The
 * six take their news with std::exchange, which resets the entry in the same step, so that a
 * change is told once. A flag carries no value: its push shows the player's state at the time of
 * the call. The order of some pushes matters to the game.
 */
#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "server/Area.h"
#include "server/player/PlayerBlock.h"
#include "server/sea/Sea.h"

#include <utility>

namespace practice {

using client::IoBuffer;

namespace {

// The writers passed in capture locals by reference, so they must run before the caller's scope
// ends.
template <class Write> void add(std::vector<Push>& pushes, int type, Write write)
{
    pushes.push_back(pushOf(ClientPort::news, type, write));
}

void tellPurse(PlayerState& player, std::vector<Push>& pushes, int now)
{
    News& news = player.news;
    if (std::exchange(news.resources, false))
        add(pushes, NewsPush::Resources, [&](IoBuffer& push) { writeResources(player, push, now); });
    // Sends direction and size apart: -50 goes out as false and 50, while a change of 0 sends
    // nothing.
    auto tellChange = [&](int type, std::int64_t change) {
        if (change)
            add(pushes, type, [&](IoBuffer& push) {
                push.writeBoolean(change > 0);
                push.writeInt(static_cast<int>(std::abs(change)));
            });
    };
    tellChange(NewsPush::Gems, std::exchange(news.gems, 0));
    tellChange(NewsPush::HonourCoins, std::exchange(news.honourCoins, 0));
}

void tellLevel(PlayerState& player, std::vector<Push>& pushes, int now)
{
    News& news = player.news;
    if (std::exchange(news.level, false))
        add(pushes, NewsPush::Level, [&](IoBuffer& push) {
            push.writeLongLong(player.exp);
            push.writeByte(player.level);
        });
    // Comes behind the news of a new level: once the game has read the whole player, it wouldn't notice the rise.
    if (std::exchange(news.day, false))
        add(pushes, NewsPush::Player, [&](IoBuffer& push) { player.write(push, now); });
    if (int openings = std::exchange(news.openings, 0))
        add(pushes, NewsPush::Tip, [&](IoBuffer& push) { push.writeByte(openings); });
}

void tellBuildings(PlayerState& player, std::vector<Push>& pushes, int now)
{
    const std::map<int, BuildingState>& buildings = player.buildings;
    // The loop runs over the old contents while news.sites is already empty. A site that has no
    // building by now is skipped, and its news is dropped.
    for (int site : std::exchange(player.news.sites, {}))
        if (buildings.contains(site))
            add(pushes, NewsPush::Building, [&](IoBuffer& push) {
                push.writeByte(site);
                player.writeBuilding(push, site, now);
            });
    for (const auto& [site, helper] : std::exchange(player.news.helpedJobs, {}))
        if (buildings.contains(site))
            add(pushes, NewsPush::HelpedBuilding, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                player.writeBuilding(push, site, now);
            });
    // front() below needs an order, so a site whose list of orders is empty by now is skipped.
    for (const auto& [site, helper] : std::exchange(player.news.helpedOrders, {}))
        if (buildings.contains(site) && !buildings.at(site).orders.empty())
            add(pushes, NewsPush::HelpedProduction, [&, site = site, helper = helper](IoBuffer& push) {
                push.writeUtf(helper);
                push.writeByte(1);
                push.writeByte(site);
                push.writeInt(buildings.at(site).orders.front().seconds);
            });
}

// The unused time keeps the signature equal to the others', which takeNews needs to list them in
// one array.
void tellShips(PlayerState& player, std::vector<Push>& pushes, int)
{
    News& news = player.news;
    const bool isDefenceNew = std::exchange(news.defence, false);
    if (isDefenceNew)
        add(pushes, NewsPush::Defence, [&](IoBuffer& push) { writeFleets(push, player.defence); });
    // The exchange stands to the left of ||, so it clears the flag even when the defence is new.
    // The other way round, short-circuiting would leave it set and send the ships again next time.
    if (std::exchange(news.troops, false) || isDefenceNew) // the game counts ships at home and in the defence when this push arrives
        add(pushes, NewsPush::Ships, [&](IoBuffer& push) { player.writeTroops(push); });
    if (std::exchange(news.damagedShips, false))
        add(pushes, NewsPush::DamagedShips, [&](IoBuffer& push) { writeAllDamagedShips(player, push); });
}

void tellVoyages(PlayerState& player, std::vector<Push>& pushes, int now)
{
    News& news = player.news;
    const std::set<int> ended = std::exchange(news.endedVoyages, {}), changed = std::exchange(news.voyages, {});
    // The first byte tells two forms apart: 1 with only an id for an ended voyage, 0 with the
    // whole voyage for a changed one, as written at the end of this function.
    for (int id : ended)
        add(pushes, NewsPush::Voyage, [&](IoBuffer& push) {
            push.writeByte(1);
            push.writeInt(id);
        });
    for (const auto& [fleet, alarm] : std::exchange(news.alarms, {}))
        if (player.findVoyage(fleet)) // the fleet may have turned back, or have fought already
            add(pushes, NewsPush::Alarm, [&, alarm = alarm](IoBuffer& push) { push.writeUtf(alarm); });
    auto tellRoute = [&](const VoyageState& voyage) {
        add(pushes, NewsPush::Routes, [&](IoBuffer& push) {
            push.writeInt(1);
            Sea::writeRoute(push, voyage, player.cell, now);
        });
    };
    // An ended voyage is known only by its id here, so its route is written from a state with
    // defaults in the other fields.
    for (int id : ended)
        tellRoute({ .id = id });
    for (const auto& [id, voyage] : std::exchange(news.routes, {}))
        tellRoute(voyage);
    // Goes through the voyages that exist, so a changed id whose voyage is gone sends nothing.
    for (const VoyageState& voyage : player.voyages)
        if (changed.contains(voyage.id)) {
            add(pushes, NewsPush::Voyage, [&](IoBuffer& push) {
                push.writeByte(0);
                writeVoyage(push, voyage, now);
            });
            tellRoute(voyage);
        }
}

void tellRest(PlayerState& player, std::vector<Push>& pushes, int now)
{
    News& news = player.news;
    if (std::exchange(news.bag, false))
        add(pushes, NewsPush::Bag, [&](IoBuffer& push) { writeBag(player, push, now); });
    if (std::exchange(news.name, false))
        add(pushes, NewsPush::Name, [&](IoBuffer& push) { push.writeUtf(player.name); });
    if (std::exchange(news.services, false))
        add(pushes, NewsPush::Services, [&](IoBuffer& push) { writeServices(player, push, now); });
    if (std::exchange(news.energy, false))
        add(pushes, NewsPush::Energy, [&](IoBuffer& push) { writeEnergy(player, push, now); });
    if (std::exchange(news.prosperity, false))
        add(pushes, NewsPush::Prosperity, [&](IoBuffer& push) {
            push.writeInt(player.prosperity);
            push.writeInt(player.mostProsperity);
        });
    if (std::exchange(news.reputation, false))
        add(pushes, NewsPush::Reputation, [&](IoBuffer& push) {
            push.writeInt(player.reputation);
            push.writeByte(player.reputationLevel);
        });
    // No flag announces a change in strength, so it is worked out on each call. A stored 1200
    // against a strength of 1250 saves 1250 and sends it; if the next call finds 1250 again, it
    // sends nothing.
    if (int power = player.strength(); std::exchange(player.fightScore, power) != power)
        add(pushes, NewsPush::Power, [&](IoBuffer& push) {
            push.writeInt(power);
            push.writeByte(0);
        });
}

} // namespace

std::vector<Push> PlayerState::takeNews(int now)
{
    std::vector<Push> pushes;
    // The order here is the order of the pushes. Areas add theirs behind, and one without a tell
    // function is skipped.
    for (auto* tell : { tellPurse, tellLevel, tellBuildings, tellShips, tellVoyages, tellRest })
        tell(*this, pushes, now);
    for (const Area* area : areas)
        if (area->tell)
            area->tell(*this, pushes, now);
    return pushes;
}

} // namespace practice
