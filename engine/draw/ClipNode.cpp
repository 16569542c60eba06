/*
 * Limits the drawing of a node's children to the shape of another node by means of the stencil
 * buffer. The visit first draws the stencil with colour writes off, marking one bit, then raises
 * the renderer's stencil depth for the children and puts it back. As the stencil is no child,
 * entering, leaving and visiting are passed on to it by hand.
 */
#include "engine/draw/ClipNode.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"

#include <GLES2/gl2.h>

namespace engine {

namespace {
constexpr int stencilBits = 8; // each ClipNode inside another one takes one more bit
}

Ref<ClipNode> ClipNode::create(const Ref<Node>& stencil)
{
    auto clip = createNode<ClipNode>();
    clip->setStencil(stencil);
    return clip;
}

void ClipNode::setStencil(const Ref<Node>& stencil)
{
    // The old stencil leaves before it is replaced, as afterwards it can no longer be reached
    // here.
    if (isRunning() && m_stencil)
        m_stencil->onExit();
    m_stencil = stencil;
    if (isRunning() && m_stencil)
        m_stencil->onEnter();
}

void ClipNode::onEnter()
{
    Node::onEnter();
    if (m_stencil)
        m_stencil->onEnter(); // lets the stencil's actions run
}

void ClipNode::onExit()
{
    if (m_stencil)
        m_stencil->onExit();
    Node::onExit();
}

void ClipNode::visit(Renderer& renderer, const Transform& parentToWorld)
{
    if (!isVisible())
        return;
    int depth = renderer.getStencilDepth();
    // Without a stencil, or with all bits taken, the children are drawn without a clip of their
    // own.
    if (!m_stencil || !check(depth < stencilBits, "too many clips lie within each other")) {
        Node::visit(renderer, parentToWorld);
        return;
    }
    // At depth 2, own is 4 and outer is 3, the bits of the two clips around this one.
    int own = 1 << depth;
    int outer = own - 1;
    // What is queued so far must be drawn before the GL state changes below.
    renderer.flush();

    // The stencil is drawn into its own bit of the stencil buffer, and only where the outer clips show anything.
    glEnable(GL_STENCIL_TEST);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glStencilMask(static_cast<unsigned>(own));
    // The stencil mask also limits the clear, so the outer clips' bits survive it.
    glClearStencil(m_inverted ? own : 0);
    glClear(GL_STENCIL_BUFFER_BIT);
    // Only the outer bits are compared, while GL_REPLACE writes the reference through the mask:
    // own is set, or cleared if inverted.
    glStencilFunc(GL_EQUAL, m_inverted ? outer : own | outer, static_cast<unsigned>(outer));
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    renderer.setAlphaThreshold(m_alphaThreshold < 1 ? m_alphaThreshold : -1);
    m_stencil->visit(renderer, getNodeToParentTransform().then(parentToWorld));
    renderer.setAlphaThreshold(-1);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);

    renderer.setStencilDepth(depth + 1);
    Node::visit(renderer, parentToWorld);
    renderer.setStencilDepth(depth);
}

} // namespace engine
