#pragma once

#include "engine/scene/Layer.h"
#include "engine/widget/MenuItem.h"

#include <vector>

// A carousel: items on an ellipse, with the front one largest. Dragging turns it. When the finger is lifted, an
// item moves to the front and, if it is another one than before, is activated.
class RotateMenu : public engine::Layer {
public:
    static engine::Ref<RotateMenu> create(engine::Size size, float duration) { return engine::createNode<RotateMenu>(size, duration); }
    bool init(engine::Size size, float duration);

    void addMenuItem(const engine::Ref<engine::MenuItem>& item);
    engine::MenuItem* getCurrentItem() const;
    void updatePosition();
    void updatePositionWithAnimation(bool immediate);
    void reset() { m_angle = 0; }
    float getAngle() const { return m_angle; }
    void setAngle(float radians) { m_angle = radians; }
    float getUnitAngle() const { return m_unitAngle; } // angle between neighbouring items, in radians
    void setUnitAngle(float radians) { m_unitAngle = radians; }
    float disToAngle(float distance) const;
    // Turns to a position in which an item is in front: to the next one if at least a third of the way to it is done.
    void rectify(bool forward);

    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchMoved(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override { ccTouchEnded(touch); }

private:
    struct Place {
        engine::Point position;
        float scale;
    };
    Place placeOf(std::size_t index) const;
    void actionEndCallBack(float);

    std::vector<engine::Ref<engine::MenuItem>> m_items;
    engine::Ref<engine::MenuItem> m_current; // the item that was last in front when the carousel came to rest
    float m_angle = 0;
    float m_unitAngle = 0;
    float m_duration = 0;
};
