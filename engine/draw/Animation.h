#pragma once

#include "engine/action/Actions.h"
#include "engine/draw/SpriteFrame.h"

#include <vector>

namespace engine {

// A series of pictures, each shown for the same time.
class Animation : public Object {
public:
    // If restores is true, the sprite gets its former picture back at the end.
    Animation(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame, bool restores = false)
        : m_frames(std::move(frames))
        , m_secondsPerFrame(secondsPerFrame)
        , m_restores(restores)
    {
    }

    const std::vector<Ref<SpriteFrame>>& getFrames() const { return m_frames; }
    float getDuration() const { return m_secondsPerFrame * static_cast<float>(m_frames.size()); }
    bool restores() const { return m_restores; }
    Ref<Animation> reversed() const;

private:
    std::vector<Ref<SpriteFrame>> m_frames;
    float m_secondsPerFrame;
    bool m_restores;
};

// An action that plays the animation once, on a sprite.
ActionRef animate(const Ref<Animation>& animation);

} // namespace engine
