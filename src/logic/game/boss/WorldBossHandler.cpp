/*
 * Asks for the places of the world bosses or of the Nian and turns both kinds of answer into one
 * list. The list goes to the function given at construction or, without one, to the listeners of
 * eventBosses. A failure is shown to the player only in the first case; otherwise it is just
 * logged.
 */
#include "game/boss/WorldBossHandler.h"

#include "engine/base/Log.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

using namespace engine;

Ref<WorldBossHandler::BossItem> WorldBossHandler::BossItem::bytesRead(client::IoBuffer* buffer)
{
    auto item = make<BossItem>();
    item->islandSid = buffer->readShort();
    item->kind = buffer->readUnsignedByte();
    item->x = buffer->readShort();
    item->y = buffer->readShort();
    return item;
}

void WorldBossHandler::ask(int serverPort, int number) { access(serverPort, command(number)); }

void WorldBossHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* answer = event.reply();
    if (!answer)
        return m_answer ? tellFailure(event) : logWarning("nobody knows where the bosses are: %s", event.errorMessage().c_str());
    bool areWorldBosses = event.actionId() == SeaBossRequest::GetBosses;
    // World bosses come with a count, the Nian with a flag that becomes 0 or 1.
    int count = areWorldBosses ? answer->readByte() : answer->readUnsignedByte() != 0;
    auto bosses = make<Array>();
    // A boss takes 7 bytes: three shorts and one byte.
    for (int i = answer->limitCount(count, 7); i > 0; --i)
        bosses->add(BossItem::bytesRead(answer));
    if (m_answer)
        return m_answer(*bosses);
    Global::globalListenerList->changeO(make<Integer>(areWorldBosses).get(), eventBosses, bosses.get());
}
