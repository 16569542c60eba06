#pragma once

#include "engine/scene/Node.h"
#include "engine/widget/MenuItem.h"

class LuckCardAward;

// One of the six cards on the table. A tap on its face shows a tip about the prize; a tap on its back calls the handler.
class LuckCard : public engine::Node {
public:
    static constexpr float flipTime = 0.7f;

    static engine::Ref<LuckCard> create(engine::MenuItem::Handler tapOnBack) { return engine::createNode<LuckCard>(std::move(tapOnBack)); }
    using Node::init;
    bool init(engine::MenuItem::Handler tapOnBack);

    void setPrize(const LuckCardAward& prize, bool isDrawn);
    void setFaceUp(bool isFaceUp); // shows that side without turning the card
    void flip();
    bool isFaceUp() const { return m_isFaceUp; }
    void setGlowing(bool isGlowing); // a card that can be turned over glows
    void burst();

private:
    engine::Node* side(bool isFace) const;

    engine::Ref<engine::Node> m_root;
    bool m_isFaceUp = false;
};
