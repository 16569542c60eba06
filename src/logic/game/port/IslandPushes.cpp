/*
 * Applies the server's news about the player's island and then tells the screens. The table at the
 * end leads each kind of push to a function that reads the buffer in the server's order. News
 * about buildings shares one path: a Work notes what the site was busy with, the building is
 * changed, the lists and notices that depend on it are refreshed, and the Work compares before and
 * after to tell what has ended. A Work must therefore be made before the change and asked after
 * it.
 */
#include "game/port/IslandPushes.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/PlayerOption.h"
#include "common/Pushes.h"
#include "engine/base/NotificationCenter.h"
#include "engine/base/Values.h"
#include "game/building/BuildHandler.h"
#include "game/building/ProduceHandler.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetHandler.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <optional>

using namespace engine;
using client::IoBuffer;

namespace {

// Queues the toast, since one push can tell of a friend's help with several buildings.
void tellHelp(const char* text, const std::string& friendName, const std::string& work)
{
    queueToast(text, friendName, Global::translate(work));
}

// The reader and the event are fixed in the table below. A code of 0 fires nothing, as for
// Defence.
template <auto read, int code> void replace(Player& player, IoBuffer& buffer)
{
    (player.getIsland()->*read)(&buffer);
    if (code != 0)
        fire(code);
}

void changeFleet(Player& player, IoBuffer& buffer)
{
    // A nonzero byte means that an event is over and its id follows. Zero means that a whole event
    // follows, which is added if it can be read. The notices are renewed in both cases.
    if (buffer.readUnsignedByte() != 0)
        player.getIsland()->deletePlayerEvent(buffer.readInt());
    else if (Ref<AttackEvent> event = PlayerEvent::bytesReadPlayerEvent(&buffer))
        player.getIsland()->addPlayerEvent(event);
    Global::noticeAll(PlayerOption::FullFleets, true);
}

void replaceDamagedShips(Player& player, IoBuffer& buffer)
{
    // The two lists follow each other in one push. The event waits for both, so that no screen
    // draws itself with one of them still old.
    player.getIsland()->bytesReadHurtTroop(&buffer);
    player.getIsland()->bytesReadNewShipHurtTroop(&buffer);
    fire(FleetHandler::eventDamagedShips);
}

void tellAttack(Player&, IoBuffer& buffer)
{
    PromptManager::instance()->addMsgInstance(buffer.readUtf(), 3500, Global::globalRed);
    NotificationCenter::instance().post("MSG_PLAY_ATTACK_ALERT");
}

// Puts the building on its site, in place of the building that stood there.
void merge(Player& player, const Ref<Building>& building)
{
    Global::buildNotice({ building });
    Global::produceNotice(building.get());
    std::vector<Ref<Building>>& buildings = player.getIsland()->getBuildingArray();
    // The index is the building's site, and a site holds one building. An empty site gets a new
    // entry.
    auto found = std::ranges::find(buildings, building->getIndex(), [](const Ref<Building>& one) { return one->getIndex(); });
    if (found == buildings.end())
        buildings.push_back(building);
    else
        *found = building;
    // Once the upgrade is over, the request for friends' help with it has no more use.
    if (!building->isUpgrading())
        std::erase(player.getRequestBuildingArray(), building->getIndex());
    player.getIsland()->initNowBilding();
    player.resetAdjustment();
}

// What the building on a site was busy with before a push. The push can end that work before the game's own clock has
// noticed, and screens that wait for the end must hear of it all the same.
class Work {
public:
    Work(Player& player, int site)
    {
        // An empty site leaves neither a level nor orders, so tellEnd has nothing to tell about a
        // building that is new there.
        Building* building = player.getIsland()->getBuildingByIndex(site);
        if (!building)
            return;
        m_sid = building->getSid();
        if (building->isUpgrading())
            m_level = building->getLevel();
        auto* maker = as<Produce>(building);
        m_orders = maker ? maker->getProduceQueue().size() : 0;
        // An order counts as due slightly before its time. With an inaccuracy of 3 seconds, one
        // that ends at 102 is due at 99 but not at 98. The reference keeps the product alive after
        // the queue has dropped it, since tellEnd passes it on.
        if (m_orders > 0 && maker->getProduceQueue().front()->finishTime <= client::currentTimeSeconds() + client::clockInaccuracy)
            m_due = maker->getProduceQueue().front();
    }
    void tellEnd(Building& building) const
    {
        // With another kind of building on the site, levels and queues can't be compared.
        if (building.getSid() != m_sid)
            return;
        // Needs a higher level, so an upgrade that stops without one isn't told as finished.
        if (m_level && building.getLevel() > *m_level)
            Global::globalListenerList->changeO(nullptr, Building::eventFinished, &building);
        auto* maker = as<Produce>(&building);
        // A queue that hasn't become shorter means that no order is over. If it went from 3 to 2
        // and the first was due, that product is told as delivered with 2 left. If it wasn't due,
        // just the request for help is dropped.
        if (!maker || maker->getProduceQueue().size() >= m_orders)
            return;
        // The order that friends were asked to help with is over. The player can ask them again for the next one.
        if (std::erase(Global::player->getRequestPropingArray(), building.getIndex()) > 0)
            fire(ProduceHandler::eventHelpAsked);
        if (!m_due)
            return;
        auto left = make<Integer>(static_cast<int>(maker->getProduceQueue().size()));
        Global::globalListenerList->changeOO(&building, Produce::eventDelivered, m_due.get(), left.get());
    }

private:
    int m_sid = 0;
    std::optional<int> m_level; // the building's level, if it is being upgraded
    std::size_t m_orders = 0;
    Ref<Product> m_due;
};

// Reads the news into the building that stands on the site, if it is of the same kind, so that screens which hold that
// object see the news.
void changeBuilding(Player& player, IoBuffer& buffer)
{
    int site = buffer.readUnsignedByte();
    Ref<Building> building = player.getIsland()->getBuildingByIndex(site);
    // A second reader over the same bytes lets the sid be looked at while `buffer` stays at the
    // start of the record.
    IoBuffer record(buffer.unread());
    // Made before bytesRead, which may change this very object and so wipe out the old state.
    const Work work(player, site);
    // The sid has been read from `record` by now, so bytesRead goes on behind it. If the site is
    // empty or holds another kind, the whole record is read again from `buffer`, sid included,
    // into a new object.
    if (building && record.readUnsignedShort() == building->getSid()) {
        building->bytesRead(&record);
        // After a failed read neither the lists nor the screens are told.
        if (record.hasFailed())
            return;
    } else if (building = Building::bytesReadBuilding(&buffer); !building || buffer.hasFailed())
        return;
    merge(player, building);
    fire(BuildHandler::eventReplaced);
    work.tellEnd(*building);
}

void changeProtection(Player& player, IoBuffer& buffer)
{
    int cell = buffer.readInt(); // the player's own or another one's
    int state = buffer.readUnsignedByte();
    // Only the player's own cell touches his notices, and a state other than 1 passes false. The
    // event goes out for other cells too.
    if (cell == player.getIsLandIndex())
        Global::noticeAll(PlayerOption::ProtectionEnds, state == 1 && player.getIsland()->optCheck(PlayerOption::ProtectionEnds));
    Global::globalListenerList->changeII(nullptr, IslandPushes::eventProtection, cell, state);
}

// Calls `tell` for each building that the push brings, and then tells the end of what the building was busy with.
template <class Tell> void replaceBuildings(Player& player, IoBuffer& buffer, Tell tell)
{
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), 12); i > 0; --i) {
        Ref<Building> building = Building::bytesReadBuilding(&buffer);
        // After a failed read the start of the next building is unknown, so the loop ends.
        // Buildings merged before it stay.
        if (!building || buffer.hasFailed())
            return;
        // The new building names the site, but the Work looks at the old one there, so it must
        // come before the merge.
        const Work work(player, building->getIndex());
        merge(player, building);
        tell(*building);
        work.tellEnd(*building);
    }
}

void addBuildings(Player& player, IoBuffer& buffer)
{
    replaceBuildings(
        player, buffer, [](Building& building) { Global::globalListenerList->changeO(nullptr, Building::eventStarted, &building); });
}

void changeProduction(Player& player, IoBuffer& buffer)
{
    int site = buffer.readUnsignedByte();
    Ref<Building> building = player.getIsland()->getBuildingByIndex(site);
    // Without a building nobody can read the rest, and the push is dropped.
    if (!building)
        return;
    const Work work(player, site);
    building->readDateFromProt(&buffer);
    Global::produceNotice(building.get());
    player.resetAdjustment();
    fire(BuildHandler::eventReplaced);
    work.tellEnd(*building);
}

void helpProduction(Player& player, IoBuffer& buffer)
{
    std::string friendName = buffer.readUtf();
    for (int i = buffer.limitCount(buffer.readByte(), 5); i > 0; --i) {
        Building* building = player.getIsland()->getBuildingByIndex(buffer.readByte());
        auto* maker = as<Produce>(building);
        // Read before the check, so that skipping an entry doesn't shift the next one.
        int seconds = buffer.readInt();
        if (!maker || maker->getProduceQueue().empty())
            continue;
        Product& order = *maker->getProduceQueue().front();
        // Moves the end by the change in duration: from 600 to 480 seconds gives -120, so an end
        // at 5000 becomes 4880. The old produceTime is needed here and is overwritten afterwards.
        order.finishTime = client::timeIn(std::int64_t(seconds) - order.produceTime, order.finishTime);
        order.produceTime = seconds;
        Global::produceNotice(building);
        // For an unknown product the times still change, but no toast is shown.
        if (auto* prop = PropFactory::instance()->getSample<Prop>(order.sid))
            tellHelp("you_had_help_prop_succesed", friendName, prop->getName());
    }
    fire(ProduceHandler::eventHelpAsked);
}

void helpBuilding(Player& player, IoBuffer& buffer)
{
    const std::string friendName = buffer.readUtf();
    // Capturing the name by reference is enough, as replaceBuildings calls the function before it
    // returns and doesn't keep it.
    replaceBuildings(player, buffer, [&friendName](Building& building) {
        tellHelp("you_had_help_build_succesed", friendName, building.getName());
        Global::globalListenerList->changeO(nullptr, BuildHandler::eventHelped, &building);
    });
}

} // namespace

// IslandAtSea and Routes change nothing here: they hand the unread buffer to the listeners, who
// read it themselves.
const ForePort::Pushes islandPushes {
    { NewsPush::Ships, replace<&Island::bytesReadTroop, Island::eventTroops> },
    { NewsPush::Voyage, changeFleet },
    { NewsPush::DamagedShips, replaceDamagedShips },
    { NewsPush::Defence, replace<&Island::bytesReadDefenceFleet, 0> },
    { NewsPush::Alarm, tellAttack },
    { NewsPush::Building, changeBuilding },
    { NewsPush::Protection, changeProtection },
    { NewsPush::IslandAtSea,
        [](Player&, IoBuffer& buffer) { Global::globalListenerList->changeO(nullptr, IslandPushes::eventIsland, &buffer); } },
    { NewsPush::Buildings, addBuildings },
    { NewsPush::Routes,
        [](Player&, IoBuffer& buffer) { Global::globalListenerList->changeO(nullptr, IslandPushes::eventFleets, &buffer); } },
    { NewsPush::Production, changeProduction },
    { NewsPush::HelpedProduction, helpProduction },
    { NewsPush::HelpedBuilding, helpBuilding },
};
