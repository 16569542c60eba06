#pragma once

#include <map>
#include <string>

namespace engine {
class Object;
}

using OrderKey = std::pair<int, std::string>; // server port and what it is told

// Orders that nobody has answered yet, with who waits for the answer
std::map<OrderKey, const engine::Object*>& ordersUnderWay();
