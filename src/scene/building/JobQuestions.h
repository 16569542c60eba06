#pragma once

#include <functional>
#include <string>

// Asks before a building's work is given up or finished for gems. Each question is about the job that runs now: once that
// is over, nothing is given up or paid.
class JobQuestions {
public:
    static void cancel(int site);
    static void hurry(int site);
    static void ask(const std::string& text, std::function<void()> sure);
};
