#pragma once

#include "client/ChangeListener.h"
#include "engine/scene/Layer.h"

// An invisible layer that tutorials lay over the screen. It takes all touches except those in its hole, where the
// button is that the player should tap, and tells its listener of taps.
class GuideLayer : public engine::Layer, public client::ChangeListener {
public:
    // makes the layer forget the current touch, whoever sends it; MainRequests::eventCommand232 has the same number
    static constexpr int eventForgetTouch = 1090;

    static engine::Ref<GuideLayer> create() { return engine::createNode<GuideLayer>(); }
    bool init() override;

    void setRect(const engine::Rect& hole); // `hole` is in world coordinates; a touch that has begun before doesn't count
    const engine::Rect& getRect() const { return m_hole; }
    bool isTouchEnable() const { return m_isTouchEnable; }
    bool isFullTouch() const { return m_isFullTouch; }
    bool isHoleTouched() const { return m_touch && m_hole.contains(m_startPoint); }
    // With "false", the layer takes every touch and never calls its listener.
    void setIsTouchEnable(bool enabled) { m_isTouchEnable = enabled; }
    // With "true", the listener is called for a tap anywhere.
    void setFullTouch(bool full) { m_isFullTouch = full; }
    void setListener(engine::Callback<> listener) { m_listener = std::move(listener); }

    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override;
    void change(engine::Object* source, int code) override;
    void onEnter() override;
    void onExit() override;
    // Whether a tutorial covers the screen. The back key then closes only dialogs and panes.
    static bool isOnStage() { return layersOnStage > 0; }

private:
    void forgetTouch();

    static inline int layersOnStage = 0;

    bool m_isTouchEnable = true;
    bool m_isFullTouch = true;
    engine::Rect m_hole;
    engine::Callback<> m_listener;
    engine::Ref<engine::Touch> m_touch; // the touch that is followed; if it began outside the hole, the next touch replaces it
    engine::Point m_startPoint;
};
