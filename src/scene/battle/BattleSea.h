#pragma once

#include "engine/draw/Sprite.h"

// The sea of a battle. A line cuts it into a half for each side, and nothing of a half is seen beyond the line: what
// flies from one to the other leaves here and comes in there.
class BattleSea : public engine::Node {
public:
    static constexpr engine::Point flow { 40, -20 };
    static constexpr float speed = 1.29f; // of what floats past
    enum Weather { Clear, Rain };

    // Its halves lie in the stage, under and over the ships.
    static engine::Ref<BattleSea> create(engine::Node& stage, Weather weather) { return engine::createNode<BattleSea>(&stage, weather); }
    using Node::init;
    bool init(engine::Node* stage, Weather weather);

    // Over the ships of that team
    engine::Node* getEffects(int team) const { return m_halves[team == 1].effects.get(); }
    // Tints the half for a moment.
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
    float m_left = 0; // where the line meets the edges
    float m_right = 0;
};
