#pragma once

namespace engine {
class Label;
}

// Makes a wrapped text up to a fifth narrower if it doesn't need more lines then, so that no single word is left on the
// last line.
void balanceLines(engine::Label& label);
// Scales a label down if it is wider than its room, as a long name may be.
void fit(engine::Label& label, float room);
