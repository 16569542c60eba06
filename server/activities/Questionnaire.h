#pragma once

#include <map>
#include <string>

namespace practice {

struct Area;
class PlayerState;
extern const Area questionnaireArea;

// A player's answers, by the question's index. An answer has a digit for each choice: that choice's index.
struct QuestionnaireState {
    using Owner = PlayerState;
    std::map<int, std::string> answers;
    bool isRewarded = false;
};

} // namespace practice
