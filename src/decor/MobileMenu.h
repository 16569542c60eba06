#pragma once

#include "engine/widget/Menu.h"

class MobileMenu;

// A screen that lets a MobileMenu drag things about.
class CCMenuDelegate {
public:
    virtual ~CCMenuDelegate() = default;
    // Whether the menu may drag now.
    virtual bool menuBeganActivate(MobileMenu* menu) = 0;
    virtual void menuEndActivate(MobileMenu* menu) = 0;
};

// A menu that can be dragged once its finger has moved a little or rested a third of a second; a tap
// activates its item as usual. Only one of them in the whole program follows a finger at a time.
class MobileMenu : public engine::Menu {
public:
    static engine::Ref<MobileMenu> create(const engine::MenuItems& items = {}) { return engine::createNode<MobileMenu>(items); }
    static engine::Ref<MobileMenu> createWithItem(const engine::Ref<engine::MenuItem>& item) { return create({ item }); }

    void setMenuDelegate(CCMenuDelegate* delegate) { m_delegate = delegate; }
    // What the finger drags: the menu itself, unless told otherwise.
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

    static inline bool clickOnce = false; // one of them follows a finger
    static inline int scheduleUpdateCount = 0;

    engine::Weak<CCMenuDelegate> m_delegate;
    engine::Weak<engine::Object> m_moveObject;
    bool m_dragging = false;
    engine::Point m_start;
    engine::Point m_last;
};
