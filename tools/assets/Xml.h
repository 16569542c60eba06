#pragma once

#include <string>

#include <tinyxml2.h>

namespace assets {

// Throws a Fault that names the line when the text isn't well-formed.
void parseXml(tinyxml2::XMLDocument& document, const std::string& text);

} // namespace assets
