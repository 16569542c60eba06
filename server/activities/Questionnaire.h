#pragma once

#include <map>
#include <string>

namespace practice {

class PlayerState;

// A player's answers, by the question's index. An answer has a digit for each choice: that choice's index.
struct QuestionnaireState {
    using Owner = PlayerState;
    std::map<int, std::string> answers;
    bool isRewarded = false;
};

} // namespace practice
