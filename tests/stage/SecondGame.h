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

// Another player's game. It runs in a process of its own, as on another device, but on the test's practice server.
//
//   SecondGame bob(game.server, "bob");
//   make<SocialHandler>()->addToFriendList("Bob");
//   EXPECT_TRUE(bob.waitFor("News"));
//   bob.tapOn("News");
//
// The second game stands still until it is told something. Then it first lives through the time that has passed for the
// test.
class SecondGame {
public:
    enum OwnGame { Lives, Sleeps };

    // Logs the account in, whose password has to be its name, and opens the main screen. With Sleeps, the test's own
    // game stands still meanwhile, as on a device that sleeps.
    SecondGame(const practice::PracticeServer& server, const std::string& account, OwnGame ownGame = Lives);
    ~SecondGame();

    // Lets time pass for the second game, the test and its server, but not for the test's screens.
    void live(float seconds);
    void tap(engine::Point place);
    void tapOn(const std::string& button);
    // Waits for the button, taps it, and gives the next screen time to slide in.
    void choose(const std::string& button);
    void press(engine::Point place);
    void expectText(const std::string& text);
    void pressBack();
    void writeInto(engine::Point box, const std::string& text);
    // Waits until this is a whole text on the second game's screen.
    testing::AssertionResult waitFor(const std::string& text);
    std::vector<std::string> texts();
    bool isShown(const std::string& text);
    void savePicture(const std::string& path);
    Belongings belongings();

    // Lets random fingers play in the second game: one touch, and now and then more (see Fingers.h).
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
