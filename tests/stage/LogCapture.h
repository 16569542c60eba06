/*
 * Takes the place of the log's receiver while it lives, and puts the former one back at its end.
 * Captures can be nested if the inner one ends first.
 */
#pragma once

#include "engine/base/Log.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

// Keeps the lines of the log for the test. Only a test that fails prints them.
class LogCapture {
public:
    LogCapture()
        : m_former(engine::setLogReceiver([this](engine::LogLevel, std::string_view line) { lines.emplace_back(line); }))
    {
    }
    ~LogCapture()
    {
        engine::setLogReceiver(m_former);
        if (testing::Test::HasFailure())
            for (const std::string& line : lines)
                std::fprintf(stderr, "%s\n", line.c_str());
    }
    // The receiver holds this object's address, so a copy would not get any lines.
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    // Counts lines, not occurrences: a line with the part in it twice counts once.
    int count(std::string_view part) const
    {
        return std::count_if(lines.begin(), lines.end(), [part](const std::string& line) { return line.find(part) != std::string::npos; });
    }

    // Stays before m_former, whose initializer already installs the receiver that writes here.
    std::vector<std::string> lines;

private:
    engine::LogReceiver m_former;
};
