#pragma once

// Shows a cell of the sea map. Whatever lies over the main screen closes.
void leadToSea(int cell);
