/*
 * Simulates and draws many short-lived particles. Settings come from a property list or from code;
 * each update moves the living particles, drops those whose time is over and then gives birth to
 * new ones at a steady rate. Drawing writes one quad per particle straight into the renderer's
 * vertices, blending size and colour by the particle's age. Depending on the settings, places are
 * kept in the system's own space or in its parent's, and birth and drawing must agree on this.
 */
#include "engine/draw/ParticleSystem.h"

#include "engine/draw/ShaderProgram.h"
#include "engine/draw/TextureCache.h"
#include "engine/file/PropertyList.h"
#include "engine/scene/Director.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace engine {

namespace {

float randomSide() { return static_cast<float>(drand48() * 2 - 1); }
// A value of 280 with a variance of 10 gives numbers from 270 to 290.
float draw(ParticleSettings::Range range) { return range.value + range.variance * randomSide(); }

ParticleSettings::Range readRange(const Dictionary& description, const std::string& key, ParticleSettings::Range fallback)
{
    return { static_cast<float>(description.number(key, fallback.value)),
        static_cast<float>(description.number(key + " variance", fallback.variance)) };
}

Point readPair(const Dictionary& description, const char* key)
{
    Point pair;
    // Text that doesn't match leaves the pair at its default.
    std::sscanf(description.text(key).c_str(), "{%f,%f}", &pair.x, &pair.y);
    return pair;
}

// Reads a colour written as "#rrggbbaa".
ParticleSettings::Paint readColor(const Dictionary& description, const char* key, ParticleSettings::Paint fallback)
{
    unsigned red = 0;
    unsigned green = 0;
    unsigned blue = 0;
    unsigned alpha = 255;
    // The alpha digits may be left out, which leaves alpha at 255; with fewer than three channels
    // the fallback is used.
    if (std::sscanf(description.text(key).c_str(), "#%2x%2x%2x%2x", &red, &green, &blue, &alpha) < 3)
        return fallback;
    auto share = [](unsigned channel) { return static_cast<float>(channel) / 255; };
    return { share(red), share(green), share(blue), share(alpha) };
}

} // namespace

ParticleSettings ParticleSettings::read(const Dictionary& d)
{
    ParticleSettings s;
    // Held between 0 and 10000, whatever the list says.
    s.count = static_cast<int>(std::clamp(d.number("count", s.count), 0.0, 10000.0));
    s.duration = static_cast<float>(d.number("duration", s.duration));
    s.life = readRange(d, "life", s.life);
    s.angle = readRange(d, "angle", s.angle);
    s.speed = readRange(d, "speed", s.speed);
    s.gravity = readPair(d, "gravity");
    Point area = readPair(d, "area");
    s.area = { area.x, area.y };
    s.startSize = readRange(d, "start size", s.startSize);
    s.endSize = readRange(d, "end size", s.endSize);
    s.spin = readRange(d, "spin", s.spin);
    s.startColor = readColor(d, "start color", s.startColor);
    // Falls back to the start colour just read, so without an end colour particles keep their
    // colour.
    s.endColor = readColor(d, "end color", s.startColor);
    s.additive = d.flag("additive", s.additive);
    s.free = d.flag("free", s.free);
    return s;
}

Ref<ParticleSystem> ParticleSystem::create(const std::string& file)
{
    Ref<Dictionary> description = PropertyList::readDictionary(file);
    if (!description) {
        ParticleSettings none;
        // With a count of 0 no particle is ever due, so the system stays empty.
        none.count = 0;
        return create(none, nullptr);
    }
    return create(ParticleSettings::read(*description), TextureCache::instance().add(description->text("texture")));
}

Ref<ParticleSystem> ParticleSystem::create(const ParticleSettings& settings, const Ref<Texture>& texture)
{
    auto system = createNode<ParticleSystem>();
    system->m_settings = settings;
    system->m_texture = texture;
    // Without this, update wouldn't be called and no particle would be born.
    system->scheduleUpdate();
    return system;
}

Ref<ParticleSystem> ParticleSystem::createSnow(const Ref<Texture>& texture)
{
    Size visible = Director::instance().getVisibleSize();
    ParticleSettings snow;
    snow.count = 200;
    snow.life = { 5, 3 };
    // Close to 270 degrees, which is straight down.
    snow.angle = { 280, 10 };
    snow.speed = { 50, 25 };
    snow.gravity = { 0, -70 };
    // Half the width to either side of the position, which is set below to the middle of the upper
    // edge, covers the full width.
    snow.area = { visible.width / 2, 0 };
    snow.startSize = { 10, 5 };
    snow.endSize = { 5, 2 };
    auto system = create(snow, texture);
    system->setPosition(visible.width / 2, visible.height);
    return system;
}

void ParticleSystem::emit()
{
    const ParticleSettings& s = m_settings;
    // The name needs its namespace, since draw alone would find the member function here.
    float angle = toRadians(engine::draw(s.angle));
    float speed = engine::draw(s.speed);
    Particle particle;
    particle.place = { s.area.width * randomSide(), s.area.height * randomSide() };
    // A free particle is moved to the parent's space at birth, so later moves of the system don't
    // carry it along.
    if (s.free)
        particle.place = getNodeToParentTransform().apply(particle.place);
    particle.speed = { std::cos(angle) * speed, std::sin(angle) * speed };
    // Must stay above 0, because draw divides by it.
    particle.life = std::max(engine::draw(s.life), 0.01f);
    particle.startSize = std::max(engine::draw(s.startSize), 0.f);
    particle.endSize = s.endSize.value < 0 ? particle.startSize : std::max(engine::draw(s.endSize), 0.f);
    particle.spin = engine::draw(s.spin);
    m_particles.push_back(particle);
}

void ParticleSystem::update(float seconds)
{
    for (Particle& particle : m_particles) {
        particle.age += seconds;
        particle.speed = particle.speed + m_settings.gravity * seconds;
        particle.place = particle.place + particle.speed * seconds;
        particle.rotation += particle.spin * seconds;
    }
    // Done before new particles are born, so that the dead ones make room under the limit.
    std::erase_if(m_particles, [](const Particle& particle) { return particle.age >= particle.life; });

    m_elapsed += seconds;
    // A negative duration never ends the births.
    if (m_settings.duration >= 0 && m_elapsed > m_settings.duration)
        m_emitting = false;
    if (m_emitting) {
        auto limit = static_cast<std::size_t>(m_settings.count);
        // The rate that keeps about count particles alive: 200 with a life of 5 seconds makes 40 a
        // second, so a step of 0.1 seconds adds 4. The fraction left over is carried to the next
        // update.
        m_due += seconds * static_cast<float>(m_settings.count) / std::max(m_settings.life.value, 0.01f);
        // Births that find the system full are dropped, not saved up, so no burst follows once
        // there is room.
        for (; m_due >= 1; --m_due)
            if (m_particles.size() < limit)
                emit();
    }
    // Stays last, because leaving the parent may release the last reference to this system.
    if (!m_emitting && m_particles.empty() && m_removesItself)
        removeFromParent();
}

void ParticleSystem::draw(Renderer& renderer, const Transform& toWorld)
{
    if (!m_texture || m_particles.empty())
        return;
    // Free particles lie in the parent's space, so the node's own transform is undone before
    // toWorld applies it again.
    Transform space = m_settings.free ? getNodeToParentTransform().inverted().then(toWorld) : toWorld;
    float opacity = static_cast<float>(getDisplayedOpacity());
    BlendFunction blend = m_settings.additive ? BlendFunction { 1, 1 } : BlendFunction {};
    Size whole = m_texture->getSize();
    // A particle's size is its height; a texture of 32 by 64 makes it half as wide.
    float slimness = whole.width / whole.height;
    Vertex* out = renderer.addQuads(m_particles.size(), *m_texture, blend, *ShaderProgram::plain());
    for (const Particle& particle : m_particles) {
        float t = particle.age / particle.life;
        auto mix = [t](float a, float b) { return a + (b - a) * t; };
        const auto& from = m_settings.startColor;
        const auto& to = m_settings.endColor;
        // Runs from 0 to 255. The channels are multiplied by it too: red 1 at alpha 127.5 is
        // stored as 127.
        float alpha = mix(from.alpha, to.alpha) * opacity;
        auto channel = [alpha](float share) { return static_cast<std::uint8_t>(share * alpha); };
        Color4 color { channel(mix(from.red, to.red)), channel(mix(from.green, to.green)), channel(mix(from.blue, to.blue)),
            static_cast<std::uint8_t>(alpha) };
        float half = mix(particle.startSize, particle.endSize) / 2;
        // Spin counts clockwise, while sine and cosine turn counter-clockwise, hence the minus
        // sign.
        float turn = -toRadians(particle.rotation);
        Point up { -std::sin(turn) * half, std::cos(turn) * half };
        Point right { std::cos(turn) * half * slimness, std::sin(turn) * half * slimness };
        const Point corners[]
            = { particle.place - right - up, particle.place + right - up, particle.place - right + up, particle.place + right + up };
        // Corners 0 and 1 are the lower ones and get v = 1, the bottom of the texture; odd corners
        // are on the right and get u = 1.
        for (int corner = 0; corner < 4; ++corner) {
            Point world = space.apply(corners[corner]);
            *out++ = { world.x, world.y, 0, color, static_cast<float>(corner % 2), corner < 2 ? 1.f : 0.f };
        }
    }
}

} // namespace engine
