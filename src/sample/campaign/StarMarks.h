#pragma once

#include <map>

// The stars of a chapter's points, two bits each.
inline int starOf(unsigned mark, int index) { return index < 0 || index >= 16 ? 0 : static_cast<int>(mark >> 2 * index & 3); }

inline int sumOfStars(int mark)
{
    int sum = 0;
    for (int index = 0; index < 16; ++index)
        sum += starOf(static_cast<unsigned>(mark), index);
    return sum;
}

// What a player has reached, by chapter. A chapter without an entry has 0.
class ChapterValues {
public:
    int get(int chapter) const
    {
        auto found = m_values.find(chapter);
        return found == m_values.end() ? 0 : found->second;
    }
    void set(int chapter, int value) { m_values[chapter] = value; }
    void clear() { m_values.clear(); }

private:
    std::map<int, int> m_values;
};
