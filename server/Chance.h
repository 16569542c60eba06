#pragma once

#include <random>
#include <vector>

namespace practice {

// The source of all random numbers. Each thread has its own, since tests call the rules from theirs.
inline std::mt19937& chance()
{
    thread_local std::mt19937 random(std::random_device {}());
    return random;
}

inline int between(int least, int most) { return std::uniform_int_distribution(least, most)(chance()); }

// Returns a random element of a list that isn't empty.
template <class List> const auto& pick(const List& list)
{
    return list[std::uniform_int_distribution<std::size_t>(0, std::size(list) - 1)(chance())];
}

// Returns a random place in the list. A weight tells how likely its place is.
inline std::size_t drawPlace(const std::vector<int>& weights)
{
    return std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(chance());
}

} // namespace practice
