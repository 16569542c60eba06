#pragma once

#include "engine/scene/Layer.h"
#include "engine/widget/MenuItem.h"

namespace engine {

using MenuItems = std::vector<Ref<MenuItem>>;

// A layer of items to tap. It takes one touch at a time and keeps it from all that lies below.
//
// It waits until a touch begins on an item, then tracks that touch: the item under the finger is
// selected, and the one under it at the end is activated.
class Menu : public Layer {
public:
    static constexpr int defaultTouchPriority = -128;

    static Ref<Menu> create(const MenuItems& items = {});
    static Ref<Menu> createWithItem(const Ref<MenuItem>& item) { return create({ item }); }
    bool init() override;
    bool init(const MenuItems& items);

    bool isEnabled() const { return m_enabled; }
    void setEnabled(bool enabled);
    void setTouchEnabled(bool enabled) override;

    // Lets go of the touch as if it had been cancelled: lifting the finger activates nothing.
    void cancelPress();

    bool ccTouchBegan(Touch& touch) override;
    void ccTouchMoved(Touch& touch) override;
    void ccTouchEnded(Touch& touch) override;
    void ccTouchCancelled(Touch& touch) override;

    using Layer::removeChild;
    Ref<Node> removeChild(Node* child, bool cleanUp = true) override;
    void onExit() override;

protected:
    // The first visible, enabled item under the touch.
    virtual MenuItem* itemForTouch(const Touch& touch) const;
    static bool isHit(const MenuItem& item, const Touch& touch);

    bool isTracking(const Touch& touch) const { return m_touch == &touch; }
    // From tracking back to waiting.
    void stopTracking() { m_touch = nullptr; }
    MenuItem* getSelectedItem() const { return m_selectedItem.get(); }
    // Changes which item the end of the touch activates, not how items look.
    void setSelectedItem(MenuItem* item) { m_selectedItem = item; }
    // Gives the item its normal look back and forgets it. Returns it.
    Ref<MenuItem> unselectItem();

private:
    Ref<Touch> m_touch; // null while the menu waits
    Ref<MenuItem> m_selectedItem;
    bool m_enabled = true;
};

} // namespace engine
