#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

namespace engine {

// A finger on the screen. Its locations are in world space.
class Touch : public Object {
public:
    Touch(int id, Point location)
        : m_id(id)
        , m_start(location)
        , m_previous(location)
        , m_location(location)
    {
    }

    int getId() const { return m_id; }
    Point getLocation() const { return m_location; }
    Point getStartLocation() const { return m_start; }
    Point getDelta() const { return m_location - m_previous; }
    void moveTo(Point location)
    {
        m_previous = m_location;
        m_location = location;
    }

    // A touch that is blocked in ccTouchBegan is offered to no further handler.
    bool isBlocked() const { return m_blocked; }
    void setBlocked(bool blocked) { m_blocked = blocked; }

private:
    int m_id;
    Point m_start;
    Point m_previous;
    Point m_location;
    bool m_blocked = false;
};

// Receives touches. ccTouchBegan returns whether the handler claims the touch; only then the touch's later events are
// sent to it.
class TouchHandler {
public:
    virtual ~TouchHandler() = default;

    virtual bool ccTouchBegan(Touch&) { return false; }
    virtual void ccTouchMoved(Touch&) { }
    virtual void ccTouchEnded(Touch&) { }
    virtual void ccTouchCancelled(Touch&) { }
};

} // namespace engine
