/*
 * Asks the player a fixed list of questions and rewards him once when all are answered. All
 * requests arrive through answer, whose first byte chooses between loading the questions, handing
 * in one answer and claiming the reward. The saved answers link these steps: submit lets in valid
 * ones only, so claim can simply count them. The promotion is listed until the reward is taken or
 * the player's first 14 days are over.
 */
#include "server/activities/Questionnaire.h"

#include "common/PromotionKind.h"
#include "server/activities/FirstWeeks.h"
#include "server/activities/Week.h"
#include "server/player/PlayerJson.h"

#include <algorithm>

namespace practice {

template <class Archive> void fields(QuestionnaireState& state, Archive field)
{
    field("answers", state.answers);
    field("isRewarded", state.isRewarded);
}

namespace {

constexpr int promotion = PromotionKind::YourOpinion;
constexpr const char* reward = "7,30:8,2018,2:8,2021,3";
constexpr const char* introduction = "Tell us what you think!#Four short questions, and our thanks for your answers.";

struct Question {
    const char* text;
    int mostChoices;
    std::vector<const char*> choices;
};
// Answers are saved under a question's index, and their digits are indexes of its choices. A new
// order here would give saved answers another meaning, and more than ten choices wouldn't fit into
// one digit.
const std::vector<Question> questions {
    { "How long have you been at sea with us?", 1, { "Since today", "For some days", "For weeks", "Since the first tide" } },
    { "What do you enjoy most? Choose up to two.", 2,
        { "Building my port", "Fighting for islands", "Adventures of the campaign", "Being part of an alliance", "Collecting officers" } },
    { "How hard are the battles?", 1, { "Too easy", "Just right", "Too hard" } },
    { "Would you take a friend aboard?", 1, { "At once", "Perhaps later", "I sail alone" } },
};

// Accepts digits in rising order, each naming a choice that exists. For the second question, with
// five choices and at most two to pick, "13" passes, while "31", "11", "5" and "024" fail.
bool isRight(const Question& question, const std::string& answer)
{
    const std::string digits = "0123456789";
    return !answer.empty() && answer.size() <= static_cast<std::size_t>(question.mostChoices)
        && std::ranges::is_sorted(answer, std::ranges::less_equal()) // no choice is named twice
        && answer.find_first_not_of(digits.substr(0, question.choices.size())) == std::string::npos;
}

void load(CommandRequest& request, const QuestionnaireState& state)
{
    client::IoBuffer& reply = request.reply;
    reply.writeByte(static_cast<int>(questions.size()));
    for (std::size_t i = 0; i < questions.size(); ++i) {
        const Question& question = questions[i];
        reply.writeUtf(question.text);
        reply.writeByte(question.mostChoices);
        reply.writeByte(static_cast<int>(question.choices.size()));
        for (const char* choice : question.choices)
            reply.writeUtf(choice);
        reply.writeUtf(entryOf(state.answers, static_cast<int>(i)));
    }
    reply.writeByte(state.isRewarded);
    writeRewards(reply, rewardsIn(reward));
    reply.writeUtf(introduction);
}

void claim(PlayerState& player)
{
    // Counting is enough, as submit stores no index outside the list and a map holds each index
    // once. This test must come before the exchange below, which would otherwise mark an
    // unfinished questionnaire as rewarded.
    if (player.part<QuestionnaireState>().answers.size() < questions.size())
        throw Refusal("questionnaire_open");
    if (std::exchange(player.part<QuestionnaireState>().isRewarded, true))
        throw Refusal("daily_reward_recevie");
    player.giveAll(rewardsIn(reward));
}

void submit(CommandRequest& request, QuestionnaireState& state)
{
    int index = request.body.readInt();
    std::string answer = request.body.readUtf();
    // The index is checked first because isRight is handed the question found at it.
    if (index < 0 || index >= static_cast<int>(questions.size()) || !isRight(questions[static_cast<std::size_t>(index)], answer))
        throw Refusal("not_now");
    state.answers.emplace(index, answer); // a question that is answered already keeps its first answer
}

void answer(CommandRequest& request)
{
    PlayerState& player = request.player();
    switch (request.body.readByte()) {
    case ActivityRequest::GetQuestions:
        return load(request, player.part<QuestionnaireState>());
    case ActivityRequest::ClaimForAnswers:
        return claim(player);
    case ActivityRequest::SubmitAnswer:
        return submit(request, player.part<QuestionnaireState>());
    default:
        throw Refusal("not_now");
    }
}

} // namespace

extern const Area questionnaireArea {
    .name = "questionnaire",
    .commands = { { { ServerPort::activity, ActivityRequest::AboutQuestionnaire }, answer } },
    .player = { .kept = kept<QuestionnaireState> },
    .promotions = { { promotion,
        [](const PlayerState& player, client::IoBuffer& buffer, int now) {
            constexpr int days = 14; // number of days, from a player's first one, on which he can answer the questions
            // The limit is the start of the day after the last one: with 100 as the first day,
            // days 100 to 113 count and the time runs out as day 114 begins.
            const int left = secondsToDay(player.part<FirstWeeksState>().firstDay + days, now);
            // Returns before anything is written, so a finished questionnaire leaves no bytes in
            // the buffer.
            if (player.part<QuestionnaireState>().isRewarded || left == 0)
                return;
            buffer.writeByte(0);
            buffer.writeInt(left);
        } } },
};

} // namespace practice
