#pragma once

#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"

#include <string>

namespace engine {

// Shows a share of a sprite's picture, as a bar of progress. The sprite's scale counts, its position doesn't.
class ProgressBar : public Node {
public:
    static Ref<ProgressBar> create(const Ref<Sprite>& sprite);
    // Makes a bar that grows from the left.
    static Ref<ProgressBar> createWithSpriteFrameName(const std::string& name);
    using Node::init;
    bool init(const Ref<Sprite>& sprite);

    float getPercentage() const { return m_percentage; }
    void setPercentage(float percentage);

    // Sets the point from which the bar grows: (0, 0) is the lower left corner, (1, 1) the upper right.
    void setMidpoint(Point midpoint) { m_midpoint = midpoint; }
    // Sets along which axes the bar grows: (1, 0) sideways, (0, 1) upwards. Along the other axis the picture is always
    // whole.
    void setBarChangeRate(Point rate) { m_changeRate = rate; }

    bool hasColor() const override { return true; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

protected:
    void displayedColorChanged() override;

private:
    Ref<Sprite> m_sprite;
    float m_percentage = 0;
    Point m_midpoint { 0.5f, 0.5f };
    Point m_changeRate { 1, 1 };
};

Ref<Action> progressFromTo(float duration, float from, float to);

} // namespace engine
