#pragma once

#include <deque>
#include <optional>

namespace practice {

// What can go wrong with a request.
enum class Fault {
    LoseReply, // it is dealt with, but nobody hears of it
    DelayReply, // by a second
    Refuse, // it is answered with an error
    CutReply, // the connection ends in the middle of the reply
};

using Faults = std::deque<Fault>;

inline std::optional<Fault> takeNext(Faults& faults)
{
    if (faults.empty())
        return {};
    Fault fault = faults.front();
    faults.pop_front();
    return fault;
}

} // namespace practice
