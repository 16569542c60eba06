#pragma once

#include "client/IoBuffer.h"

// Counts the questions for islands: each carries its number.
inline int getIslandInfoRequestIndex = 0;

// Asks what lies on a block of the world map, from its upper left cell on. Signed.
client::IoBuffer islandBlockRequest(int start, int width, int height);
