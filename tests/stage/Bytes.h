#pragma once

#include "client/IoBuffer.h"

#include <initializer_list>
#include <string>

// Writes numbers as the game's protocol does.
inline std::string bytesOf(std::initializer_list<int> numbers)
{
    client::IoBuffer buffer;
    for (int number : numbers)
        buffer.writeInt(number);
    return std::string(buffer.unread());
}
