#pragma once

#include "client/TimerEvent.h"
#include "engine/widget/Menu.h"

// A menu that activates an item ten times a second while the finger holds it. A short tap activates it once.
class ContinuousMenu : public engine::Menu, public client::TimerListener {
public:
    static constexpr int eventTouchEnded = 1946; // fired when the finger that has pressed an item is lifted, even beside the item

    static engine::Ref<ContinuousMenu> create(const engine::MenuItems& items = {}) { return engine::createNode<ContinuousMenu>(items); }
    static engine::Ref<ContinuousMenu> createWithItem(const engine::Ref<engine::MenuItem>& item) { return create({ item }); }

    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchMoved(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override;
    void onTimer(client::TimerEvent& event) override;

private:
    void repeat(float = 0);

    bool m_repeated = false;
};
