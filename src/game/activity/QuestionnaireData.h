#pragma once

#include "client/IoBuffer.h"
#include "sample/AwardObj.h"

#include <algorithm>
#include <string>
#include <vector>

// A question of the server's, and what the player has answered
struct QuestionnaireData {
    static constexpr std::size_t mostAnswers = 10; // each has a digit

    // Those without choices can't be answered.
    bool isOpen() const { return mostChoices != 0 && answer.empty(); }

    std::string text;
    int mostChoices = 0;
    std::vector<std::string> answers;
    std::string answer; // the places of his choices, a digit each, in order
};

// All that the server tells of it
struct QuestionnaireRecord {
    void bytesRead(client::IoBuffer& buffer);
    int openQuestions() const { return static_cast<int>(std::ranges::count_if(questions, &QuestionnaireData::isOpen)); }

    std::vector<QuestionnaireData> questions;
    bool isRewarded = false;
    std::vector<AwardObj> rewards;
    std::string introduction; // a heading, "#", a text
};
