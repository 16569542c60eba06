/*
 * Puts small sprites over a background picture and gives each one actions that repeat without end,
 * so no update method is needed. Places are written as distances from the picture's upper left
 * corner, and add() converts them with the height that create() stores. The height must therefore
 * be set before the first sprite is added.
 */
#include "support/DawnLight.h"

#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"

#include <random>

using namespace engine;

namespace {

// Positions in the picture, from its upper left corner.
constexpr Point sunOnWater { 440, 494 };
constexpr Point funnel { 258, 368 };
constexpr Point mastLamp { 296, 311 };
constexpr Point lighthouse { 594.5f, 380 };

} // namespace

Ref<DawnLight> DawnLight::create(float height)
{
    auto light = make<DawnLight>();
    light->m_height = height;
    light->addSmoke();
    light->addGlints();
    light->addLamps();
    light->addGulls();
    return light;
}

// Flips the vertical axis: with a height of 1000, the funnel at 368 from the top gets y = 632. The
// returned pointer doesn't own the sprite, which lives on as a child of this node.
Node* DawnLight::add(const char* frame, Point fromTop)
{
    auto sprite = Sprite::createWithSpriteFrameName(frame);
    sprite->setPosition(fromTop.x, m_height - fromTop.y);
    addChild(sprite);
    return sprite.get();
}

void DawnLight::addGlints()
{
    constexpr int glints = 34;
    std::mt19937 random(7); // a fixed seed, so that the glints are always in the same places
    auto between = [&random](float from, float to) { return std::uniform_real_distribution<float>(from, to)(random); };
    for (int i = 0; i < glints; ++i) {
        // Depth controls spread, place and size together. For i = 17 it is 0.5, so the spread is
        // 81, the glint lies about 145 below the horizon, and its scale is 0.75.
        float depth = static_cast<float>(i) / glints; // 0 for glints at the horizon, up to 1 for those near the viewer
        float spread = 26 + 110 * depth;
        Point place { sunOnWater.x + between(-spread, spread), sunOnWater.y + 290 * depth + between(-6, 6) };
        Node* glint = add("dawn_glint.png", place);
        glint->setScale(0.3f + 0.9f * depth);
        glint->setOpacity(0);
        float time = between(0.7f, 1.5f);
        auto drift = [time](float way) { return moveBy(time, { way, 0 }); };
        // The last move takes back the two drifts of 5 while the glint is invisible. Without it,
        // the glint would wander further to the right in each round.
        glint->runAction(repeatForever(sequence(delay(between(0.1f, 2.6f)), together(fadeTo(time, 235), drift(5)),
            together(fadeTo(time, 0), drift(5)), moveBy(0.01f, { -10, 0 }))));
    }
}

void DawnLight::addLamps()
{
    Node* onMast = add("dawn_glow.png", mastLamp);
    onMast->setScale(0.7f);
    onMast->runAction(repeatForever(sequence(fadeTo(1.4f, 70), fadeTo(1.4f, 220))));
    Node* onLand = add("dawn_glow.png", lighthouse);
    onLand->setOpacity(40);
    // One round takes 3.6 seconds. It ends at opacity 40 and scale 1, the values it begins with,
    // so the light doesn't jump when the action repeats.
    onLand->runAction(repeatForever(
        sequence(delay(2.2f), together(fadeTo(0.5f, 255), scaleTo(0.5f, 1.7f)), together(fadeTo(0.9f, 40), scaleTo(0.9f, 1)))));
}

void DawnLight::addSmoke()
{
    constexpr int puffs = 7;
    constexpr float life = 7;
    for (int i = 0; i < puffs; ++i) {
        Node* puff = add("dawn_smoke.png", funnel);
        Point start = puff->getPosition();
        puff->setOpacity(0);
        // moveBy is relative, so each round first puts the puff back at the funnel and shrinks it.
        // This can't be seen, since the opacity is 0 at that time.
        auto rise = repeatForever(sequence(together(engine::place(start), scaleTo(0.01f, 0.22f)),
            together(moveBy(life, { -190, 62 }), scaleTo(life, 1.5f), sequence(fadeTo(life * 0.2f, 120), fadeTo(life * 0.8f, 0)))));
        // The delay stays outside the repeated action, so it happens only once. With 7 puffs and a
        // life of 7 seconds, puff i starts after i seconds, and the puffs stay evenly spaced.
        puff->runAction(sequence(delay(life / puffs * static_cast<float>(i)), call([rise](Node* node) { node->runAction(rise); })));
    }
}

void DawnLight::addGulls()
{
    constexpr struct {
        Point from;
        float scale, time;
    } gulls[] = { { { -30, 262 }, 0.8f, 34 }, { { -90, 286 }, 0.55f, 34 }, { { -260, 196 }, 0.65f, 46 } };
    for (const auto& [from, scale, time] : gulls) {
        Node* gull = add("dawn_gull.png", from);
        gull->setScale(scale);
        Point start = gull->getPosition();
        // Flight and wingbeat can run as separate actions because one changes only the position
        // and the other only the scale.
        gull->runAction(repeatForever(sequence(engine::place(start), moveBy(time, { 980, 60 }))));
        // Squeezes only the height: a gull with scale 0.8 goes down to 0.28 and back, three times,
        // and then glides for 1.9 seconds.
        auto flap = [scale](float height) { return scaleTo(0.22f, scale, scale * height); };
        gull->runAction(repeatForever(sequence(flap(0.35f), flap(1), flap(0.35f), flap(1), flap(0.35f), flap(1), delay(1.9f))));
    }
}
