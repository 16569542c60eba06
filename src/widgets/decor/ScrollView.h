#pragma once

#include "engine/widget/Control.h"
#include "engine/widget/Menu.h"
#include "engine/widget/Scroller.h"

// The game's scroll view. It passes touches on to menus and controls inside its content, if they are registered, so
// that buttons can be tapped and a drag still scrolls the content.
class ScrollView : public engine::Scroller {
public:
    static engine::Ref<ScrollView> create(engine::Size viewSize = { 200, 200 }, const engine::Ref<engine::Node>& container = nullptr);

    // A registered menu or control gets touches only from this view, even after it is unregistered. Unregister a node's
    // menus when you remove the node from the content.
    void registerMenuDelegate(engine::Menu* menu);
    void unregisterMenuDelegate(engine::Menu* menu) { unregister(menu); }
    void registerControlDelegate(engine::Control* control);
    void unregisterControlDelegate(engine::Control* control) { unregister(control); }
    // Registers or unregisters all menus below the node, and with withControls all controls, too. Doesn't look for
    // menus inside menus.
    void registerMenuRecursively(engine::Node* node, bool withControls = false);
    void unregisterMenuRecursively(engine::Node* node, bool withControls = false);

    // How many points a finger has to move before a scroll view follows it. The tutorial sets a huge value, so that
    // nothing scrolls.
    static inline int moveOffsetValue = 5;
    // With "false", no scroll view scrolls or zooms, but buttons still work.
    static void setIsMoved(bool isMoved) { m_isMoved = isMoved; }

    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchMoved(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override;

protected:
    float getDragThreshold() const override { return static_cast<float>(moveOffsetValue); }
    void forgetTouches() override;

private:
    // A touch, and the registered menu or control that handles it.
    struct Claim {
        engine::Ref<engine::Layer> owner;
        engine::Ref<engine::Touch> touch;
    };

    bool isRegistered(const engine::Layer* entry) const;
    std::vector<engine::Ref<engine::Layer>>::iterator placeFor(const engine::Menu& menu);
    void unregister(engine::Layer* entry);
    template <class Kind> void offer(engine::Touch& touch, Claim& claim);
    Claim takeClaim(Claim& claim, const engine::Touch& touch);

    static inline bool m_isMoved = true;

    std::vector<engine::Ref<engine::Layer>> m_registered; // menus and controls; the last one is offered a touch first
    Claim m_menu;
    Claim m_control;
};
