#pragma once

#include "engine/action/Curves.h"
#include "engine/layout/LayoutProperty.h"
#include "engine/scene/Node.h"

#include <array>
#include <vector>

namespace engine {

// Keyframes of a node and of the nodes below it. The nodes are looked up by their paths of tags in each frame, since
// code may have replaced them.
class Timeline : public Object {
public:
    explicit Timeline(const Ref<Node>& holder)
        : m_holder(holder)
    {
    }

    // Adds the keyframes of one property: "0: 0.5; 0.2: 1.1 out; 0.3: 1". Returns false if no property of this name can
    // be animated.
    bool addTrack(const std::vector<int>& path, const LayoutProperty& property);

    float getDuration() const { return m_duration; }
    // Sets the nodes' animated properties to their values at that time, in seconds.
    void show(float time) const;

private:
    using Values = std::array<float, 3>;
    struct Animated;
    struct Key {
        float time = 0;
        Values values {};
        curves::Curve curve = curves::linear; // how the value changes between the key before and this one
    };
    struct Track {
        std::vector<int> path;
        const Animated* property = nullptr;
        std::vector<Key> keys;
    };

    static const Animated animated[];
    static Key readKey(const Animated& animated, const LayoutProperty& property);
    static Values valuesAt(const std::vector<Key>& keys, float time);

    Weak<Node> m_holder;
    std::vector<Track> m_tracks;
    float m_duration = 0;
};

} // namespace engine
