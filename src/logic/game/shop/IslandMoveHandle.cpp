/*
 * Moves the island by one of three orders, which share send() and action(). The random move goes
 * out after a confirmation; the chosen move first fires eventChoose and waits for moveTo(). The
 * answer holds the new cell, and only then is the prop taken from the player.
 */
#include "game/shop/IslandMoveHandle.h"

#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"

using namespace engine;

void IslandMoveHandle::use(PropHandler&, int)
{
    if (Global::player->getIsland()->getCurrentActionFleetNum(Global::player.get()) != 0)
        return showDialog("randomMoveIslandError1");
    // The callback may run after use() has returned, so it holds a Ref that keeps this handle
    // alive.
    auto sure = [self = Ref<IslandMoveHandle>(this)](Object*) { self->move(); };
    PromptDialogLayer::ask(Global::translate("randomMoveIsland"), "randomMoveIslandOK", sure);
}

void IslandMoveHandle::move() { send(command(MoveRequest::MoveAnywhere), ItemSid::driftingOrders); }

void IslandMoveHandle::send(const Command& request, int propSid)
{
    m_propSid = propSid;
    order(ServerPort::move, request, 0);
}

void IslandMoveHandle::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    int cell = event.reply()->readInt();
    if (event.reply()->hasFailed())
        return;
    Global::player->setIsLandIndex(cell);
    Global::globalListenerList->changeI(this, eventMoved, cell);
    // The Ref keeps the prop alive for the event below, even if removeProp drops the last one. A
    // move paid with gems has sid 0.
    Ref<Prop> prop(Global::player->getPropBySid(m_propSid));
    if (!prop)
        return;
    Global::player->removeProp(m_propSid, 1);
    Global::globalListenerList->changeO(this, PropHandler::eventResult, prop.get());
}

void IslandMoveByLocationHandle::use(PropHandler&, int) { fire(eventChoose, this); }

void IslandMoveByLocationHandle::moveTo(int cell, bool paysGems)
{
    send(command(paysGems ? MoveRequest::MoveForGems : MoveRequest::MoveWithProp).number(cell), paysGems ? 0 : ItemSid::surveyOrders);
}
