/*
 * Wraps pugixml nodes so that a walk meets only elements: firstChild() and next() skip other nodes
 * through elementFrom(). When no element is left, they return an empty one, which equals the
 * iterator's end.
 */
#include "parser/XmlElement.h"

#include <pugixml.hpp>

namespace {

XmlElement elementFrom(pugi::xml_node node)
{
    while (node && node.type() != pugi::node_element)
        node = node.next_sibling();
    return XmlElement(node.internal_object());
}

} // namespace

// pugixml accepts null nodes, so an empty element has the name "" and no attributes.
const char* XmlElement::name() const { return pugi::xml_node(m_node).name(); }
const char* XmlElement::attribute(const char* name) const { return pugi::xml_node(m_node).attribute(name).as_string(nullptr); }
const char* XmlElement::text() const { return pugi::xml_node(m_node).text().as_string(nullptr); }
XmlElement XmlElement::firstChild() const { return elementFrom(pugi::xml_node(m_node).first_child()); }
XmlElement XmlElement::next() const { return elementFrom(pugi::xml_node(m_node).next_sibling()); }
