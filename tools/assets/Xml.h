#pragma once

#include <set>
#include <string>

#include <tinyxml2.h>

namespace assets {

// Parses the text. If it isn't well-formed, throws a Fault that names the line.
void parseXml(tinyxml2::XMLDocument& document, const std::string& text);

// Adds the ids of the element and of all elements inside it to `ids`. Throws a Fault if an id is already there.
void collectIds(const tinyxml2::XMLElement& element, std::set<std::string>& ids);

// Adds the elements inside the text's root to the document's root. Throws a Fault if an id is used twice.
void appendXml(tinyxml2::XMLDocument& document, const std::string& text, std::set<std::string>& ids);

} // namespace assets
