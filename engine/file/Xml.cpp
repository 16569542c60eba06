/*
 * Lets pugixml read a text, rejects trees that can't be used, and finds the line that belongs to
 * an offset.
 */
#include "engine/file/Xml.h"

#include <algorithm>

namespace engine {

namespace {

struct Levels : pugi::xml_tree_walker {
    bool for_each(pugi::xml_node&) override { return depth() < 100; }
};

} // namespace

const char* Xml::faultOf(pugi::xml_document& tree, const pugi::xml_parse_result& result)
{
    if (!result)
        return result.description();
    if (!tree.document_element())
        return "No element";
    Levels levels;
    return tree.traverse(levels) ? nullptr : "Too many levels";
}

Xml::Xml(std::string text)
    : m_text(std::move(text))
{
    const pugi::xml_parse_result result = m_tree.load_buffer(m_text.data(), m_text.size(), options, pugi::encoding_utf8);
    const char* fault = faultOf(m_tree, result);
    if (!fault)
        return;
    m_fault = fault + (" in line " + std::to_string(lineAt(result.offset)));
    // A failed parse can leave part of a tree behind; without this, root() would return it.
    m_tree.reset();
}

int Xml::lineAt(std::ptrdiff_t offset) const
{
    if (offset < m_counted.offset)
        m_counted = {};
    const auto begin = m_text.begin() + m_counted.offset, end = m_text.begin() + std::max(offset, m_counted.offset);
    m_counted = { end - m_text.begin(), m_counted.line + static_cast<int>(std::count(begin, end, '\n')) };
    return m_counted.line;
}

} // namespace engine
