#pragma once

#include "dialogs/CustomLayer.h"
#include "engine/base/Callback.h"

#include <string>

// The modal sheet under every tip and small popup: it dims what lies beneath and takes every touch. Menus and lists on the pane
// work; a tap anywhere else, or the back key, closes the pane.
class GlassPane : public CustomLayer {
public:
    // How a tap outside every menu closes the pane, if at all
    enum CloseType { TapsDoNothing = -1, CloseAtOnce = 0, ZoomOut = 1 };
    using CloseHandler = engine::Callback<engine::Object*>;

    // The background is the name of a sprite frame, or empty if the pane has no background.
    static engine::Ref<GlassPane> create(
        const std::string& background = {}, CloseHandler onClose = {}, engine::Ref<engine::Object> parameter = nullptr);
    // Makes a pane that takes touches before other panes do.
    static engine::Ref<GlassPane> createNextPane(const std::string& background = {});

    bool init() override;
    bool isModal() const override { return true; }
    void setCloseType(int type) { m_closeType = type; }
    void setbackGroundImage(const std::string& frame);
    virtual void close();
    void zoomOut(); // closes the pane after it has shrunk a little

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
    double m_openedAt = 0;
    // The touch that the pane follows. A new touch replaces a touch that presses no button.
    engine::Ref<engine::Touch> m_touch;
    engine::Ref<engine::Layer> m_claimed; // the menu or list that m_touch presses
    CloseHandler m_onClose;
    engine::Ref<engine::Object> m_parameter;
};
