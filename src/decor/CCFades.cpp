/*
 * Walks a node's tree to set one opacity on whatever has a colour, and lets timed actions drive
 * that walk.
 */
#include "decor/CCFades.h"

using namespace engine;

bool isMarked(const Node* node, std::string_view mark)
{
    auto* text = node->getUserObject<String>();
    return text && text->value == mark;
}

void CCFades::setIgnore(Node* node, bool ignored)
{
    if (!ignored)
        node->setUserObject(nullptr);
    else if (!node->getUserObject())
        node->setUserObject(make<String>(ignoreString));
}

void CCFades::updateChildren(std::uint8_t opacity, Node* node)
{
    // A hidden node ends the descent, so its children keep their opacity even if they are visible
    // themselves.
    if (!node->isVisible() || isMarked(node, ignoreString))
        return;
    if (node->hasColor())
        node->setOpacity(opacity);
    for (const Ref<Node>& child : node->getChildren())
        updateChildren(opacity, child.get());
}

void CCFades::setOpacity(Node* node, std::uint8_t opacity)
{
    if (!node->isVisible())
        return;
    if (node->hasColor())
        node->setOpacity(opacity);
    for (const Ref<Node>& child : node->getChildren())
        setOpacity(child.get(), opacity);
}

void CCFadesIn::update(float t)
{
    // From 55 to 255, half the time gives 155. Fading out comes through here too, with the time
    // reversed.
    CCFades::updateChildren(static_cast<std::uint8_t>(m_low + (m_max - m_low) * t), getTarget());
}

Ref<Action> CCFadesIn::reverse() const
{
    return make<CCFadesOut>(getDuration(), m_low, m_max);
}
