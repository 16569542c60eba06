#pragma once

#include "engine/scene/Node.h"
#include "sample/campaign/Challenge.h"

#include <functional>

namespace engine {
class MenuItemSprite;
}

// A stage on the map of the alliance's challenge: a fort, how much of it is left, and the player's chest
class ChallengeNode : public engine::Node {
public:
    static engine::Ref<ChallengeNode> create(const Challenge& challenge, const std::function<void()>& tapped);
    using Node::init;
    bool init(const Challenge& challenge, const std::function<void()>& tapped);
    void flash(const Challenge& challenge); // shows the stage's present state

private:
    void showFort(const Challenge& challenge);
    void showChest(int progress);

    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::MenuItemSprite> m_fort;
    engine::Ref<engine::MenuItemSprite> m_chest;
    engine::Point m_place; // where the fort lies when the swell doesn't lift it
    bool m_isStanding = false;
};
