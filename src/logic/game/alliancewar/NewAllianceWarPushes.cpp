/*
 * Handles the server's pushes about the alliances' war. The table at the end ties each kind of
 * push to a reader, wrapped in `toMember` so that it runs only for a player with an alliance. The
 * readers change the manager or the player first and fire events afterwards, because listeners
 * look at the new state.
 */
#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "engine/base/Values.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

using namespace engine;
using client::IoBuffer;
using Manager = NewAllianceWarManager;

namespace {

void showBubble(Player& player, bool isShown)
{
    player.setNewAllianceWar_BubbleShow(isShown);
    fire(Manager::eventBubble);
}

// Reads a push about the war, but only if the player has an alliance.
template <void (*read)(Player& player, IoBuffer& buffer)> void toMember(Player& player, IoBuffer& buffer)
{
    if (Alliance::own())
        read(player, buffer);
}

void changeStage(Player& player, IoBuffer& buffer)
{
    int stage = buffer.readInt();
    // The stage itself isn't stored in the manager here; that happens when the war's data is read
    // again. Outside enrolment the bubble goes at once, while during it the server is asked, as
    // the officer may have nothing left to enrol.
    if (stage != Manager::Enrolment)
        showBubble(player, false);
    else if (Alliance::own()->getOwnMilitaryRank() != MemberInfo::Ordinary) // only officers can enrol the alliance
        make<NewAllianceWarHandle>()->getNewAllianceWarBuddle();
    fire(Manager::eventStage);
    if (stage == Manager::Finished)
        fire(Manager::eventFinished);
}

void enrolAlliance(Player& player, IoBuffer& buffer)
{
    int id = buffer.readInt();
    Manager& war = Manager::getInstance();
    // Flag and id are set before the events, so that screens drawn anew on eventChanged already
    // show the alliance as enrolled.
    war.setenrollStage(true);
    war.setMyAllianceId(id);
    Global::globalListenerList->changeI(nullptr, Manager::eventAllianceEnrolled, id);
    fire(Manager::eventChanged);
    showBubble(player, true);
}

void enrolPlayers(Player&, IoBuffer& buffer)
{
    int count = buffer.readInt();
    Manager::getInstance().setEnrollPlayerNum(count);
    Global::globalListenerList->changeI(nullptr, Manager::eventPlayersEnrolled, count);
    fire(Manager::eventChanged);
}

void beginRound(Player&, IoBuffer& buffer)
{
    int round = buffer.readUnsignedShort();
    Manager& war = Manager::getInstance();
    // The total is 0 until the war's data has been read, so a push for round 1 that comes earlier
    // is ignored too.
    if (round > war.getAllianceWarAllRounds())
        return;
    war.setAllianceWarRounds(round);
    Global::globalListenerList->changeO(nullptr, Manager::eventRound, make<Integer>(round).get());
}

} // namespace

const ForePort::Pushes newAllianceWarPushes {
    { NewsPush::HegemonyStage, toMember<changeStage> },
    { NewsPush::HegemonyAlliance, toMember<enrolAlliance> },
    { NewsPush::HegemonyPlayers, toMember<enrolPlayers> },
    { NewsPush::HegemonyRound, toMember<beginRound> },
};
