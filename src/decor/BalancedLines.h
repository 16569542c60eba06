#pragma once

namespace engine {
class Label;
}

// Makes a text that wraps a little narrower if its number of lines allows, so that no word stands alone on the last one.
void balanceLines(engine::Label& label);
