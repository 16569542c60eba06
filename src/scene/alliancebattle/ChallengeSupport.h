#pragma once

#include "engine/base/Object.h"

#include <vector>

namespace engine {
class Node;
}

// The props that a player can take into a fight against a stage. One that he lacks can be bought, and is chosen then.
class ChallengeSupport {
public:
    enum Kind { FireSupport = 2001, Emp };

    explicit ChallengeSupport(const engine::Ref<engine::Node>& panel);

    void use(int prop);
    void cancel(int prop);
    void bought(int prop);
    void flash(); // with what the player has now
    const std::vector<int>& getPropSidArray() const { return m_propSidArray; } // in the order in which they were chosen

private:
    struct Box;
    static const Box boxes[];

    bool isChosen(int prop) const;
    void addPropSid(int prop);
    static void buyProps(int prop);

    engine::Ref<engine::Node> m_panel;
    std::vector<int> m_propSidArray;
};
