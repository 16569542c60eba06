#pragma once

#include <string>

namespace engine {
class Label;
}

// Writes on a green bar how much is stored. The text of a full store is red, and has a dark outline so that it can be read on green.
void showStoredAmount(engine::Label& numbers, const std::string& text, bool isFull);
