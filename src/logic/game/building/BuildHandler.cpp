/*
 * Sends orders about the building on one site and repeats on the player's island what the server
 * has accepted. Some orders are checked here first, and a failed check sends nothing. On success
 * action() lets the island do the change itself, or puts in the building that the server has sent.
 * Notices for the end of a job and the list of sites with a request for help are kept in step with
 * this; a refusal changes neither.
 */
#include "game/building/BuildHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

// Tags that order() takes and action() gets back. Hurrying a job and finishing an upgrade at once
// share Finish, as both answers carry the building's new state.
enum Action { Start = 2000, Remove = 2001, Upgrade = 2002, Cancel = 2003, Help = 2004, Finish = 4001, Convert = 2100 };

void forgetHelp(int index) { std::erase(Global::player->getRequestBuildingArray(), index); }

// Plans the notice for the end of the job that has just begun. The site can be empty if a new login has replaced the
// port's buildings since the order.
void announceEnd(int site)
{
    if (Building* building = Global::player->getIsland()->getBuildingByIndex(site))
        Global::buildNotice({ Ref<Building>(building) });
}

// Swaps the object in the list, so pointers to the old building no longer show the island's state.
// If no building has this site, nothing is added.
void replace(int site, const Ref<Building>& building)
{
    std::vector<Ref<Building>>& buildings = Global::player->getIsland()->getBuildingArray();
    auto found = std::ranges::find(buildings, site, [](const Ref<Building>& one) { return one->getIndex(); });
    if (found != buildings.end())
        *found = building;
    Global::player->getIsland()->initNowBilding();
}

} // namespace

void BuildHandler::startBuild()
{
    // This building serves only for the check. The one on the island is made by
    // constructBuilding() after the server's answer.
    Ref<Building> building = BuildingFactory::instance()->create<Building>(m_sid);
    if (!building || !building->checkBuild(Global::player.get(), m_index))
        return;
    order(ServerPort::building, command(BuildingRequest::Build).byte(m_index).number16(m_sid), Start);
}

void BuildHandler::upgradeBuild()
{
    if (!Global::player->getIsland()->checkUpgradeBuildingByIndex(Global::player.get(), m_index))
        return;
    order(ServerPort::building, command(BuildingRequest::Upgrade).byte(m_index), Upgrade);
}

void BuildHandler::cancelBuild() { order(ServerPort::building, command(BuildingRequest::CancelJob).byte(m_index), Cancel); }

void BuildHandler::removeBuild() { order(ServerPort::building, command(BuildingRequest::Remove).byte(m_index), Remove); }

void BuildHandler::accelerateBuild()
{
    order(ServerPort::building, command(BuildingRequest::Hurry).byte(m_index).byte(BuildingRequest::Job), Finish);
}

bool BuildHandler::checkImmediateUpgrade() const
{
    if (Global::player->getIsland()->checkUpgradeBuildingByIndexNocheckBuildQueue(Global::player.get(), m_index))
        return true;
    toast("not enough director");
    return false;
}

void BuildHandler::immediateUpgradeBuild()
{
    if (!checkImmediateUpgrade())
        return;
    order(ServerPort::building, command(BuildingRequest::FinishAtOnce).byte(m_index), Finish);
}

void BuildHandler::helpBuild()
{
    order(ServerPort::building, command(BuildingRequest::AskForHelp).byte(m_index).byte(BuildingRequest::Job).number(m_sid), Help);
}

void BuildHandler::covertBuild(int target)
{
    order(ServerPort::building, command(BuildingRequest::Convert).byte(m_index).byte(target), Convert);
}

void BuildHandler::tellRefusal(const std::string& reason)
{
    // The server's text is compared literally, so it must stay exactly as it is here. Other
    // reasons are simply shown.
    if (reason != "produce deque is full")
        return PromptDialogLayer::tell(refusalText(reason));
    // While the player's state is below the number of entries in GEM_FOR_VIP, the event is fired;
    // from there on, the dialog tells that the queue is full.
    if (Global::player->getUser_state() < static_cast<int>(Player::GEM_FOR_VIP.size()))
        fire(eventQueueFull);
    else
        showDialog("DequeFullMaxVip");
}

void BuildHandler::tellHelpAsked()
{
    bool hasFriends = !Global::player->getFriendList().empty();
    toast(hasFriends ? "help_asked" : "you_have_no_friend");
}

void BuildHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* answer = event.reply();
    if (!answer)
        return tellRefusal(event.errorMessage());
    Player* player = Global::player.get();
    Island& island = *player->getIsland();
    switch (event.actionId()) {
    case Start:
        island.constructBuilding(player, m_index, m_sid);
        // Must follow the island's change, since announceEnd() looks the building up on its site.
        announceEnd(m_index);
        if (!GuideManager::checkGuide())
            Global::globalListenerList->changeI(this, eventGuide, m_index);
        return;
    case Upgrade:
        island.upgradeBuildingByIndex(player, m_index);
        return announceEnd(m_index);
    case Remove:
        island.removeBuildingByIndex(m_index);
        return;
    case Cancel:
        // On false the job stays as it is on the island, but the request for help is forgotten in
        // both cases.
        if (answer->readBoolean()) {
            // The notice is cancelled first, while the building still has the state of the running
            // job.
            if (Building* building = island.getBuildingByIndex(m_index))
                Global::cancelBuildNotice(building);
            island.cancelBuildingUpgrade(player, m_index);
        }
        return forgetHelp(m_index);
    case Help:
        tellHelpAsked();
        // Remembers the site until the job is cancelled or finished, when forgetHelp() removes it.
        player->getRequestBuildingArray().push_back(m_index);
        return fire(eventHelpAsked);
    case Finish:
        return finish(*answer);
    case Convert:
        return convert(*answer);
    }
}

void BuildHandler::finish(client::IoBuffer& answer)
{
    // Done before the building is read, so the request goes even if the data proves unreadable.
    forgetHelp(m_index);
    Ref<Building> building = Building::bytesReadBuilding(&answer);
    // A building that was read only in part must not replace the one on the island.
    if (!building || answer.hasFailed())
        return;
    // The old notice has to go before the new one is planned below, or the cancelling could hit
    // the new one.
    Global::cancelBuildNotice(building.get());
    replace(m_index, building);
    Global::player->resetAdjustment();
    Global::globalListenerList->changeO(this, Building::eventFinished, building.get());
    if (!building->isUpgrading())
        return;
    Global::buildNotice({ building }); // plans the notice for the end of the next level, which the server has begun by itself
    Global::globalListenerList->changeO(this, Building::eventStarted, building.get());
}

void BuildHandler::convert(client::IoBuffer& answer)
{
    // The site comes from the answer, not from m_index, and must be read before the building.
    int site = answer.readUnsignedByte();
    Ref<Building> building = Building::bytesReadBuilding(&answer);
    if (!building || answer.hasFailed())
        return;
    replace(site, building);
    Global::globalListenerList->changeO(this, eventConverted, building.get());
}
