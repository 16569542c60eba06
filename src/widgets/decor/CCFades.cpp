/*
 * Sets one opacity throughout a tree of nodes; the fades compute that opacity anew at each update.
 */
#include "decor/CCFades.h"

#include "decor/ColoredTree.h"

using namespace engine;

void CCFades::setIgnore(Node* node, bool ignored)
{
    // An existing user object is kept, so such a node isn't marked.
    if (!ignored)
        node->setUserObject(nullptr);
    else if (!node->getUserObject())
        node->setUserObject(make<String>(ignoreString));
}

void CCFades::updateChildren(std::uint8_t opacity, Node* node)
{
    forEachColored(
        node, [opacity](Node& colored) { colored.setOpacity(opacity); }, ignoreString);
}

void CCFades::setOpacity(Node* node, std::uint8_t opacity)
{
    forEachColored(node, [opacity](Node& colored) { colored.setOpacity(opacity); });
}

// From 50 to 250, t = 0.5 gives 150. CCFadesOut passes 1 - t, so it runs through the same values
// backwards.
void CCFadesIn::update(float t) { CCFades::updateChildren(static_cast<std::uint8_t>(m_low + (m_max - m_low) * t), getTarget()); }

Ref<Action> CCFadesIn::reverse() const { return make<CCFadesOut>(getDuration(), m_low, m_max); }
