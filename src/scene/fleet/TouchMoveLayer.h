#pragma once

#include "decor/MobileMenu.h"

// Tells a TouchMoveLayer which of the six places can be dragged, and takes its taps and drags.
class TouchMoveDelegate {
public:
    virtual ~TouchMoveDelegate() = default;
    virtual void tapPlace(int tag) = 0;
    virtual bool isMovable(int tag) const = 0;
    virtual void pickUp() { } // called when a drag begins
    // `target` is the place over which the player has let go of `dragged`; 0 for none.
    virtual void exchangeNode(int target, int dragged) = 0;
};

// Lets the player drag ships or officers between the six places of a fleet. During a drag, no other finger can tap
// anything.
class TouchMoveLayer : public engine::Layer, public CCMenuDelegate {
public:
    static constexpr int places = 6;

    // `page` has the six places as its children, with the tags from `firstTag` on.
    static engine::Ref<TouchMoveLayer> create(engine::Node* page, int firstTag, TouchMoveDelegate* delegate)
    {
        return engine::createNode<TouchMoveLayer>(page, firstTag, delegate);
    }
    using Layer::init;
    bool init(engine::Node* page, int firstTag, TouchMoveDelegate* delegate);

    bool ccTouchBegan(engine::Touch&) override { return m_dragged != 0; }
    bool menuBeganActivate(MobileMenu* menu) override;
    void menuEndActivate(MobileMenu* menu) override;

private:
    void showTarget(int tag);

    engine::Weak<engine::Node> m_page;
    engine::Weak<TouchMoveDelegate> m_delegate;
    std::map<int, engine::Point> m_homes; // the positions of the places, by tag
    int m_dragged = 0;
    int m_target = 0;
};
