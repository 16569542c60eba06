#pragma once

#include "engine/file/Xml.h"

#include <set>
#include <string>

namespace assets {

// Parses the text. If it isn't well-formed, throws a Fault that names the line.
engine::Xml parseXml(const std::string& text);

// Adds the ids of all elements to `ids`. Throws a Fault if an id is already there.
void collectIds(const engine::Xml& document, std::set<std::string>& ids);

// Adds the elements inside the text's root to another root. Throws a Fault if an id is used twice.
void appendXml(pugi::xml_node root, const std::string& text, std::set<std::string>& ids);

std::string printXml(pugi::xml_node node);

} // namespace assets
