#pragma once

#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"

#include <string>

namespace engine {

// Shows a part of a sprite's picture. The sprite's scale counts, its place doesn't.
class ProgressBar : public Node {
public:
    static Ref<ProgressBar> create(const Ref<Sprite>& sprite);
    // That grows from the left
    static Ref<ProgressBar> createWithSpriteFrameName(const std::string& name);
    using Node::init;
    bool init(const Ref<Sprite>& sprite);

    float getPercentage() const { return m_percentage; }
    void setPercentage(float percentage);

    // The bar grows from here: (0, 0) is the lower left corner, (1, 1) the upper right.
    void setMidpoint(Point midpoint) { m_midpoint = midpoint; }
    // Along which axes it changes: (1, 0) sideways, (0, 1) upwards. The other one is always full.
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

// Moves a progress bar from one percentage to another.
Ref<Action> progressFromTo(float duration, float from, float to);

} // namespace engine
