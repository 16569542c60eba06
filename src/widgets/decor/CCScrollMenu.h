#pragma once

#include "engine/widget/Menu.h"

// A menu for buttons inside lists: a press ends as soon as the finger moves more than five points, so that scrolling
// the list doesn't press the button under the finger.
class CCScrollMenu : public engine::Menu {
public:
    static engine::Ref<CCScrollMenu> create(const engine::MenuItems& items = {}) { return engine::createNode<CCScrollMenu>(items); }
    static engine::Ref<CCScrollMenu> createWithItem(const engine::Ref<engine::MenuItem>& item) { return create({ item }); }

    // With "false", moving the finger doesn't end a press in any scroll menu. The tutorial uses this for the buttons
    // that it wants to be tapped.
    static void setIsMoved(bool isMoved) { m_isMoved = isMoved; }

    void setHandlePriority(int priority) { setTouchPriority(priority); }
    int getHandlePriority() const { return getTouchPriority(); }
    void setIsSwallowsTouches(bool swallows) { setTouchSwallowing(swallows); }
    // With "true", the item that was added last gets the touch if items overlap.
    void setIsRevertTouchPriority(bool reverts) { m_revertsTouchPriority = reverts; }
    // The movements on the button that end a press: 0 all, 1 sideways, 2 up and down, others none.
    void setDisableDirection(unsigned direction) { m_disableDirection = direction; }
    unsigned getDisableDirection() const { return m_disableDirection; }

    void ccTouchMoved(engine::Touch& touch) override;

protected:
    engine::MenuItem* itemForTouch(const engine::Touch& touch) const override;

private:
    static inline bool m_isMoved = true;

    bool m_revertsTouchPriority = false;
    unsigned m_disableDirection = 0;
};
