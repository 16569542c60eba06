/*
 * Starts a group of clips at one shared moment and steps them until none is left. init() must run
 * once before run(), since it turns stored times into times of the caller's clock.
 */
#include "game/keyframe/MultiAni.h"

#include <algorithm>

MultiAni::MultiAni(const MultiAni& other)
    : Object(other)
    , m_blockTime(other.m_blockTime)
    , m_delayTime(other.m_delayTime)
    , m_isBlock(other.m_isBlock)
    , m_isRefNode(other.m_isRefNode)
{
    for (const auto& clip : other.m_clips)
        m_clips.emplace_back(engine::as<KeyFrameAni>(clip->copy()));
}

void MultiAni::init(std::int64_t now)
{
    std::int64_t start = now + m_delayTime;
    for (const auto& clip : m_clips) {
        if (m_isRefNode)
            clip->setRefNode(m_refNode);
        clip->setParent(m_parent.lock());
        clip->init(start);
    }
    // With now 1000, a delay of 200 and a block time of 500, blocking ends at 1700. Zero stays
    // zero, which leaves the decision to the flags.
    if (m_blockTime != 0)
        m_blockTime += start;
}

int MultiAni::run(std::int64_t now)
{
    // Backwards, so that erasing a clip doesn't move those still to be visited.
    for (std::size_t i = m_clips.size(); i-- > 0;)
        if (m_clips[i]->run(now) == Finished)
            m_clips.erase(m_clips.begin() + static_cast<std::ptrdiff_t>(i));
    return m_clips.empty() ? 0 : 1;
}

bool MultiAni::isBlock(std::int64_t now) const
{
    if (m_blockTime != 0)
        return now < m_blockTime;
    return m_isBlock || std::any_of(m_clips.begin(), m_clips.end(), [now](const auto& clip) { return clip->isBlock(now); });
}
