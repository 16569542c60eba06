#pragma once

#include "engine/widget/Menu.h"

class MobileMenu;

// Implemented by screens in which players drag things with a MobileMenu.
class CCMenuDelegate {
public:
    virtual ~CCMenuDelegate() = default;
    // Returns whether the player may drag the menu now.
    virtual bool menuBeganActivate(MobileMenu* menu) = 0;
    virtual void menuEndActivate(MobileMenu* menu) = 0;
};

// A menu that the player can drag after moving the finger a little or holding it for a third of a second. A tap
// activates its item as usual. Only one MobileMenu at a time reacts to a finger.
class MobileMenu : public engine::Menu {
public:
    static engine::Ref<MobileMenu> create(const engine::MenuItems& items = {}) { return engine::createNode<MobileMenu>(items); }
    static engine::Ref<MobileMenu> createWithItem(const engine::Ref<engine::MenuItem>& item) { return create({ item }); }

    void setMenuDelegate(CCMenuDelegate* delegate) { m_delegate = delegate; }
    // The node that moves with the finger. Without it, the menu itself moves.
    void setMoveObject(engine::Object* object) { m_moveObject = object; }
    engine::Object* getMoveObject() { return m_moveObject ? m_moveObject.get() : this; }

    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchMoved(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override;
    void update(float seconds) override;

private:
    void askDelegate();
    void endPress();

    static inline bool clickOnce = false; // whether any MobileMenu is being touched
    static inline int scheduleUpdateCount = 0;

    engine::Weak<CCMenuDelegate> m_delegate;
    engine::Weak<engine::Object> m_moveObject;
    bool m_dragging = false;
    engine::Point m_start;
    engine::Point m_last;
};
