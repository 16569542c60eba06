#pragma once

#include "engine/action/Curves.h"
#include "engine/layout/LayoutProperty.h"
#include "engine/scene/Node.h"

#include <array>
#include <vector>

namespace engine {

// Keyframes of a node and of the nodes below it, which are found by their paths of tags each time, since
// code may have replaced them.
class Timeline : public Object {
public:
    explicit Timeline(const Ref<Node>& holder)
        : m_holder(holder)
    {
    }

    // Keyframes of one property: "0: 0.5; 0.2: 1.1 out; 0.3: 1". False where there can't be any of this name.
    bool addTrack(const std::vector<int>& path, const LayoutProperty& property);

    float getDuration() const { return m_duration; }
    // Gives the nodes what they have at that time, in seconds.
    void show(float time) const;

private:
    using Values = std::array<float, 3>;
    struct Animated;
    struct Key {
        float time = 0;
        Values values {};
        curves::Curve curve = curves::linear; // of the way here from the key before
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
