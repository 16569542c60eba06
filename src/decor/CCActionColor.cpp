/*
 * Blends the same colour into a node and its visible descendants; marks exempt a whole subtree or
 * only what is below a node.
 */
#include "decor/CCActionColor.h"

#include "decor/CCFades.h"

using namespace engine;

void CCActionColor::updateChildren(float t, Node* node)
{
    if (!node->isVisible() || isMarked(node, SKIP))
        return;
    if (node->hasColor()) {
        auto between = [t](int start, int end) {
            // From 200 to 100 at 0.25 this gives 175.
            return static_cast<std::uint8_t>(static_cast<float>(start) + static_cast<float>(end - start) * t);
        };
        node->setColor({ between(m_start.red, m_end.red), between(m_start.green, m_end.green), between(m_start.blue, m_end.blue) });
    }
    if (isMarked(node, SKIP_CHILD))
        return;
    for (const Ref<Node>& child : node->getChildren())
        updateChildren(t, child.get());
}
