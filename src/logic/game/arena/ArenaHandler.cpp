/*
 * Sends the player's arena requests and applies the server's answers. Each request becomes a
 * command to ServerPort::arena, and its answer arrives in action, which picks the branch by action
 * id. The answers change two shared objects, Global::player and Arena::instance(), and events then
 * tell listeners to look at them again. A fight goes on from here to FightManager, which shows it.
 * Saving a formation needs the same handler for request and answer, because the fleets wait in
 * m_fleets meanwhile.
 */
#include "game/arena/ArenaHandler.h"

#include "common/ArenaRules.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/arena/Arena.h"
#include "game/battle/FightManager.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "game/mail/EmailPort.h"
#include "game/main/MainRequests.h"
#include "sample/role/Player.h"

using namespace engine;
using client::IoBuffer;

void ArenaHandler::send(int number) { order(ServerPort::arena, command(number)); }

// Asks without the busy ring, so that the player can go on meanwhile.
void ArenaHandler::getPlayerChallengeInfo() { askQuietly(ServerPort::arena, command(ArenaRequest::GetInfo)); }

void ArenaHandler::attackPlayer(const std::string& name) { order(ServerPort::arena, command(ArenaRequest::Attack).text(name)); }

void ArenaHandler::saveSetting(const FleetPreset& fleets)
{
    // Kept until the answer, because takeFormation gives these fleets to the player and does not
    // read them from the reply. A second save on the same handler before the first answer would
    // replace them.
    m_fleets = fleets;
    Command request = command(ArenaRequest::SaveFormation);
    FleetChoicer::writePlaces(request, fleets);
    order(ServerPort::arena, request);
}

void ArenaHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    // Without a reply the method ends before it touches the player or the arena, and eventChanged
    // is not fired. After "ranking_error" the failure is still told, once the new request is on
    // its way.
    if (!reply) {
        if (event.errorMessage() == "ranking_error") // ranks have changed, so the game asks for the opponents again
            make<ArenaHandler>()->getPlayerChallengeInfo();
        return tellFailure(event);
    }
    // takeFight, takeFormation and several cases below use Global::player without a check of their
    // own, so this test must come first.
    if (!Global::player)
        return;
    switch (event.actionId()) {
    case ArenaRequest::GetInfo:
        Arena::instance().bytesReadInfo(*reply);
        break;
    case ArenaRequest::ClaimReward:
        AwardPane::showPictures(AwardObj::bytesReadAwards(reply));
        Global::player->setIsGetChallengeAward(true);
        MainRequests::tellPower(30);
        fire(CampaignHandler::eventModes);
        break;
    case ArenaRequest::Attack:
        takeFight(*reply);
        break;
    case ArenaRequest::SaveFormation:
        takeFormation(*reply);
        break;
    case ArenaRequest::SkipWait:
        // Ends the wait that takeFight starts after a fight.
        Global::player->setChallengeTime(0);
    }
    // Reached after each answer with a player, even for an action id without a case. For a saved
    // formation, takeFormation has already fired eventFormation.
    fire(Arena::eventChanged, this);
}

void ArenaHandler::takeFight(IoBuffer& reply)
{
    // The order of reading is the message's layout: first the report, then a flag, and arena data
    // only if the flag is true.
    Ref<Email> report = Email::bytesReadEmail(&reply, true);
    EmailPort::getPort()->addNewEmail(report);
    if (reply.readBoolean())
        Arena::instance().bytesReadInfo(reply);
    Player& player = *Global::player;
    // The new count and the wait are set here, on the client, so both hold at once without another
    // request.
    player.setPlayerChallengeCount(player.getPlayerChallengeCount() + 1);
    player.setChallengeTime(ArenaRules::secondsBetweenFights);
    report->resetAndReadBattlePlayData();
    FightManager::instance()->init(report->getPlayerInfoArray(), report->getFightEventArray(), report->getAwardInfoArray());
}

void ArenaHandler::takeFormation(IoBuffer& reply)
{
    Global::player->getChallengeFleetArray() = FleetChoicer::fleetsOf(m_fleets);
    if (reply.readBoolean())
        Arena::instance().bytesReadInfo(reply);
    queueToast("challenge_setting_success");
    fire(Arena::eventFormation, this);
}
