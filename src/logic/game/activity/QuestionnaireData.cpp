/*
 * Reads the questionnaire in the server's order: the questions with their choices and the player's
 * answers, then the state of the reward, the rewards and the introduction.
 */
#include "game/activity/QuestionnaireData.h"

void QuestionnaireRecord::bytesRead(client::IoBuffer& buffer)
{
    questions.clear();
    for (int left = buffer.readByte(); left > 0 && !buffer.hasFailed(); --left) {
        QuestionnaireData& question = questions.emplace_back();
        question.text = buffer.readUtf();
        question.mostChoices = buffer.readByte();
        for (int answers = buffer.readByte(); answers > 0 && !buffer.hasFailed(); --answers)
            question.answers.push_back(buffer.readUtf());
        // Surplus choices are read first so that the following fields stay aligned, then dropped:
        // of 12 choices, the first 10 remain.
        question.answers.resize(std::min(question.answers.size(), QuestionnaireData::mostAnswers));
        question.answer = buffer.readUtf();
    }
    isRewarded = buffer.readByte() != 0;
    rewards = AwardObj::bytesReadAwards(&buffer);
    introduction = buffer.readUtf();
}
