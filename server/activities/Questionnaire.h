#pragma once

#include <map>
#include <string>

namespace practice {

struct Area;
class PlayerState;
extern const Area questionnaireArea;

// What a player has answered, by the question's place: the places of his choices, a digit each
struct QuestionnaireState {
    std::map<int, std::string> answers;
    bool isRewarded = false;
};

} // namespace practice
