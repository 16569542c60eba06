#pragma once

namespace engine {
class Label;
}

// Makes a wrapped text up to a fifth narrower if it doesn't need more lines then, so that no single word is left on the
// last line.
void balanceLines(engine::Label& label);
// Scales a label down to its room if it is wider, as a long name may be, or else back to its full size.
void fit(engine::Label& label, float room);
