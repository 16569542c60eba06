#pragma once

#include <deque>
#include <optional>

namespace practice {

// What can go wrong with a request, as tests choose it.
enum class Fault {
    LoseReply, // the server carries the request out, but sends no answer
    DelayReply, // the answer comes a second late
    Refuse, // the answer is an error
    CutReply, // the connection ends in the middle of the answer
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
