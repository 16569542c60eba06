#pragma once

#include <pugixml.hpp>

namespace assets {

// Replaces each formula in an attribute by its value, and each element with an "each" attribute by one element for each
// value. If a formula can't be worked out, throws a Fault that shows the formula.
void workOutFormulas(pugi::xml_node root);

} // namespace assets
