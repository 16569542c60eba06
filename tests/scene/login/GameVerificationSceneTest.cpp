/*
 * Tests the question by which the server checks that a person is playing: how its wrong options
 * are made, and how the screen handles right, wrong, late and doubled answers. The fixture's open
 * logs in an account that the server suspects, which makes the demand arrive as an event, and
 * change puts the screen up in response. From then on, tests read the code from the node tree,
 * pick an option with answer, and send further demands with demand.
 */
#include "scene/login/GameVerificationScene.h"
#include "decor/MultipTextbox.h"
#include "game/guide/GuideDisplay.h"
#include "game/login/LoginRoad.h"
#include "sample/role/Player.h"
#include "stage/LoginStage.h"

using engine::make;
using testing::Contains;
using testing::Not;

namespace {

class GameVerificationSceneTest : public LoginStage {
protected:
    GameVerificationSceneTest()
        : LoginStage({ "MainScene", "RealLoginScene" })
    {
    }

    // Opens the screen as the main screen does.
    void change(engine::Object* source, int code) override
    {
        // The base class gets every event first. The screen is added only if create returns one.
        LoginStage::change(source, code);
        if (code == GameVerificationManager::eventDemanded)
            if (auto screen = GameVerificationScene::create(source))
                director.getRunningScene()->addChild(screen);
    }
    // The verification code, which the screen shows distorted
    static std::string codeIn(const engine::Node& node)
    {
        // Searches depth first and returns the first text that isn't empty. An empty result means
        // that no question is on the stage, which is how the tests see that the screen has gone.
        if (auto* box = engine::as<const MultipTextbox>(&node))
            return box->getText();
        for (const auto& child : node.getChildren())
            if (std::string code = codeIn(*child); !code.empty())
                return code;
        return {};
    }
    void demand(int answers, int seconds)
    {
        client::IoBuffer push;
        // The order of writing is the format: one byte, then three integers, of which the first
        // two are the right answers needed and the seconds for each question.
        push.writeByte(63);
        for (int number : { answers, seconds, 5 })
            push.writeInt(number);
        game.server.push("suspect", GameVerificationManager::clientPort, push);
    }
    std::string code() const { return codeIn(*director.getRunningScene()); }
    std::vector<std::string> options() const
    {
        std::vector<std::string> options = texts();
        // Takes all texts on the stage and keeps those as long as the code and without spaces,
        // which leaves out titles and counters. The code itself remains among them if it is also
        // an option.
        std::erase_if(
            options, [length = code().size()](const std::string& text) { return text.size() != length || text.find(' ') != text.npos; });
        return options;
    }
    void answer(bool isRight)
    {
        for (const std::string& text : options())
            if ((text == code()) == isRight) {
                tapOn(text);
                return pass(0.6f); // so that the next answer doesn't count as a second tap
            }
        ADD_FAILURE() << "there is no such option";
    }
    void open()
    {
        game.server.addAccount("suspect", "secret");
        game.server.suspect("suspect");
        LoginRoad::logIn({ { "Dawn Harbour", game.server.gameAddress(), "atlantic", "1" }, "suspect", "secret" });
        ASSERT_EQ(nextScreen(), "M");
        ASSERT_TRUE(waitFor("Right answers: 0 of 2"));
        pass(0.5f);
    }
};

// Counts the places where two texts differ, so "abcd" and "abxd" give 1. The second must be at
// least as long as the first.
int differences(const std::string& a, const std::string& b)
{
    int count = 0;
    for (std::size_t i = 0; i < a.size(); ++i)
        count += a[i] != b[i];
    return count;
}

} // namespace

TEST(GameVerificationManagerTest, WrongOptionsAreNearlyRight)
{
    // Questions are generated afresh each time, so many are tried. Exactly the option at the index
    // right equals the code; the other three differ from it in one or two places.
    for (int i = 0; i < 200; ++i) {
        auto question = GameVerificationManager::myGenerateOneNewQuestion();
        EXPECT_EQ(question.code.find_first_of("0oO1lL"), std::string::npos);
        for (int option = 0; option < 4; ++option) {
            int wrong = differences(question.options[static_cast<std::size_t>(option)], question.code);
            EXPECT_EQ(wrong == 0, option == question.right);
            EXPECT_LE(wrong, 2);
        }
    }
}

TEST_F(GameVerificationSceneTest, ThePlayerAnswersUntilTheServerIsContent)
{
    open();
    auto tutorial = GuideDisplay::create({}); // keeps touches away, but not from this question
    tutorial->attach();
    answer(true);
    EXPECT_THAT(texts(), Contains("Right answers: 1 of 2"));
    tutorial->removeFromParent();
    // The code is kept because a changed code is the sign that the next question has come. A wrong
    // answer also sets the count back to 0.
    std::string refused = code();
    answer(false);
    ASSERT_TRUE(runUntil([&] { return code() != refused; }));
    EXPECT_THAT(texts(), Contains("Right answers: 0 of 2"));

    demand(3, 2);
    ASSERT_TRUE(waitFor("Right answers: 0 of 3")); // the open screen takes the new demand over
    refused = code();
    pass(3); // the player doesn't answer in time
    ASSERT_TRUE(runUntil([&] { return code() != refused; }));

    demand(1, 30);
    ASSERT_TRUE(waitFor("Right answers: 0 of 1"));
    // Taken before the answer, because the events are counted from the start and an earlier one
    // mustn't pass for this report.
    int reports = countEvents(GameVerificationManager::eventReported);
    answer(true);
    EXPECT_TRUE(runUntil([&] { return countEvents(GameVerificationManager::eventReported) > reports; }));
    pass(1);
    EXPECT_EQ(code(), "");
}

TEST_F(GameVerificationSceneTest, ASecondTapAnswersNoQuestion)
{
    open();
    const std::vector<std::string> first = options();
    const auto right = static_cast<std::size_t>(std::ranges::find(first, code()) - first.begin());
    tapOn(code());
    pass(0.2f);
    // Taps the same place again only 0.2 seconds later, when the next question may stand there.
    // Were the tap counted, the number would become 2 or fall back to 0; it has to stay at 1.
    tapOn(options().at(right));
    hearNews();
    EXPECT_THAT(texts(), Contains("Right answers: 1 of 2"));
}
