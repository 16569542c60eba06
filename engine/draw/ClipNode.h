#pragma once

#include "engine/scene/Node.h"

namespace engine {

// Shows its children only where another node, the stencil, draws something; inverted, only where the stencil draws
// nothing. Clip nodes can lie in each other, up to eight deep.
class ClipNode : public Node {
public:
    static Ref<ClipNode> create(const Ref<Node>& stencil = nullptr);

    // The stencil is placed in this node's space, but is no child of it and isn't shown. Without a stencil all children
    // show.
    void setStencil(const Ref<Node>& stencil);
    void setInverted(bool inverted) { m_inverted = inverted; }
    // Only those parts of the stencil count whose alpha, from 0 to 1, is above the threshold. At 1, the default, the
    // stencil's whole rectangles count, whatever alpha they have.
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
