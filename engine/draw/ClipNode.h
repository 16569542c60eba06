#pragma once

#include "engine/scene/Node.h"

namespace engine {

// Shows its children only where another node, the stencil, has something, or only where it has nothing.
// Clips nest, up to eight deep.
class ClipNode : public Node {
public:
    static Ref<ClipNode> create(const Ref<Node>& stencil = nullptr);

    // In the clip's own space. It isn't a child and isn't seen. Without one everything shows.
    void setStencil(const Ref<Node>& stencil);
    void setInverted(bool inverted) { m_inverted = inverted; }
    // Parts of the stencil count that have more alpha than this, from 0 to 1. At 1, the default, its whole
    // rectangles count, whatever they show.
    void setAlphaThreshold(float threshold) { m_alphaThreshold = threshold; }

    void onEnter() override;
    void onExit() override;
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

private:
    Ref<Node> m_stencil;
    bool m_inverted = false;
    float m_alphaThreshold = 1;
};

} // namespace engine
