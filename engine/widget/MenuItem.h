#pragma once

#include "engine/scene/Node.h"

namespace engine {

// A place in a menu that can be tapped. The item itself draws nothing; MenuItemSprite does.
class MenuItem : public Node {
public:
    // The function that a tap calls. It gets the item:
    //   MenuItemSprite::create(normal, pressed, nullptr, { this, &Screen::open });
    using Handler = Callback<Object*>;

    static Ref<MenuItem> create(Handler handler = {});
    bool init() override;
    bool init(Handler handler);

    void setHandler(Handler handler) { m_handler = std::move(handler); }
    const Handler& getHandler() const { return m_handler; }

    bool isEnabled() const { return m_enabled; }
    virtual void setEnabled(bool enabled);

    // Whether the item has its pressed look, which screens also use to mark the chosen one of several items.
    bool isSelected() const { return m_selected; }
    virtual void selected();
    virtual void unselected();

    // Called when a finger has tapped this item. Many people tap twice by habit. If the first tap has brought
    // another item under the finger, the second one is ignored.
    void tap(Point place);
    // Notes a tap that hits no menu item but would close a panel. A second tap at this place won't activate the item that
    // lies below the panel. Returns false if this is the second tap itself: the first may have opened the panel.
    static bool noteTap(Point place);
    // Whether the running activation comes from the second of two quick taps. Such a tap must not pay for anything
    // without a question.
    static inline bool isSecondTap = false;
    // Calls the handler, after the click sound if playsSound is set. A disabled item does nothing.
    virtual void activate(bool playsSound = true);

private:
    Handler m_handler;
    bool m_enabled = true;
    bool m_selected = false;
};

} // namespace engine
