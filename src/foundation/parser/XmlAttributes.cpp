/*
 * Collects an element's attributes once and notes a bit for each key, so that search() is needed
 * only for names that may be there.
 */
#include "parser/XmlAttributes.h"

#include <pugixml.hpp>

#include <cstring>

XmlAttributes::XmlAttributes(const XmlElement& element)
{
    for (pugi::xml_attribute attribute : pugi::xml_node(element.node()).attributes()) {
        std::uint32_t key = AttributeName::keyOf(attribute.name());
        m_entries.push_back({ key, attribute.name(), attribute.value() });
        m_mayHold |= AttributeName::bitOf(key);
    }
}

const char* XmlAttributes::search(const AttributeName& name)
{
    // Tries each entry at most once, wrapping at the end: with 5 entries and m_next at 3, the
    // order is 3, 4, 0, 1, 2.
    for (std::size_t i = 0; i < m_entries.size(); ++i, ++m_next) {
        if (m_next >= m_entries.size())
            m_next = 0;
        const Entry& entry = m_entries[m_next];
        if (entry.key == name.key && std::strcmp(entry.name, name.text) == 0) {
            ++m_next;
            return entry.value;
        }
    }
    return nullptr;
}
