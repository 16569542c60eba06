/*
 * Plays an animation's pictures on a sprite as an action. At the start it remembers the sprite's
 * picture if that is to be restored, each update turns the share of time gone into an index, and
 * the end hands the remembered picture back. Reversing builds a new animation from the same
 * pictures in backward order.
 */
#include "engine/draw/Animation.h"

#include "engine/draw/Sprite.h"

namespace engine {

namespace {

class Animate : public Copying<Animate, IntervalAction> {
public:
    explicit Animate(const Ref<Animation>& animation)
        : Copying(animation->getDuration())
        , m_animation(animation)
    {
    }
    void startWithTarget(Node* target) override
    {
        IntervalAction::startWithTarget(target);
        // No index equals -1, so the first update sets a picture even if it is number 0.
        m_shown = -1;
        auto* sprite = as<Sprite>(target);
        m_former = sprite && m_animation->restores() ? sprite->getSpriteFrame() : nullptr;
    }
    void stop() override
    {
        if (auto* sprite = as<Sprite>(getTarget()))
            sprite->setSpriteFrame(std::exchange(m_former, nullptr));
        IntervalAction::stop();
    }
    void update(float t) override
    {
        auto* sprite = as<Sprite>(getTarget());
        const auto& frames = m_animation->getFrames();
        if (!sprite || frames.empty())
            return;
        int count = static_cast<int>(frames.size());
        // With 4 frames, t = 0.5 gives 2; t = 1 would give 4, past the end, and is held at 3.
        int index = std::min(static_cast<int>(t * static_cast<float>(count)), count - 1);
        if (std::exchange(m_shown, index) != index)
            sprite->setSpriteFrame(frames[index]);
    }
    ActionRef reverse() const override { return make<Animate>(m_animation->reversed()); }

private:
    Ref<Animation> m_animation;
    Ref<SpriteFrame> m_former;
    int m_shown = -1;
};

} // namespace

Ref<Animation> Animation::reversed() const
{
    return make<Animation>(std::vector<Ref<SpriteFrame>>(m_frames.rbegin(), m_frames.rend()), m_secondsPerFrame, m_restores);
}

ActionRef animate(const Ref<Animation>& animation) { return make<Animate>(animation); }

} // namespace engine
