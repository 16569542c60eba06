#pragma once

#include <tinyxml2.h>

namespace assets {

// Puts numbers in the place of the formulas in attributes, and one element for each value in the place of those with an "each".
// Throws a Fault that shows the formula when it can't be worked out.
void workOutFormulas(tinyxml2::XMLDocument& document);

} // namespace assets
