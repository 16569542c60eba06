/*
 * Orders a move of the home and, once the server agrees, takes over the new cell and uses up a
 * prop. Each order notes its prop in m_prop and the answer looks there, so one object serves one
 * order at a time.
 */
#include "game/map/IslandMoveHandle.h"

#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "scene/PromptDialogLayer.h"

using namespace engine;

namespace {

constexpr int serverPort = 1015;
enum Command { Anywhere = 1, WithProp, ForGems };
constexpr int eventPropUsed = 1033;

} // namespace

void IslandMoveHandle::move()
{
    m_prop = randomProp;
    client::IoBuffer request;
    request.writeByte(Anywhere);
    order(serverPort, request, 0);
}

void IslandMoveHandle::moveTo(int cell, bool forGems)
{
    m_prop = chosenProp;
    client::IoBuffer request;
    request.writeByte(forGems ? ForGems : WithProp);
    request.writeInt(cell);
    order(serverPort, request, 0);
}

void IslandMoveHandle::action(client::ActionEvent& event)
{
    client::IoBuffer* answer = event.reply();
    if (!answer)
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    int cell = answer->readInt();
    Global::player->setIsLandIndex(cell);
    Global::globalListenerList->changeI(this, eventMoved, cell);
    // The Ref is taken before the removal, so the event still has its prop when the last one goes.
    if (Ref<Prop> prop = Global::player->getPropBySid(m_prop)) {
        Global::player->removeProp(m_prop, 1);
        Global::globalListenerList->changeO(this, eventPropUsed, prop.get());
    }
}
