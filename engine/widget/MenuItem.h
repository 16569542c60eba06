#pragma once

#include "engine/scene/Node.h"

namespace engine {

// A place in a menu that can be tapped. It shows nothing by itself: see MenuItemSprite.
class MenuItem : public Node {
public:
    // What a tap does. It gets the item:
    //   MenuItemSprite::create(normal, pressed, nullptr, { this, &Screen::open });
    using Handler = Callback<Object*>;

    static Ref<MenuItem> create(Handler handler = {});
    bool init() override;
    bool init(Handler handler);

    void setHandler(Handler handler) { m_handler = std::move(handler); }
    const Handler& getHandler() const { return m_handler; }

    bool isEnabled() const { return m_enabled; }
    virtual void setEnabled(bool enabled);

    // The pressed look. Screens also use it to mark the chosen one of several items.
    bool isSelected() const { return m_selected; }
    virtual void selected();
    virtual void unselected();

    // What a finger does. Many people tap twice by habit: if another item has come under the finger since, it isn't meant.
    void tap(Point place);
    // A finger has just tapped what is no item, and closed it: what lay below isn't meant by a second tap.
    static void noteTap(Point place);
    // Whether a finger has just tapped the item that is activated. That buys nothing without a question.
    static inline bool isSecondTap = false;
    // Calls the handler, after the click sound where one is wanted. A disabled item does nothing.
    virtual void activate(bool playsSound = true);

private:
    Handler m_handler;
    bool m_enabled = true;
    bool m_selected = false;
};

} // namespace engine
