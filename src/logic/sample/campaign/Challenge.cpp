/*
 * Copies a stage together with its troops, so fights can't change the original's, and reads
 * progress from a buffer.
 */
#include "sample/campaign/Challenge.h"

#include "client/IoBuffer.h"

using namespace engine;

Ref<Object> Challenge::copyWithZone(Object*) const
{
    auto copy = make<Challenge>(*this);
    for (Ref<ChallengeTroop>& troop : copy->m_troopArray)
        troop = make<ChallengeTroop>(*troop);
    return copy;
}

void Challenge::bytesRead(client::IoBuffer* buffer) { m_progress = buffer->readByte(); }
