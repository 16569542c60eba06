#pragma once

#include "client/IoBuffer.h"

// Begins a request to a server port that serves several: the first byte is the request's number. The caller writes the
// values behind it.
inline client::IoBuffer command(int number)
{
    client::IoBuffer request;
    request.writeByte(number);
    return request;
}
