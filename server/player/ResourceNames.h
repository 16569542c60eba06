#pragma once

namespace practice {

// The resources that buildings bring, as the static data name them, in the order of their kinds
inline constexpr const char* resourceNames[] { "metal", "oil", "silicon", "uranium", "money" };

} // namespace practice
