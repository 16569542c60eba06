#pragma once

#include "client/IoBuffer.h"
#include "sample/AwardObj.h"

#include <algorithm>
#include <string>
#include <vector>

// A question that the server asks, and the player's answer
struct QuestionnaireData {
    static constexpr std::size_t mostAnswers = 10; // an answer names each choice by one digit

    // Whether the player can still answer. A question without choices can't be answered.
    bool isOpen() const { return mostChoices != 0 && answer.empty(); }

    std::string text;
    int mostChoices = 0;
    std::vector<std::string> answers;
    std::string answer; // the player's choices in ascending order, each as the digit of its index
};

struct QuestionnaireRecord {
    void bytesRead(client::IoBuffer& buffer);
    int openQuestions() const { return static_cast<int>(std::ranges::count_if(questions, &QuestionnaireData::isOpen)); }

    std::vector<QuestionnaireData> questions;
    bool isRewarded = false;
    std::vector<AwardObj> rewards;
    std::string introduction; // a heading and a text, with "#" between them
};
