#pragma once

#include "engine/base/Geometry.h"
#include "stage/Belongings.h"
#include "stage/Pipe.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

namespace practice {
class PracticeServer;
}

// Another player's game: on a device of its own, that is in a process of its own, but on the test's practice server.
//
//   SecondGame bob(game.server, "bob");
//   bob.tapOn("Fight");
//   EXPECT_TRUE(waitFor("Bob attacks you!"));
//
// It stands still while it isn't told anything. Then it first lives through the time that has passed for the test.
class SecondGame {
public:
    enum OwnGame { Lives, Sleeps };

    // Logs the account in, whose password is its name, and opens the main screen. Meanwhile the test's own game can stand still, as on a
    // device that sleeps.
    SecondGame(const practice::PracticeServer& server, const std::string& account, OwnGame ownGame = Lives);
    ~SecondGame();

    // Time passes for the test and its server, too, but not for the test's screens.
    void live(float seconds);
    void tap(engine::Point place);
    void tapOn(const std::string& button);
    // Waits for the button, and for what it does.
    void choose(const std::string& button);
    void press(engine::Point place);
    void expectText(const std::string& text);
    void pressBack();
    void writeInto(engine::Point box, const std::string& text);
    // Until its screen says this.
    testing::AssertionResult waitFor(const std::string& text);
    std::vector<std::string> texts();
    bool isShown(const std::string& text);
    void savePicture(const std::string& path);
    Belongings belongings();

    // Restless fingers play there: one touch, and now and then more (Fingers.h).
    void fidget(unsigned seed);
    testing::AssertionResult findHold();
    void logInAnew();
    void openEveryScreen();
    std::size_t memoryInUse();

private:
    std::vector<std::string> tell(std::vector<std::string> order);

    static testing::AssertionResult resultOf(const std::vector<std::string>& answer);

    std::string m_account;
    OwnGame m_ownGame;
    int m_process = 0;
    std::unique_ptr<Pipe> m_pipe;
};
