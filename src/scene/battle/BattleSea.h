#pragma once

#include "engine/draw/Sprite.h"

// The sea of a battle. A slanting line cuts it into two halves, one for each side. Nothing is drawn beyond the line of its half:
// a shot leaves one half there and comes into the other half anew.
class BattleSea : public engine::Node {
public:
    static constexpr engine::Point flow { 40, -20 };
    static constexpr float speed = 1.29f; // coasts and the like float past at this multiple of `flow`
    enum Weather { Clear, Rain };

    // Puts the two halves of the sea on the stage, under the ships, and the places for effects over the ships.
    static engine::Ref<BattleSea> create(engine::Node& stage, Weather weather) { return engine::createNode<BattleSea>(&stage, weather); }
    using Node::init;
    bool init(engine::Node* stage, Weather weather);

    // The node for effects over the ships of this team
    engine::Node* getEffects(int team) const { return m_halves[team == 1].effects.get(); }
    // Shows a frame of light in this colour around the team's half for a moment.
    void showColorLayer(int team, engine::Color3 color);
    void hideColorLayer(int team) { m_halves[team == 1].light->setVisible(false); }

private:
    struct Half {
        engine::Ref<engine::Node> sea;
        engine::Ref<engine::Node> effects;
        engine::Ref<engine::Node> weather;
        engine::Ref<engine::Node> light;
        const char* shore = nullptr;
    };

    engine::Ref<engine::Node> myCreateOneClippingNode(int team) const;
    void fill(Half& half, int team, engine::Node& stage, Weather weather);
    engine::Ref<engine::Node> makeLight() const;
    engine::Ref<engine::Sprite> makeBar(const std::string& picture) const;
    void addOneShore();

    Half m_halves[2];
    engine::Size m_visible;
    float m_left = 0; // heights at which the line between the halves meets the left and the right edge of the screen
    float m_right = 0;
};
