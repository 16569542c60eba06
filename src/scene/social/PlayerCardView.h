#pragma once

#include "engine/scene/Node.h"
#include "game/social/PlayerCard.h"

#include <initializer_list>

// Head, name and rank of a player, with a few lines below. Screens that show a player have this view at the top of
// their panel.
class PlayerCardView : public engine::Node {
public:
    enum Line { Power, Alliance, Leadership, Prosperity };
    static constexpr float width = 560;

    static engine::Ref<PlayerCardView> create(const PlayerCard& card, std::initializer_list<Line> lines)
    {
        return engine::createNode<PlayerCardView>(card, lines);
    }
    using Node::init;
    bool init(const PlayerCard& card, std::initializer_list<Line> lines);

private:
    void addHead(const PlayerCard& card);
    static engine::Ref<engine::Node> makeLine(const PlayerCard& card, Line line);
};
