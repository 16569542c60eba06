/*
 * Answers the questionnaire of four questions and takes the thanks for it, while the server
 * refuses requests or the line is cut. What the screen says is compared with the answers that the
 * server holds, since an answer may count only once it has arrived there. Tests that are about the
 * thanks put all four answers on the server before they open the screen.
 */
#include "server/activities/Questionnaire.h"
#include "common/ServerPort.h"
#include "game/core/Openable.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using testing::Contains;

namespace {

class QuestionnaireTest : public PlayerStage {
protected:
    // Hides the inherited open within this fixture, which is why it calls openScreen. The wait
    // makes sure that the questions have arrived before a test taps.
    void open()
    {
        openScreen("Questionnaire");
        ASSERT_TRUE(waitFor("Question 1 of 4"));
        pass(1);
    }
    void answer(const std::vector<const char*>& choices)
    {
        for (const char* choice : choices)
            tapOn(choice);
        tapOn("Send");
    }
    practice::QuestionnaireState onServer()
    {
        practice::QuestionnaireState state;
        // Copies the state out of the edit, so a later change on the server needs another call.
        game.server.edit("anna", [&](practice::PlayerState& anna) { state = anna.part<practice::QuestionnaireState>(); });
        return state;
    }
};

} // namespace

TEST_F(QuestionnaireTest, EachAnswerCountsOnceTheServerHasIt)
{
    open();
    tapOn("Claim");
    ASSERT_TRUE(waitFor("Please answer all questions first."));
    tapOn("Confirm");
    pass(1);
    // The refusal is used up by the first answer, which must then neither be stored nor lower the
    // count of 4 open questions.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::activity);
    answer({ "For weeks" });
    pass(1);
    EXPECT_TRUE(onServer().answers.empty());
    EXPECT_THAT(texts(), Contains("For all answers. Still open: 4"));
}

TEST_F(QuestionnaireTest, AnAnswerIsKeptEvenIfTheLineIsCut)
{
    open();
    answer({ "For weeks" });
    ASSERT_TRUE(waitFor("Question 2 of 4"));
    pass(0.5f);
    tapOn("Fighting for islands");
    tapOn("Building my port");
    // This third choice is one too many and must be left out: the server later has "01", the first
    // two.
    tapOn("Collecting officers");
    EXPECT_TRUE(waitFor("Choose up to 2."));
    game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::activity);
    tapOn("Send");
    // The answer arrives although its reply is cut. Questions are numbered from 0, so the second
    // is found under 1.
    ASSERT_TRUE(runUntil([&] { return onServer().answers.size() == 2; }));
    EXPECT_EQ(onServer().answers[1], "01");
    EXPECT_TRUE(waitFor("For all answers. Still open: 2"));
}

TEST_F(QuestionnaireTest, ThanksComeOnceEvenIfTheLineIsCut)
{
    const int gems = player().getGemNum();
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.part<practice::QuestionnaireState>().answers = { { 0, "0" }, { 1, "01" }, { 2, "1" }, { 3, "2" } };
    });
    open();
    game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::activity);
    tapOn("Claim");
    ASSERT_TRUE(waitFor("Claimed"));
    hearNews();
    // Exactly 30 more, since a claim sent again after the cut must not pay a second time.
    EXPECT_EQ(player().getGemNum(), gems + 30);
}

TEST_F(QuestionnaireTest, WithTheThanksItLeavesTheActivityCentre)
{
    const std::string name = "Your opinion, please";
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.part<practice::QuestionnaireState>().answers = { { 0, "0" }, { 1, "01" }, { 2, "1" }, { 3, "2" } };
    });
    askWhatIsOn();
    openScreen("EfficientPromotionsScene");
    ASSERT_TRUE(waitFor(name));
    open();
    tapOn("Claim");
    EXPECT_TRUE(runUntil([&] { return std::ranges::count(texts(), name) == 0; }));
}
