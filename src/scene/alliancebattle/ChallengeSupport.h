#pragma once

#include "engine/base/Object.h"

#include <vector>

namespace engine {
class Node;
}

// The props that a player can take into a fight against a stage. If he lacks a prop, he can buy it here, and it is chosen at
// once.
class ChallengeSupport {
public:
    ChallengeSupport(int stage, const engine::Ref<engine::Node>& panel);

    void use(int prop);
    void cancel(int prop);
    void bought(int prop);
    void flash(); // shows how many props the player has now
    const std::vector<int>& getPropSidArray() const { return m_propSidArray; } // in the order in which the player chose the props

private:
    struct Box;
    static const Box boxes[];

    bool isChosen(int prop) const;
    void addPropSid(int prop);
    void buyProps(int prop);

    int m_stage;
    engine::Ref<engine::Node> m_panel;
    std::vector<int> m_propSidArray;
};
