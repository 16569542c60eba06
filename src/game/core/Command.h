#pragma once

#include "client/IoBuffer.h"

// A request to a port that takes several: its first byte tells which, and what that one needs is written behind it.
inline client::IoBuffer command(int number)
{
    client::IoBuffer request;
    request.writeByte(number);
    return request;
}
