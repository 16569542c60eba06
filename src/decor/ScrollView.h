#pragma once

#include "engine/widget/Control.h"
#include "engine/widget/Menu.h"
#include "engine/widget/Scroller.h"

// The game's scroll view. It hands each touch on to the menus and controls registered with it, so that
// buttons inside the content can be tapped while a drag scrolls the content.
class ScrollView : public engine::Scroller {
public:
    static engine::Ref<ScrollView> create(engine::Size viewSize = { 200, 200 }, const engine::Ref<engine::Node>& container = nullptr);

    // Registered menus and controls get touches only through the view, also after they are unregistered.
    // Whoever takes a node out of the content unregisters the menus in it.
    void registerMenuDelegate(engine::Menu* menu);
    void unregisterMenuDelegate(engine::Menu* menu) { unregister(menu); }
    void registerControlDelegate(engine::Control* control);
    void unregisterControlDelegate(engine::Control* control) { unregister(control); }
    // Every menu below the node, and every control, too, where they are asked for. Menus inside menus aren't
    // looked for.
    void registerMenuRecursively(engine::Node* node, bool withControls = false);
    void unregisterMenuRecursively(engine::Node* node, bool withControls = false);

    // How far a finger moves before any scroll view follows it. The tutorial sets it out of reach.
    static inline int moveOffsetValue = 5;
    // While off, no view scrolls or zooms; buttons work.
    static void setIsMoved(bool isMoved) { m_isMoved = isMoved; }

    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchMoved(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override;

protected:
    float getDragThreshold() const override { return static_cast<float>(moveOffsetValue); }
    void forgetTouches() override;

private:
    // A registered menu or control that has accepted a touch.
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

    std::vector<engine::Ref<engine::Layer>> m_registered; // the last is asked first
    Claim m_menu;
    Claim m_control;
};
