#pragma once

#include "engine/base/Format.h"

#include <string>

// A number that changes gradually from one value to another.
class RollingNumber {
public:
    // Starts counting from start to end. minimumRate is the lowest speed, in units per second: with it, small changes
    // take less time than the duration. It has to be negative for counting down.
    void begin(int start, int end, float duration, float minimumRate = 0)
    {
        const double way = static_cast<double>(end) - start;
        m_rate = duration > 0 ? way / duration : 0;
        m_duration = duration;
        m_end = end;
        m_current = start;
        m_elapsed = 0;
        const bool isTooSlow = (m_rate > 0 && m_rate < minimumRate) || (m_rate < 0 && m_rate > minimumRate);
        if (!isTooSlow)
            return;
        m_rate = minimumRate;
        m_duration = way / m_rate;
    }
    // Returns true when the end has been reached.
    bool advance(float seconds)
    {
        m_elapsed += seconds;
        const bool arrived = m_elapsed >= m_duration;
        m_current = arrived ? m_end : m_current + m_rate * seconds;
        return arrived;
    }
    std::string getText() const { return engine::formatText("%.0f", m_current); }

private:
    // double, since a float would lose the last digits of large numbers.
    double m_rate = 0;
    double m_duration = 0;
    double m_end = 0;
    double m_current = 0;
    double m_elapsed = 0;
};
