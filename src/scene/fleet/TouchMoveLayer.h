#pragma once

#include "decor/MobileMenu.h"

// What a screen with six places says about them.
class TouchMoveDelegate {
public:
    virtual ~TouchMoveDelegate() = default;
    virtual void tapPlace(int tag) = 0;
    // Whether something lies there that the player may pick up
    virtual bool isMovable(int tag) const = 0;
    // The target is 0 where it was dropped beside all other places.
    virtual void exchangeNode(int target, int dragged) = 0;
};

// The six places of a fleet, from one to another of which things are dragged: ships or officers. Meanwhile no other finger
// reaches anything.
class TouchMoveLayer : public engine::Layer, public CCMenuDelegate {
public:
    static constexpr int places = 6;

    // The page has the places as its children, by consecutive tags.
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
    std::map<int, engine::Point> m_homes; // by tag
    int m_dragged = 0;
    int m_target = 0;
};
