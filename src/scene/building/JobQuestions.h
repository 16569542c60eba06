#pragma once

#include <functional>
#include <string>

// Asks the player before he cancels an upgrade or finishes it for gems. If the upgrade ends while he thinks, his "yes"
// cancels and pays nothing.
class JobQuestions {
public:
    static void cancel(int site);
    static void hurry(int site);
    static void ask(const std::string& text, std::function<void()> sure);
};
