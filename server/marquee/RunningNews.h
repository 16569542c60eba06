#pragma once

#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "server/Records.h"

#include <string>

namespace practice {

// A line of news that runs through the top of the game's screen. It waits until all lines before it have run through.
inline Push runningNews(const std::string& text)
{
    return pushOf(ClientPort::news, NewsPush::Marquee, [&text](client::IoBuffer& push) { push.writeUtf(text); });
}

} // namespace practice
