#pragma once

#include <set>
#include <string>

#include <tinyxml2.h>

namespace assets {

// Throws a Fault that names the line when the text isn't well-formed.
void parseXml(tinyxml2::XMLDocument& document, const std::string& text);

// Adds the ids in an element to these. Throws a Fault at the first that is there already.
void collectIds(const tinyxml2::XMLElement& element, std::set<std::string>& ids);

// Puts what stands in the text's root behind what stands in the document's. A second use of an id is a Fault.
void appendXml(tinyxml2::XMLDocument& document, const std::string& text, std::set<std::string>& ids);

} // namespace assets
