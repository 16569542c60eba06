/*
 * Keeps an island's buildings, the queue of their running jobs and the timers that move both on.
 * bytesRead fills the building list from the server's data, and initNowBilding derives the queue
 * from it. Later, starting, cancelling, finishing or removing a job updates the lists and then
 * tells the listeners. Whether something can be built depends on room in the queue, the command
 * centre's level and two tables of sites. After pushStart, one timer steps jobs, production and
 * player events, while the other advances the server's clock and announces new minutes and days.
 */
#include "sample/island/Island.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/PortRules.h"
#include "common/PortSite.h"
#include "engine/base/Log.h"
#include "engine/base/Values.h"
#include "game/alliance/Alliance.h"
#include "game/core/GameDataPushHandle.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/social/TittleHandler.h"
#include "game/social/TittleSystemManager.h"
#include "kit/timeKit.h"
#include "sample/Factories.h"
#include "sample/SampleReader.h"
#include "sample/building/CommandCenter.h"
#include "sample/building/Produce.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace {

constexpr int secondTimer = 1;
constexpr int clockTimer = 3;
// Building types whose production the second timer steps; a Produce building of another type is
// passed over.
constexpr int workshops[] { 6, 8, 9, 11, 12, 13, 14, 15 };

template <class List, class Type> bool holds(const List& list, const Type& value)
{
    return std::ranges::find(list, value) != std::end(list);
}

// The site where a yard stood before the player changed it into the other kind
int yardSite(int site)
{
    // For a site that is not a converted yard, the difference falls outside the yards' range and
    // the site comes back unchanged, so any site may be passed in.
    const int former = site - PortSite::converted;
    return former >= PortSite::firstYard && former <= PortSite::refitYard ? former : site;
}

int dayOf(int systemTime) { return systemTime / secondsADay; }

// Returns null for an index outside the table, so callers test the pointer instead of the range.
const std::vector<int>* rowOf(const std::vector<std::vector<int>>& table, int index)
{
    return index >= 0 && index < static_cast<int>(table.size()) ? &table[static_cast<std::size_t>(index)] : nullptr;
}

} // namespace

int Island::getScoutMoneyConsume(int level) { return Global::costAtIndex(m_pScoutMoneyConsume, level); }

Ref<Island> Island::bytesReadIsland(client::IoBuffer* buffer) { return readSample<Island>(IslandFactory::instance(), "Island", buffer); }

void Island::bytesRead(client::IoBuffer* buffer)
{
    m_buildingProcessNum = buffer->readUnsignedByte();
    // This byte is not kept, but it must be read to reach the level behind it.
    buffer->readUnsignedByte();
    m_level = buffer->readUnsignedByte();
    m_state = buffer->readUnsignedByte();
    m_options = buffer->readInt();
    m_buildingArray.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 12); i > 0 && !buffer->hasFailed(); --i)
        if (Ref<Building> building = Building::bytesReadBuilding(buffer))
            m_buildingArray.push_back(building);
    bytesReadTroop(buffer);
    bytesReadDefenceFleet(buffer);
    bytesReadHurtTroop(buffer);
    bytesReadNewShipHurtTroop(buffer);
    readActionFleet(buffer);
    // Has to come after the buildings are read, because the queue is built from m_buildingArray.
    initNowBilding();
}

// Lists the buildings whose next level is under way. One that is due already stays, since only the timer's next step
// finishes it.
void Island::initNowBilding()
{
    // Starts from an empty queue, so reading the island again does not list a job twice.
    m_buildingProcessArray.clear();
    for (const Ref<Building>& building : m_buildingArray | std::views::reverse)
        if (building->isUpgrading())
            m_buildingProcessArray.push_back(building);
}

std::string Island::toString() const
{
    return Sample::toString()
        + formatText(",[level=%d],[state=%d],[name=%s],[style=%s],[info=%s],[buildingMaxLevel=%d]", m_level, m_state, m_name, m_style,
            m_info, m_buildingMaxLevel)
        + formatText(",[buildings=%d],[running=%d],[troops=%d]", static_cast<int>(m_buildingArray.size()),
            static_cast<int>(m_buildingProcessArray.size()), static_cast<int>(m_troops.size()));
}

// Searches from the end, so the building added last wins if two share a site. The list still owns
// the result; a caller that removes the building must hold a Ref.
Building* Island::getBuildingByIndex(int site) const
{
    for (const Ref<Building>& building : m_buildingArray | std::views::reverse)
        if (building->getIndex() == site)
            return building.get();
    return nullptr;
}

Building* Island::getBuildingByIndexOfChuanwuOrGaizhuang(int site) const
{
    // Both sides go through yardSite, so a yard is found by its old site as well as by its
    // converted one.
    for (const Ref<Building>& building : m_buildingArray | std::views::reverse)
        if (yardSite(building->getIndex()) == yardSite(site))
            return building.get();
    return nullptr;
}

std::vector<Ref<Building>> Island::getBuildingByType(int type) const
{
    std::vector<Ref<Building>> found;
    for (const Ref<Building>& building : m_buildingArray | std::views::reverse)
        if (building->getType() == type)
            found.push_back(building);
    return found;
}

int Island::getCommandLevel() const
{
    Building* centre = getBuildingByIndex(PortSite::commandCentre);
    return centre ? centre->getLevel() : 0;
}

// A row holds a command level and then the sites it opens: with {3, 7, 8}, site 7 needs level 3.
// The search starts behind the first value so that the level is not taken for a site. Returns -1
// for a site in no row.
int Island::levelRequireIndex(int site) const
{
    for (const std::vector<int>& row : m_pIndexArrayByLevel)
        if (!row.empty() && std::find(row.begin() + 1, row.end(), site) != row.end())
            return row.front();
    return -1;
}

// Finds the lowest command level that opens a free site for this type, or 0 if there is none. The
// centre's present level plays no part.
int Island::levelRequireType(int type) const
{
    int lowest = 0;
    for (int site = 0; site < static_cast<int>(m_pIndexForBuildType.size()); ++site) {
        // Sites 50 to 52 are only for yards that the player has changed, so nothing new is built there.
        const bool isFree = yardSite(site) == site && !getBuildingByIndexOfChuanwuOrGaizhuang(site);
        // Here 0 means nothing found yet, so the first level replaces it: levels 5 and then 3 give
        // 5, then 3.
        if (int level = levelRequireIndex(site); level > 0 && isFree && checkIndexByType(site, type))
            lowest = lowest ? std::min(lowest, level) : level;
    }
    return lowest;
}

bool Island::canGrow() const
{
    return std::ranges::any_of(
        m_buildingArray, [](const Ref<Building>& building) { return building->getLevel() < building->getMaxLevel(); });
}

bool Island::isComplete() const
{
    // An island is complete without a stealth yard.
    auto canCome = [this](int type) { return type != Building::StealthYard && levelRequireType(type) > 0; };
    // Since levelRequireType ignores the present command level, a building that needs a higher one
    // still keeps the island incomplete.
    return !canGrow() && std::ranges::none_of(m_pIndexForBuildType | std::views::join, canCome);
}

// The table holds percentages: 25 becomes 0.25.
float Island::getRepairRate() const { return static_cast<float>(Global::valueAtIndex(m_fRepairRateArray, getCommandLevel())) / 100; }

// The player must not be null. The command centre's share is added whatever the kind, and without
// the player's percentage.
int Island::getProduceRateByType(int kind, Player* player) const
{
    int percent = ResourceBuilding::getOutputPercent(*player, kind);
    int sum = 0;
    for (const Ref<Building>& building : getBuildingByType(kind)) {
        auto* resource = as<ResourceBuilding>(building);
        int rate = resource ? resource->getResourceProduceRate() * 60 : 0;
        // Multiplies before dividing, so that small percentages are not lost: a rate of 10 gives
        // 600, and 15 percent adds 9000 / 100 = 90, in all 690.
        sum += rate + percent * rate / 100;
    }
    auto* centre = as<CommandCenter>(getBuildingByIndex(PortSite::commandCentre));
    return sum + (centre ? centre->getProduceRate() * 60 : 0);
}

// True while the queue has room; the prompt is then left untouched. With a full queue the result
// is false even if the player could buy another place: that only changes the prompt's key.
bool Island::checkBuildQueue(Player* player, std::string* prompt) const
{
    if (static_cast<int>(m_buildingProcessArray.size()) < m_buildingProcessNum)
        return true;
    int vip = player->getUser_state();
    // Buying needs a nonzero VIP level whose limit lies above the present number of queues.
    bool canBuy = vip != 0 && m_buildingProcessNum < Global::valueAtIndex(Player::VIP4BUILD_QUEUE, vip);
    if (prompt)
        *prompt = canBuy ? "build_deque_prompt_buy" : "build_deque_prompt";
    return false;
}

// Unlike checkBuildQueue, this fires an event when the queue is full, so calling it just to look
// has a visible effect.
bool Island::checkQueueOrTell(Player* player)
{
    auto prompt = make<String>();
    if (checkBuildQueue(player, &prompt->value))
        return true;
    Global::globalListenerList->changeO(this, eventQueueFull, prompt.get());
    return false;
}

// The rows must be sorted by rising level, because the first row above the level ends the search.
// With {1, 4} and {3, 7} at level 2, site 4 is open and site 7 is not. extraLevels lets a caller
// ask about a higher centre.
bool Island::checkIndex(int site, int extraLevels) const
{
    int level = getCommandLevel() + extraLevels;
    for (const std::vector<int>& row : m_pIndexArrayByLevel) {
        if (row.empty())
            continue;
        if (row.front() > level)
            return false;
        if (std::find(row.begin() + 1, row.end(), site) != row.end())
            return true;
    }
    return false;
}

bool Island::checkIndexByType(int site, int type) const
{
    const std::vector<int>* types = rowOf(m_pIndexForBuildType, site);
    return types && holds(*types, type);
}

bool Island::checkConstruct(int site, int type)
{
    // The queue comes first, so a full queue is reported even for a site that would be refused
    // anyway.
    return checkQueueOrTell(Global::player.get()) && checkIndex(site, 0) && checkIndexByType(site, type);
}

// Whether the server's news have brought the job before its answer to the order came.
bool Island::hasJobFromNews(int site)
{
    Ref<Building> building = getBuildingByIndex(site);
    if (!building || !building->isUpgrading())
        return false;
    // Fires the same event as startJob but leaves the queue alone, since this job was not started
    // here.
    Global::globalListenerList->changeO(this, Building::eventStarted, building.get());
    return true;
}

// The building joins the queue before the event, so listeners already find the job there.
void Island::startJob(const Ref<Building>& building)
{
    m_buildingProcessArray.push_back(building);
    Global::globalListenerList->changeO(this, Building::eventStarted, building.get());
}

bool Island::constructBuilding(Player* player, int site, int sid)
{
    // An occupied site counts as success only if its building is already being upgraded.
    if (getBuildingByIndex(site))
        return hasJobFromNews(site);
    if (!checkQueueOrTell(player) || !checkIndex(site, 0))
        return false;
    Ref<Building> building = BuildingFactory::instance()->create<Building>(sid);
    if (!check(building, "bad building sid,building==NULL!") || !checkIndexByType(site, building->getType()))
        return false;
    // The site is set before the building enters the lists, which are searched by site.
    building->setIndex(site);
    // Comes before the lists are touched, so a refusal leaves the island as it was.
    if (!building->upgrade(player))
        return false;
    m_buildingArray.push_back(building);
    startJob(building);
    return true;
}

bool Island::checkUpgradeBuildingByIndex(Player* player, int site)
{
    if (!checkQueueOrTell(player))
        return false;
    Building* building = getBuildingByIndex(site);
    return building && building->getLevel() < building->getMaxLevel() && building->checkUpgrade(player);
}

// Leaves out both the queue and the comparison with the highest level, and asks the building
// through checkUpgradeBuilding rather than checkUpgrade. It fires no event of its own.
bool Island::checkUpgradeBuildingByIndexNocheckBuildQueue(Player* player, int site) const
{
    Building* building = getBuildingByIndex(site);
    return building && building->checkUpgradeBuilding(player);
}

bool Island::upgradeBuildingByIndex(Player* player, int site)
{
    // Must precede the queue check: the job that the news brought may itself fill the queue, and
    // the order would then be refused.
    if (hasJobFromNews(site))
        return true;
    if (!checkQueueOrTell(player))
        return false;
    Ref<Building> building = getBuildingByIndex(site);
    // The call of upgrade stands last because it is the step that acts; the tests before it change
    // nothing.
    if (!building || building->getLevel() >= building->getMaxLevel() || !building->upgrade(player))
        return false;
    startJob(building);
    return true;
}

// Null has two meanings: no job was running at the site, or the cancelled job was a first
// construction and the building is gone.
Ref<Building> Island::cancelBuildingUpgrade(Player* player, int site)
{
    auto found = std::ranges::find(m_buildingProcessArray, site, [](const Ref<Building>& building) { return building->getIndex(); });
    if (found == m_buildingProcessArray.end())
        return nullptr;
    // This Ref keeps the building alive once it has left both lists, as the listeners still
    // receive it.
    Ref<Building> building = *found;
    m_buildingProcessArray.erase(found);
    building->cancelUpgrade(player);
    // Level 0 means that the construction was never finished, so nothing remains to stand on the
    // site.
    bool wasBuilt = building->getLevel() != 0;
    if (!wasBuilt)
        std::erase(m_buildingArray, building);
    Global::globalListenerList->changeO(this, Building::eventCancelled, building.get());
    return wasBuilt ? building : nullptr;
}

Ref<Building> Island::removeBuildingByIndex(int site)
{
    Ref<Building> building = getBuildingByIndex(site);
    if (!building || !building->isRemove())
        return nullptr;
    std::erase(m_buildingArray, building);
    // Without this, the timer would go on stepping the job of a building that is no longer on the
    // island.
    std::erase(m_buildingProcessArray, building);
    Global::globalListenerList->changeO(this, Building::eventRemoved, building.get());
    return building;
}

void Island::setBuildingProcessNum(int number)
{
    // Only the upper end is limited; a negative number would be kept.
    m_buildingProcessNum = std::min(number, PortRules::mostBuildQueues);
    fire(eventProcessNum, this);
}

void Island::pushStart()
{
    // Removes earlier timers first, so that a second call does not make everything run twice a
    // second.
    stopTimer();
    // Both marks start at the present, so time before the start is neither added to the clock nor
    // made up for in resources.
    m_clockAt = client::currentTimeSeconds();
    m_lastMinute = m_clockAt / secondsAMinute;
    client::getTimer()->add(client::TimerEvent(this, secondTimer, nullptr, 1000));
    client::getTimer()->add(client::TimerEvent(this, clockTimer, nullptr, 1000));
}

void Island::stopTimer() { client::getTimer()->remove(this); }

void Island::onTimer(client::TimerEvent& event)
{
    Ref<Island> self(this); // news of the server may replace the island during this call
    if (event.id == clockTimer)
        return advanceServerClock();
    if (event.id != secondTimer || !Global::player)
        return;
    // The event's time is in milliseconds, while the steps below count in seconds.
    int now = static_cast<int>(event.getCurrentTime() / 1000);
    upgradeBuilding(now);
    propProduceing(now);
    resourceProduceing(now);
    playerEventRunning(now);
    Global::player->activeRecover(now);
    Global::player->flushService(now);
    if (Ref<Alliance> alliance(Alliance::own()); alliance)
        alliance->run(now);
    flushTittleSystemTime();
}

void Island::upgradeBuilding(int now)
{
    // Walks a copy, because finished buildings are erased from the queue inside the loop.
    for (const Ref<Building>& building : std::vector(m_buildingProcessArray)) {
        if (!building->upgradeOnTimer(now))
            continue;
        // The building leaves the queue before listeners hear of it, so a new job can take its
        // place at once.
        std::erase(m_buildingProcessArray, building);
        std::erase(Global::player->getRequestBuildingArray(), building->getIndex());
        Global::globalListenerList->changeO(this, Building::eventFinished, building.get());
        GameDataPushHandle::send();
    }
}

void Island::propProduceing(int now)
{
    // Walks a copy, so a change to the island's buildings during produce cannot upset the loop.
    for (const Ref<Building>& building : std::vector(m_buildingArray))
        if (auto* maker = as<Produce>(building); maker && holds(workshops, building->getType()))
            maker->produce(Global::player.get(), now);
}

void Island::resourceProduceing(int now)
{
    constexpr int minutesADay = secondsADay / secondsAMinute;
    // The timer calls this each second, but resources are produced once for each new minute.
    if (now / secondsAMinute == m_lastMinute)
        return;
    // There is more than one minute to make up for where the device has slept.
    int minutes = std::clamp(now / secondsAMinute - m_lastMinute, 1, minutesADay);
    // Set to the present even if the limit of a day cut the minutes, so the remainder is dropped.
    // If the last minute was 7 and now is 600 seconds, three rounds run for minutes 8 to 10. A
    // clock that was set back gives one round.
    m_lastMinute = now / secondsAMinute;
    while (minutes-- > 0)
        for (const Ref<Building>& building : std::vector(m_buildingArray))
            if (auto* source = as<ResourceBuilding>(building))
                source->produce(Global::player.get(), now);
    fire(eventResources, this);
}

void Island::flushTittleSystemTime()
{
    // endTitles runs once, before the loop; its result is the number of notices to send.
    for (int ended = TittleSystemManager::instance().endTitles(); ended > 0; --ended)
        TittleHandler::someTittleTimeOut();
}

void Island::advanceServerClock()
{
    int before = Global::getSystemTime();
    // Works on the player's present island, which need not be the object whose timer fired.
    Island* island = Global::player ? Global::player->getIsland() : nullptr;
    if (!island)
        return;
    int now = client::currentTimeSeconds();
    // Adds the time that really passed since the last tick, not a fixed second: after a pause of 5
    // seconds the clock moves on by 5. The exchange stores the new time at once, so nothing is
    // added twice.
    Global::increaseSystemTime(now - std::exchange(island->m_clockAt, now));
    // From 119 to 121 the minute goes from 1 to 2 and the code goes on; from 121 to 122 it stops
    // here. The day can be tested below this, as a new day also begins a new minute.
    if (before / secondsAMinute == Global::getSystemTime() / secondsAMinute)
        return;
    if (dayOf(before) != dayOf(Global::getSystemTime())) {
        // The daily counts are reset before eventNewDay, so its listeners read the new values.
        Global::player->setEnergyCount(0);
        Global::player->setChallengeCount(0);
        if (Ref<Alliance> alliance(Alliance::own()); alliance)
            alliance->beginDay();
        fire(eventNewDay, island);
    }
    fire(eventMinute);
}

// Each option is one bit: with m_options at 5, options 0 and 2 are on. The range test is needed
// because shifting a 32-bit value by 32 or more, or by a negative number, is undefined.
bool Island::optCheck(int option) const { return option >= 0 && option < 32 && (static_cast<unsigned>(m_options) >> option & 1) != 0; }

void Island::openOpt(int option)
{
    // An option outside 0 to 31 is ignored without a message, here and in closeOpt.
    if (option >= 0 && option < 32)
        m_options = static_cast<int>(static_cast<unsigned>(m_options) | 1u << option);
}

void Island::closeOpt(int option)
{
    if (option >= 0 && option < 32)
        m_options = static_cast<int>(static_cast<unsigned>(m_options) & ~(1u << option));
}
