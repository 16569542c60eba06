/*
 * Adds checks to pugixml's parsing, merges documents and prints nodes. Text to be merged passes
 * through parseXml, then collectIds. Passing one id set to several calls keeps ids unique across
 * all those parts.
 */
#include "tools/assets/Xml.h"

#include "tools/assets/File.h"

#include <algorithm>
#include <sstream>

namespace assets {

namespace {

bool hasAnAttributeTwice(pugi::xml_node element)
{
    // Lookup by name returns the first match, so in a="1" a="2" the second attribute finds the
    // first and differs.
    return std::ranges::any_of(
        element.attributes(), [element](pugi::xml_attribute attribute) { return element.attribute(attribute.name()) != attribute; });
}

} // namespace

engine::Xml parseXml(const std::string& text)
{
    engine::Xml document(text);
    if (!document.fault().empty())
        throw Fault("not well-formed: " + document.fault());
    if (document.root().previous_sibling() || document.root().next_sibling())
        throw Fault("not well-formed: has more than its root element");
    if (pugi::xml_node element = document.tree().find_node(hasAnAttributeTwice))
        throw Fault("not well-formed: has an attribute twice in line " + std::to_string(document.lineOf(element)));
    return document;
}

void collectIds(const engine::Xml& document, std::set<std::string>& ids)
{
    // Elements without an id are skipped, but an empty id counts, so two of them clash.
    auto isSecond = [&ids](pugi::xml_node element) {
        const pugi::xml_attribute id = element.attribute("id");
        return id && !ids.insert(id.value()).second;
    };
    // The search stops at the first repeated id; those inserted before it stay in the set.
    if (pugi::xml_node element = document.tree().find_node(isSecond))
        throw Fault(
            "has a second \"" + std::string(element.attribute("id").value()) + "\" in line " + std::to_string(document.lineOf(element)));
}

void appendXml(pugi::xml_node root, const std::string& text, std::set<std::string>& ids)
{
    const engine::Xml part = parseXml(text);
    // Comes before the copying, so a repeated id leaves root unchanged.
    collectIds(part, ids);
    for (pugi::xml_node child : engine::elementsOf(part.root()))
        root.append_copy(child);
}

std::string printXml(pugi::xml_node node)
{
    std::ostringstream text;
    node.print(text, "", pugi::format_raw);
    return text.str();
}

} // namespace assets
