#pragma once

#include "common/ClientPort.h"
#include "server/Records.h"

#include <string>

namespace practice {

// A line that runs through the top of the screen. The next one takes its place.
inline Push runningNews(const std::string& text)
{
    constexpr int pushMarquee = 56;
    return pushOf(ClientPort::news, pushMarquee, [&text](client::IoBuffer& push) { push.writeUtf(text); });
}

} // namespace practice
