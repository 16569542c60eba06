#pragma once

#include "engine/widget/Menu.h"

// The menu for items inside scrolled content: a press ends as soon as the finger moves more than five
// points, so that a drag that scrolls a list doesn't also press the button where it began.
class CCScrollMenu : public engine::Menu {
public:
    static engine::Ref<CCScrollMenu> create(const engine::MenuItems& items = {}) { return engine::createNode<CCScrollMenu>(items); }
    static engine::Ref<CCScrollMenu> createWithItem(const engine::Ref<engine::MenuItem>& item) { return create({ item }); }

    // While off, no movement ends a press in any scroll menu. The tutorial holds its buttons that way.
    static void setIsMoved(bool isMoved) { m_isMoved = isMoved; }

    void setHandlePriority(int priority) { setTouchPriority(priority); }
    int getHandlePriority() const { return getTouchPriority(); }
    void setIsSwallowsTouches(bool swallows) { setTouchSwallowing(swallows); }
    // Of items that overlap, the one added last gets the touch.
    void setIsRevertTouchPriority(bool reverts) { m_revertsTouchPriority = reverts; }
    // Which movement ends a press: 0 any, 1 sideways, 2 up and down, others none.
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
