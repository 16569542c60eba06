#pragma once

#include <map>

// Returns the stars of one point. A chapter's mark has two bits for each point.
inline int starOf(unsigned mark, int index) { return index < 0 || index >= 16 ? 0 : static_cast<int>(mark >> 2 * index & 3); }

inline int sumOfStars(int mark)
{
    int sum = 0;
    for (int index = 0; index < 16; ++index)
        sum += starOf(static_cast<unsigned>(mark), index);
    return sum;
}

// One value of the player's progress for each chapter; 0 where a chapter has no entry.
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
