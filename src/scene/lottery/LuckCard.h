#pragma once

#include "engine/scene/Node.h"
#include "engine/widget/MenuItem.h"

class LuckCardAward;

// One of the six cards on the table. What is on its face explains itself; a tap on its back is for the screen.
class LuckCard : public engine::Node {
public:
    static constexpr float flipTime = 0.7f;

    static engine::Ref<LuckCard> create(engine::MenuItem::Handler tapOnBack) { return engine::createNode<LuckCard>(std::move(tapOnBack)); }
    using Node::init;
    bool init(engine::MenuItem::Handler tapOnBack);

    void setPrize(const LuckCardAward& prize, bool isDrawn);
    void setFaceUp(bool isFaceUp); // at once
    void flip();
    bool isFaceUp() const { return m_isFaceUp; }
    void setGlowing(bool isGlowing); // it can be turned over
    void burst();

private:
    engine::Node* side(bool isFace) const;

    engine::Ref<engine::Node> m_root;
    bool m_isFaceUp = false;
};
