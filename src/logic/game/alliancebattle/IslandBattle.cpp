/*
 * Unpacks a battle over an island into the dictionary and the events with which FightManager plays
 * it. The losses of both sides come first in the buffer, then the result, the header and the
 * events.
 */
#include "game/alliancebattle/IslandBattle.h"

#include "client/IoBuffer.h"
#include "game/alliance/Alliance.h"
#include "game/battle/FightManager.h"
#include "sample/RecordReader.h"
#include "sample/island/Troop.h"

using namespace engine;

namespace {

// The array mixes types: the name is at index 0, and the ships follow. The attackers' array gets
// one more number at its end, so its last element isn't a Troop.
Ref<Array> readLosses(client::IoBuffer& buffer)
{
    auto losses = make<Array>();
    losses->add(make<String>(buffer.readUtf()));
    for (const Ref<Troop>& ships : readRecords<Troop>(buffer, buffer.readByte()))
        losses->add(ships);
    return losses;
}

} // namespace

void replayIslandBattle(client::IoBuffer& buffer)
{
    auto info = make<Dictionary>();
    Ref<Array> attackers = readLosses(buffer);
    attackers->add(make<Integer>(buffer.readUnsignedByte())); // percent of strength that the attackers have lost
    info->set("ownLosses", attackers);
    info->set("otherLosses", readLosses(buffer));
    // The result is told from the player's side: 1 if the name read here is that of his own
    // alliance, otherwise 0.
    info->set("fightResult", make<Integer>(Alliance::isOwn(buffer.readUtf())));
    FightManager::bytesReadHeader(&buffer, *info);
    FightManager::Events events = FightManager::bytesReadFightEventArray(&buffer);
    // Without events there is nothing to play, and the losses read above aren't shown either.
    if (!events.empty())
        FightManager::instance()->init(info, events);
}
