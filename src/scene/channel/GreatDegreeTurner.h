#pragma once

#include "engine/widget/MenuItem.h"

#include <functional>

namespace engine {
class Label;
}

// Shows the name of a degree of the great channel, with a button on either side that leads to the next or previous degree.
class GreatDegreeTurner : public engine::Node {
public:
    static constexpr float height = 52;

    static engine::Ref<GreatDegreeTurner> create(float width, std::function<void()> turned);
    using Node::init;
    bool init(float width, std::function<void()> turned);

    int getDegree() const;
    void turnTo(int degree);

private:
    void turn(int step);
    void flush();

    std::function<void()> m_turned;
    std::size_t m_index = 0; // index of the degree; at first that of the player's own degree
    engine::Ref<engine::Label> m_name;
    engine::Ref<engine::MenuItem> m_last;
    engine::Ref<engine::MenuItem> m_next;
};
