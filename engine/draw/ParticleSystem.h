#pragma once

#include "engine/base/Values.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

#include <string>
#include <vector>

namespace engine {

// How particles are born, fly and fade. Each "variance" is how far a value strays to either side.
struct ParticleSettings {
    struct Range {
        float value = 0;
        float variance = 0;
    };
    struct Paint {
        float red = 1, green = 1, blue = 1, alpha = 1;
    };

    int count = 100; // the most particles alive at the same time
    float duration = -1; // for how many seconds new particles are born; below 0, without end
    Range life { 1, 0 }; // how many seconds a particle lives
    Range angle { 90, 0 }; // the direction in which a particle starts: degrees, counter-clockwise from the right
    Range speed { 100, 0 }; // points a second
    Point gravity;
    Size area; // how far from the system's position particles can be born
    Range startSize { 20, 0 };
    Range endSize { -1, 0 }; // below 0: a particle keeps its startSize
    Range spin; // degrees a second, clockwise
    Paint startColor;
    Paint endColor;
    bool additive = false; // overlapping particles add up their light
    bool free = true; // particles stay where they are when the system moves

    // Reads the settings from a property list whose keys are the members' names; a variance has a key of its own, such
    // as "life variance".
    static ParticleSettings read(const Dictionary& description);
};

// Many small pictures that are born, fly and fade: rain, smoke, sparks.
class ParticleSystem : public Node {
public:
    // Reads the settings from a property list, which also names the "texture". If the file is damaged, the log says so
    // and the system stays empty.
    static Ref<ParticleSystem> create(const std::string& file);
    static Ref<ParticleSystem> create(const ParticleSettings& settings, const Ref<Texture>& texture);
    // Makes snow that falls from above over the whole design area.
    static Ref<ParticleSystem> createSnow(const Ref<Texture>& texture);

    float getDuration() const { return m_settings.duration; }
    void setDuration(float seconds) { m_settings.duration = seconds; }
    float getLife() const { return m_settings.life.value; }
    float getLifeVariance() const { return m_settings.life.variance; }
    std::size_t getParticleCount() const { return m_particles.size(); }

    void setTexture(const Ref<Texture>& texture) { m_texture = texture; }
    // Whether the system leaves its parent when its last particle has gone.
    void setAutoRemoveOnFinish(bool removes) { m_removesItself = removes; }

    void update(float seconds) override;
    void draw(Renderer& renderer, const Transform& toWorld) override;

protected:
    Rect ownDrawnBounds() const override { return unboundedRect; }

private:
    struct Particle {
        Point place; // the particle's place, counted from the system, or in the space of the system's parent if `free` is set
        Point speed;
        float age = 0;
        float life = 1;
        float startSize = 0;
        float endSize = 0;
        float rotation = 0;
        float spin = 0;
    };

    void emit();

    ParticleSettings m_settings;
    Ref<Texture> m_texture;
    std::vector<Particle> m_particles;
    bool m_emitting = true;
    bool m_removesItself = false;
    float m_elapsed = 0;
    float m_due = 0; // how many particles, with a fraction, still have to be born by now
};

} // namespace engine
