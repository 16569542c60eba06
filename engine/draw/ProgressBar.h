#pragma once

#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"

namespace engine {

// Shows a part of a sprite's picture, as bars and clocks do. The sprite's scale counts, its place doesn't.
class ProgressBar : public Node {
public:
    enum class Kind { Bar, Radial };

    static Ref<ProgressBar> create(const Ref<Sprite>& sprite, Kind kind = Kind::Bar);
    using Node::init;
    bool init(const Ref<Sprite>& sprite, Kind kind);

    float getPercentage() const { return m_percentage; }
    void setPercentage(float percentage);

    // Bars grow from here, clocks turn around it: (0, 0) is the lower left corner, (1, 1) the upper right.
    void setMidpoint(Point midpoint) { m_midpoint = midpoint; }
    // Along which axes a bar changes: (1, 0) sideways, (0, 1) upwards. The other one is always full.
    void setBarChangeRate(Point rate) { m_changeRate = rate; }
    // Clocks start at the top and go clockwise, or the other way.
    void setReversed(bool reversed) { m_reversed = reversed; }

    Sprite* getSprite() const { return m_sprite.get(); }
    void setSprite(const Ref<Sprite>& sprite);

    bool hasColor() const override { return true; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

protected:
    void displayedColorChanged() override;

private:
    // A place in the picture: (0, 0) is its lower left corner, (1, 1) its upper right one.
    Vertex vertexAt(Point share, const Transform& toWorld) const;
    void drawBar(Renderer& renderer, const Transform& toWorld);
    void drawRadial(Renderer& renderer, const Transform& toWorld);

    Ref<Sprite> m_sprite;
    Kind m_kind = Kind::Bar;
    float m_percentage = 0;
    Point m_midpoint { 0.5f, 0.5f };
    Point m_changeRate { 1, 1 };
    bool m_reversed = false;
};

// Moves a progress bar from one percentage to another.
Ref<Action> progressFromTo(float duration, float from, float to);

} // namespace engine
