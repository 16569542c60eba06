#pragma once

#include "engine/base/Callback.h"
#include "scene/CustomLayer.h"

#include <string>

// The modal sheet under every tip and small popup: it dims what lies beneath and takes every touch. Menus
// and lists on it work; a tap anywhere else, or the back key, closes it.
class GlassPane : public CustomLayer {
public:
    // What a tap outside every menu does. Any other number: nothing.
    enum CloseType { CloseAtOnce = 0, ZoomOut = 1 };
    using CloseHandler = engine::Callback<engine::Object*>;

    // The background is a sprite frame's name; empty for none.
    static engine::Ref<GlassPane> create(
        const std::string& background = {}, CloseHandler onClose = {}, engine::Ref<engine::Object> parameter = nullptr);
    // A pane that lies above other panes.
    static engine::Ref<GlassPane> createNextPane(const std::string& background = {});

    bool init() override;
    void setCloseType(int type) { m_closeType = type; }
    void setbackGroundImage(const std::string& frame);
    virtual void close();

    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchMoved(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override;
    void onEnter() override;
    void onExit() override;
    void keyBackSingleClicked() override { close(); }

private:
    bool offer(engine::Node& node, engine::Touch& touch);
    void letGo();

    int m_closeType = CloseAtOnce;
    bool m_closing = false;
    engine::Ref<engine::Touch> m_touch; // the one that counts: on no button, it gives way to the next one
    engine::Ref<engine::Layer> m_claimed; // by that touch: a menu or a list
    CloseHandler m_onClose;
    engine::Ref<engine::Object> m_parameter;
};
