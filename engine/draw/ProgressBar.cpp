#include "engine/draw/ProgressBar.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <cmath>

namespace engine {

Ref<ProgressBar> ProgressBar::create(const Ref<Sprite>& sprite, Kind kind) { return createNode<ProgressBar>(sprite, kind); }

bool ProgressBar::init(const Ref<Sprite>& sprite, Kind kind)
{
    setAnchorPoint(0.5f, 0.5f);
    m_kind = kind;
    setSprite(sprite ? sprite : Sprite::create());
    return true;
}

void ProgressBar::setSprite(const Ref<Sprite>& sprite)
{
    m_sprite = sprite;
    setContentSize(sprite->getContentSize().width * sprite->getScaleX(), sprite->getContentSize().height * sprite->getScaleY());
    setColor(sprite->getColor());
    setOpacity(sprite->getOpacity());
}

void ProgressBar::displayedColorChanged()
{
    if (!m_sprite)
        return;
    m_sprite->setColor(getDisplayedColor());
    m_sprite->setOpacity(getDisplayedOpacity());
}

void ProgressBar::setPercentage(float percentage)
{
    m_percentage = percentage > 0 ? std::min(percentage, 100.f) : 0; // also of nothing divided by nothing
}

void ProgressBar::draw(Renderer& renderer, const Transform& toWorld)
{
    if (!m_sprite->getTexture() || m_percentage <= 0)
        return;
    m_kind == Kind::Bar ? drawBar(renderer, toWorld) : drawRadial(renderer, toWorld);
}

Vertex ProgressBar::vertexAt(Point share, const Transform& toWorld) const
{
    const Quad& quad = m_sprite->getQuad();
    const Size& size = getContentSize();
    Vertex vertex = quad[0];
    Point world = toWorld.apply(Point { share.x * size.width, share.y * size.height });
    vertex.x = world.x;
    vertex.y = world.y;
    vertex.u = quad[0].u + (quad[3].u - quad[0].u) * share.x;
    vertex.v = quad[0].v + (quad[3].v - quad[0].v) * share.y;
    return vertex;
}

void ProgressBar::drawBar(Renderer& renderer, const Transform& toWorld)
{
    float share = m_percentage / 100;
    Point shown { 1 - m_changeRate.x * (1 - share), 1 - m_changeRate.y * (1 - share) };
    Point low { (1 - shown.x) * m_midpoint.x, (1 - shown.y) * m_midpoint.y };
    Point high = low + shown;
    Vertex* out = renderer.addQuads(1, *m_sprite->getTexture(), m_sprite->getBlendFunction(), *m_sprite->getShaderProgram());
    for (Point corner : { low, Point { high.x, low.y }, Point { low.x, high.y }, high })
        *out++ = vertexAt(corner, toWorld);
}

void ProgressBar::drawRadial(Renderer& renderer, const Transform& toWorld)
{
    // Where the hand meets the edge of the unit square.
    auto edge = [this](float turn) {
        Point way { std::sin(turn), std::cos(turn) };
        float toX = way.x == 0 ? 1e9f : ((way.x > 0 ? 1 : 0) - m_midpoint.x) / way.x;
        float toY = way.y == 0 ? 1e9f : ((way.y > 0 ? 1 : 0) - m_midpoint.y) / way.y;
        Point place = m_midpoint + way * std::min(toX, toY);
        return Point { std::clamp(place.x, 0.f, 1.f), std::clamp(place.y, 0.f, 1.f) };
    };
    // The hand's way in steps, with a stop at each corner so that none is cut off.
    float end = m_percentage / 100 * 2 * std::numbers::pi_v<float>;
    std::vector<float> turns { 0, end };
    for (Point corner : { Point { 1, 1 }, { 1, 0 }, { 0, 0 }, { 0, 1 } }) {
        float turn = std::atan2(corner.x - m_midpoint.x, corner.y - m_midpoint.y);
        if (m_reversed)
            turn = -turn;
        if (turn < 0)
            turn += 2 * std::numbers::pi_v<float>;
        if (turn < end)
            turns.push_back(turn);
    }
    std::sort(turns.begin(), turns.end());
    std::vector<Vertex> triangles;
    float direction = m_reversed ? -1 : 1;
    for (std::size_t i = 0; i + 1 < turns.size(); ++i)
        for (Point corner : { m_midpoint, edge(direction * turns[i]), edge(direction * turns[i + 1]) })
            triangles.push_back(vertexAt(corner, toWorld));
    renderer.drawTriangles(triangles, *m_sprite->getTexture(), m_sprite->getBlendFunction(), *m_sprite->getShaderProgram());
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
