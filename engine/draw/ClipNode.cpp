#include "engine/draw/ClipNode.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"

#include <GLES2/gl2.h>

namespace engine {

namespace {
constexpr int stencilBits = 8; // one for each clip within another
}

Ref<ClipNode> ClipNode::create(const Ref<Node>& stencil)
{
    auto clip = createNode<ClipNode>();
    clip->setStencil(stencil);
    return clip;
}

void ClipNode::setStencil(const Ref<Node>& stencil)
{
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
        m_stencil->onEnter(); // so that it can move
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
    if (!m_stencil || !check(renderer.stencilDepth < stencilBits, "too many clips lie within each other")) {
        Node::visit(renderer, parentToWorld);
        return;
    }
    unsigned own = 1u << renderer.stencilDepth;
    unsigned outer = own - 1;
    renderer.flush();
    glEnable(GL_STENCIL_TEST);

    // A set bit lets things show. The stencil changes its own bit where the outer clips let it.
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glStencilMask(own);
    glClearStencil(m_inverted ? static_cast<int>(own) : 0);
    glClear(GL_STENCIL_BUFFER_BIT);
    glStencilFunc(GL_EQUAL, static_cast<int>(m_inverted ? outer : own | outer), outer);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    renderer.setAlphaThreshold(m_alphaThreshold < 1 ? m_alphaThreshold : -1);
    m_stencil->visit(renderer, getNodeToParentTransform().then(parentToWorld));
    renderer.setAlphaThreshold(-1);

    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilMask(0);
    glStencilFunc(GL_EQUAL, static_cast<int>(own | outer), own | outer);
    ++renderer.stencilDepth;
    Node::visit(renderer, parentToWorld);
    renderer.flush();
    --renderer.stencilDepth;

    glStencilFunc(GL_EQUAL, static_cast<int>(outer), outer);
    if (renderer.stencilDepth == 0)
        glDisable(GL_STENCIL_TEST);
    glStencilMask(~0u);
}

} // namespace engine
