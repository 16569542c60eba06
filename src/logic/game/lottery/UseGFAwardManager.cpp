/*
 * Holds the 25 stages of the spending activity and works out which of them can be claimed.
 * bytesRead() fills the stages and the gems spent so far; setPaygems() and changeAwardState() then
 * keep them current. States aren't stored but derived from those values at each query, with tags
 * from 1 mapped to indexes from 0.
 */
#include "game/lottery/UseGFAwardManager.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/activity/EfficientPromotion.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

#include <algorithm>

namespace {

ActivityRecord::Kind<UseGFAwardManager> useGFAwardManager;

constexpr int wheels[] { 3, 7, 11, 15, 18, 20, 22, 24, UseGFAwardManager::stages };

} // namespace

bool UseGFAwardManager::isWheel(int tag) { return std::ranges::find(wheels, tag) != std::end(wheels); }

// The server sends all stages with a chest first, then those with a wheel.
void UseGFAwardManager::bytesRead(client::IoBuffer* buffer)
{
    // Both times are worked out from the same moment, so they can't drift apart by a second.
    const int now = client::currentRectifiedTimeSeconds();
    m_awardTime = client::timeIn(buffer->readInt(), now);
    m_endTime = client::timeIn(buffer->readInt(), now);
    m_paygems = buffer->readInt();
    // The first pass fills the 16 chests, tags 1, 2, 4, 5, 6, 8 and so on; the second fills the 9
    // wheels, from tag 3 to tag 25.
    for (bool areWheels : { false, true })
        for (int tag = 1; tag <= stages; ++tag)
            if (isWheel(tag) == areWheels)
                m_stages[static_cast<std::size_t>(tag - 1)] = readStage(*buffer);
}

// Reads a stage. The server sends gems as an item with sid 0.
UseGFAwardManager::Stage UseGFAwardManager::readStage(client::IoBuffer& buffer)
{
    Stage stage;
    stage.isClaimed = buffer.readBoolean();
    // Nothing more is sent for a claimed stage, so it keeps 0 gems and no awards.
    if (stage.isClaimed)
        return stage;
    stage.gems = buffer.readInt();
    // Counts single values, not awards: 4 values make two pairs of sid and count. The loop also
    // ends when the buffer has failed.
    const int values = buffer.readByte();
    for (int i = 0; i < values && !buffer.hasFailed(); i += 2) {
        const int sid = buffer.readInt();
        const int count = buffer.readShort();
        stage.awards.emplace_back(sid ? AwardObj::Item : AwardObj::Gems, count, sid);
    }
    return stage;
}

void UseGFAwardManager::tellTimes(EfficientPromotion& row) const
{
    row.setTime(m_awardTime);
    row.setAwardTime(m_endTime);
}

void UseGFAwardManager::tellEnd() const { fire(eventOver); }

const UseGFAwardManager::Stage& UseGFAwardManager::stageOf(int tag) const
{
    // Tags out of range are drawn to the nearest stage: 0 gives the first, 26 the last.
    return m_stages[static_cast<std::size_t>(std::clamp(tag, 1, stages) - 1)];
}

ClaimState::State UseGFAwardManager::getState(int tag) const
{
    // Has to come first, since a stage claimed before the record was read asks for 0 gems and
    // would pass as claimable.
    if (judgeState(tag))
        return Claimed;
    return m_paygems < getTagStageGem(tag) ? NotClaimable : Claimable;
}

bool UseGFAwardManager::hasClaim() const
{
    for (int tag = 1; tag <= stages; ++tag)
        if (getState(tag) == Claimable)
            return true;
    return false;
}

bool UseGFAwardManager::judgeCanGetAward() const { return !std::ranges::all_of(m_stages, &Stage::isClaimed); }

int UseGFAwardManager::getCurStage() const
{
    // With stages at 100, 300 and 500 gems and 300 spent, the result is index 2. When all are
    // reached, the search ends at 25 and is cut to 24.
    auto next = std::ranges::find_if(m_stages, [this](const Stage& stage) { return stage.gems > m_paygems; });
    return std::min(static_cast<int>(next - m_stages.begin()), stages - 1);
}

void UseGFAwardManager::changeAwardState(int gems)
{
    if (auto stage = std::ranges::find(m_stages, gems, &Stage::gems); stage != m_stages.end())
        stage->isClaimed = true;
}
