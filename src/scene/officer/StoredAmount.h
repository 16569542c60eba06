#pragma once

#include <string>

namespace engine {
class Label;
}

// How much is stored, on a green bar. A full store is red, with a dark outline, or it would drown in the green.
void showStoredAmount(engine::Label& numbers, const std::string& text, bool isFull);
