#pragma once

#include <pugixml.hpp>

#include <ranges>
#include <string>

namespace engine {

// An XML document that pugixml has read. Its elements can be used as long as the document exists.
class Xml {
public:
    // How pugixml reads for the game: it keeps line breaks in attributes, and what stands beside the root element.
    static constexpr unsigned options = (pugi::parse_default & ~pugi::parse_wconv_attribute) | pugi::parse_fragment;
    // Why a tree that has just been read with these options can't be used; null if it can. A tree of more than 100 levels
    // can't, since functions that call themselves for each level could run out of stack.
    static const char* faultOf(pugi::xml_document& tree, const pugi::xml_parse_result& result);

    explicit Xml(std::string text);

    // Why the text can't be read, and in which line; empty if it can
    const std::string& fault() const { return m_fault; }
    pugi::xml_node tree() const { return m_tree; }
    pugi::xml_node root() const { return m_tree.document_element(); } // empty if the text can't be read
    // Quick if one asks for the elements in their order.
    int lineOf(pugi::xml_node element) const { return lineAt(element.offset_debug()); }

private:
    struct Place {
        std::ptrdiff_t offset = 0;
        int line = 1;
    };

    int lineAt(std::ptrdiff_t offset) const;

    std::string m_text; // to count lines in, since pugixml changes its own copy
    pugi::xml_document m_tree;
    std::string m_fault;
    mutable Place m_counted; // up to where the last call of lineAt has counted
};

// The elements directly inside another one, without the text between them
inline auto elementsOf(pugi::xml_node parent)
{
    return parent.children() | std::views::filter([](pugi::xml_node child) { return child.type() == pugi::node_element; });
}

} // namespace engine
