/*
 * Shows a share of a sprite's picture according to a percentage, and offers an action that moves
 * this percentage over time. The sprite is no child: it only lends its texture, quad, blend
 * function and shader, while the bar has the size, place and colour. Drawing works out the shown
 * part as shares of the full picture, then uses it for both places and texture coordinates.
 */
#include "engine/draw/ProgressBar.h"

#include "engine/base/Log.h"

#include <algorithm>

namespace engine {

Ref<ProgressBar> ProgressBar::create(const Ref<Sprite>& sprite) { return createNode<ProgressBar>(sprite); }

Ref<ProgressBar> ProgressBar::createWithSpriteFrameName(const std::string& name)
{
    auto bar = create(Sprite::createWithSpriteFrameName(name));
    if (!bar)
        return nullptr;
    // With the change along x only, this makes the bar grow from its left edge.
    bar->setMidpoint({ 0, 0 });
    bar->setBarChangeRate({ 1, 0 });
    return bar;
}

bool ProgressBar::init(const Ref<Sprite>& sprite)
{
    m_sprite = sprite ? sprite : Sprite::create();
    setAnchorPoint(0.5f, 0.5f);
    // Includes the sprite's scale, as the sprite's own transform plays no part in the drawing.
    setContentSize(m_sprite->getContentSize().width * m_sprite->getScaleX(), m_sprite->getContentSize().height * m_sprite->getScaleY());
    // The bar takes over the sprite's colour, since displayedColorChanged later overwrites it with
    // the bar's.
    setColor(m_sprite->getColor());
    setOpacity(m_sprite->getOpacity());
    return true;
}

void ProgressBar::displayedColorChanged()
{
    // Nothing can be passed on until init has set the sprite.
    if (!m_sprite)
        return;
    m_sprite->setColor(getDisplayedColor());
    m_sprite->setOpacity(getDisplayedOpacity());
}

void ProgressBar::setPercentage(float percentage)
{
    m_percentage = percentage > 0 ? std::min(percentage, 100.f) : 0; // 0 also for a percentage that isn't a number (0 / 0)
}

void ProgressBar::draw(Renderer& renderer, const Transform& toWorld)
{
    if (!m_sprite->getTexture() || m_percentage <= 0)
        return;
    float share = m_percentage / 100;
    // At 25 percent, a change rate of 1 shows 0.25 of that axis, and a rate of 0 shows all of it.
    Point shown { 1 - m_changeRate.x * (1 - share), 1 - m_changeRate.y * (1 - share) };
    // The midpoint divides the hidden part between both sides: for 0.25 shown, a midpoint of 0.5
    // gives 0.375 to 0.625.
    Point low { (1 - shown.x) * m_midpoint.x, (1 - shown.y) * m_midpoint.y };
    Point high = low + shown;
    // Entries 0 and 3 serve as opposite corners, between which the texture coordinates are
    // interpolated.
    const Quad& quad = m_sprite->getQuad();
    const Size& size = getContentSize();
    Vertex* out = renderer.addQuads(1, *m_sprite->getTexture(), m_sprite->getBlendFunction(), *m_sprite->getShaderProgram());
    for (Point corner : { low, Point { high.x, low.y }, Point { low.x, high.y }, high }) {
        Point world = toWorld.apply(Point { corner.x * size.width, corner.y * size.height });
        *out++ = { world.x, world.y, 0, quad[0].color, quad[0].u + (quad[3].u - quad[0].u) * corner.x,
            quad[0].v + (quad[3].v - quad[0].v) * corner.y };
    }
}

namespace {

class ProgressFromTo : public Copying<ProgressFromTo, IntervalAction> {
public:
    ProgressFromTo(float duration, float from, float to)
        : Copying(duration)
        , m_from(from)
        , m_to(to)
    {
    }
    // From 20 to 80, t = 0.5 sets 50.
    void update(float t) override
    {
        auto* bar = as<ProgressBar>(getTarget());
        if (check(bar != nullptr, "only a progress bar makes progress"))
            bar->setPercentage(m_from + (m_to - m_from) * t);
    }
    Ref<Action> reverse() const override { return make<ProgressFromTo>(getDuration(), m_to, m_from); }

private:
    float m_from;
    float m_to;
};

} // namespace

Ref<Action> progressFromTo(float duration, float from, float to) { return make<ProgressFromTo>(duration, from, to); }

} // namespace engine
