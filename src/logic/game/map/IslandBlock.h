#pragma once

#include "client/IoBuffer.h"

// The number of the next question for islands; the server wants each question to carry its number.
inline int getIslandInfoRequestIndex = 0;

// Writes the question what lies on a block of the world map, whose upper left cell is `start`. A checksum signs the
// question.
client::IoBuffer islandBlockRequest(int start, int width, int height);
