#pragma once

namespace engine {
class Label;
}

// Makes a text that wraps a little narrower if its number of lines allows, so that no word stands alone on the last one.
void balanceLines(engine::Label& label);
// Shrinks a text that is wider than its room, such as a long name.
void fit(engine::Label& label, float room);
