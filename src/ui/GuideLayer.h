#pragma once

#include "client/ChangeListener.h"
#include "engine/scene/Layer.h"

// What a tutorial lays over the screen, unseen: the player can only touch a hole in it, the button that the
// step asks for, and the tutorial hears when that was tapped. The layer takes every other touch.
class GuideLayer : public engine::Layer, public client::ChangeListener {
public:
    static constexpr int eventForgetTouch = 1090; // also MainRequests::eventCommand232

    static engine::Ref<GuideLayer> create() { return engine::createNode<GuideLayer>(); }
    bool init() override;

    void setRect(const engine::Rect& hole); // in world space; no finger that lies there already is meant
    const engine::Rect& getRect() const { return m_hole; }
    bool isTouchEnable() const { return m_isTouchEnable; }
    bool isFullTouch() const { return m_isFullTouch; }
    bool isHoleTouched() const { return m_touch && m_hole.contains(m_startPoint); }
    // While off, every touch is taken and nothing is told.
    void setIsTouchEnable(bool enabled) { m_isTouchEnable = enabled; }
    // A tap anywhere counts.
    void setFullTouch(bool full) { m_isFullTouch = full; }
    void setListener(engine::Callback<> listener) { m_listener = std::move(listener); }

    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override;
    void change(engine::Object* source, int code) override;
    void onEnter() override;
    void onExit() override;
    // The back key then does nothing: what lies below can't go away.
    static bool isOnStage() { return layersOnStage > 0; }

private:
    void forgetTouch();

    static inline int layersOnStage = 0;

    bool m_isTouchEnable = true;
    bool m_isFullTouch = true;
    engine::Rect m_hole;
    engine::Callback<> m_listener;
    engine::Ref<engine::Touch> m_touch; // the one that counts: outside the hole, it gives way to the next one
    engine::Point m_startPoint;
};
