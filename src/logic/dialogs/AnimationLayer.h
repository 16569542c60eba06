#pragma once

#include "client/ChangeListener.h"
#include "client/Timer.h"
#include "engine/scene/Layer.h"

// The busy indicator. While a request waits for its answer, this layer keeps every touch away, and soon shows a turning
// ring (setDelayTime). Requests count themselves in and out through the global event bus.
class AnimationLayer : public engine::Layer, public client::ChangeListener, public client::TimerListener {
public:
    static AnimationLayer* instance();

    int increaseCount();
    int decreaseCount();
    // Keeps touches away for so many seconds, counted from the next frame on, as a motion that starts now is.
    void increaseCountWithTime(float seconds);

    // How long the ring stays hidden after the layer has come up, in milliseconds.
    void setDelayTime(float milliseconds) { m_delay = static_cast<int>(milliseconds); }
    void setAnimationSprite(const engine::Ref<engine::Node>& ring);
    void setAnimationSpriteVisible(bool visible);
    // Whether the ring turns. While the layer has kept touches away for a moment only, the ring is hidden.
    bool isRingShown() const { return isVisible() && m_ring && m_ring->isVisible(); }

    // Moves the layer to the main screen's scene, and remembers that scene: there the layer lies below dialogs, elsewhere above all.
    void mySetParent(engine::Node* node);
    void clear();

    bool init() override;
    void onEnter() override;
    void setVisible(bool visible) override;
    bool ccTouchBegan(engine::Touch& touch) override;
    void change(engine::Object* source, int code) override;
    void onTimer(client::TimerEvent& event) override;

private:
    static engine::Ref<engine::Node> initAnimationNode();
    static void resumeSchedulerAndActions(engine::Node* node);
    void joinRunningScene();
    void join(engine::Node& scene);
    void reveal();

    std::int64_t m_shownAt = 0;
    std::int64_t m_ringDue = 0;
    int m_count = 0;
    int m_delay = 1000;
    engine::Ref<engine::Node> m_ring;
    engine::Weak<engine::Node> m_mainScene;
};
