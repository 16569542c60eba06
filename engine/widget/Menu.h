#pragma once

#include "engine/scene/Layer.h"
#include "engine/widget/MenuItem.h"

namespace engine {

using MenuItems = std::vector<Ref<MenuItem>>;

// A layer with items to tap. It takes touches that begin on an item, one at a time, and keeps them from all nodes below.
//
// Such a touch is tracked until it ends: the item under the finger looks selected, and the one under the finger at the
// end is activated.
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

    // Forgets the touch as if it had been cancelled: when the finger is lifted, no item is activated.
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
    void stopTracking() { m_touch = nullptr; }
    MenuItem* getSelectedItem() const { return m_selectedItem.get(); }
    // Sets the item that is activated when the touch ends. How the items look doesn't change.
    void setSelectedItem(MenuItem* item) { m_selectedItem = item; }
    // Gives the selected item its normal look back, forgets it and returns it.
    Ref<MenuItem> unselectItem();

private:
    Ref<Touch> m_touch;
    Ref<MenuItem> m_selectedItem;
    bool m_enabled = true;
};

} // namespace engine
