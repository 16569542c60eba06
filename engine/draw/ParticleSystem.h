#pragma once

#include "engine/base/Values.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

#include <string>
#include <vector>

namespace engine {

// How particles come into being and live. Each "variance" is how far a value strays to either side.
struct ParticleSettings {
    struct Range {
        float value = 0;
        float variance = 0;
    };
    struct Paint {
        float red = 1, green = 1, blue = 1, alpha = 1;
    };

    int count = 100; // at most alive at once
    float duration = -1; // seconds that new ones come; below 0 without end
    Range life { 1, 0 }; // seconds
    Range angle { 90, 0 }; // degrees, counter-clockwise from the right
    Range speed { 100, 0 }; // points a second
    Point gravity;
    Size area; // new ones come up this far around the place
    Range startSize { 20, 0 };
    Range endSize { -1, 0 }; // below 0: as at the start
    Range spin; // degrees a second, clockwise
    Paint startColor;
    Paint endColor;
    bool additive = false; // light on light
    bool free = true; // what has been born stays where it is when the system moves

    // From a property list whose keys are the names above; a variance has its own, such as "life variance".
    static ParticleSettings read(const Dictionary& description);
};

// Many small pictures that are born, fly and fade: rain, smoke, sparks.
class ParticleSystem : public Node {
public:
    // The description names its "texture". A damaged one costs a log line and makes an empty system.
    static Ref<ParticleSystem> create(const std::string& file);
    static Ref<ParticleSystem> create(const ParticleSettings& settings, const Ref<Texture>& texture);
    // Falls over the whole design area, from above it.
    static Ref<ParticleSystem> createSnow(const Ref<Texture>& texture);

    float getDuration() const { return m_settings.duration; }
    void setDuration(float seconds) { m_settings.duration = seconds; }
    float getLife() const { return m_settings.life.value; }
    float getLifeVariance() const { return m_settings.life.variance; }
    std::size_t getParticleCount() const { return m_particles.size(); }

    void setTexture(const Ref<Texture>& texture) { m_texture = texture; }
    // The system leaves its parent when its last particle has gone.
    void setAutoRemoveOnFinish(bool removes) { m_removesItself = removes; }

    void update(float seconds) override;
    void draw(Renderer& renderer, const Transform& toWorld) override;

protected:
    Rect ownDrawnBounds() const override { return unboundedRect; }

private:
    struct Particle {
        Point place; // from the system, or in the parent's space where the system is free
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
    float m_due = 0; // particles that should have been born by now
};

} // namespace engine
