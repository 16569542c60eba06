#pragma once

#include "client/IoBuffer.h"

#include <initializer_list>
#include <string>

// Numbers as the game's protocol writes them.
inline std::string bytesOf(std::initializer_list<int> numbers)
{
    client::IoBuffer buffer;
    for (int number : numbers)
        buffer.writeInt(number);
    return std::string(buffer.unread());
}
