#pragma once

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/escort/ChargeDartRecords.h"

#include <deque>
#include <functional>
#include <string>
#include <vector>

// The sea with the convoys that cross it, and a strip for notices that pass above
class EscortSea : public engine::Node {
public:
    using Tapped = std::function<void(int playerId)>;

    static engine::Ref<EscortSea> create(engine::Size size, Tapped tapped)
    {
        return engine::createNode<EscortSea>(size, std::move(tapped));
    }
    using Node::init;
    bool init(engine::Size size, Tapped tapped);

    // The first convoy of the list is drawn nearest.
    void showConvoys(const std::vector<engine::Ref<ChargeDartMan>>& convoys);
    void addNotice(const std::string& text);

private:
    // Pictures side by side that pass to the left without end
    struct Chain {
        std::vector<engine::Ref<engine::Sprite>> tiles;
        float pitch;
        float speed; // how far they move in a second
    };

    Chain addChain(const char* picture, float y, float overlap, float speed, float scaleY);
    void sail(float seconds);
    engine::Ref<engine::Node> makeConvoy(const ChargeDartMan& convoy);
    void nextNotice();

    Tapped m_tapped;
    engine::Ref<engine::Node> m_clip;
    engine::Ref<engine::Node> m_convoys;
    std::vector<Chain> m_chains;
    engine::Ref<engine::Sprite> m_scenery;
    std::deque<std::string> m_notices;
    engine::Ref<engine::Node> m_strip;
    engine::Ref<engine::Label> m_notice; // the notice that passes now
};
