#pragma once

#include "scene/core/GameApplication.h"
#include "stage/LoginStage.h"

// The whole game as a player starts it, up to the login screen. Since it can't be ended and started again within a
// process, each test program can have only one such test.
class WholeGame : public LoginStage {
protected:
    explicit WholeGame(bool isTall = false, practice::Options options = {});

    // Waits until the login screen has found its server and has connected to it again. A login that begins earlier
    // would be lost.
    void awaitServer();
    // Lets time pass, while the network runs. The game's clock waits for answers to the player's requests.
    void live(float seconds);
    // Waits until the game takes taps again.
    void settle();
    // Waits for a button, taps it, and waits until its effect is over. After a failure nothing more is tapped, since
    // only the first failure tells what is wrong.
    void choose(const std::string& button);
    void press(engine::Point place);
    void expectText(const std::string& text);
    void closeScreens();
    // Follows a tutorial until it has nothing more to say.
    void followLessons();
    // Moves the view of the port until a building lies free, and taps on it: "#site_10", "#OfficerCollegeScene"
    void visit(const std::string& building);
    void pressBack();
    void pull(engine::Point from, engine::Point to);
    void writeInto(engine::Point box, const std::string& text);
    // Logs in the account's only role on the first server. The password has to be the account's name.
    void logIn(const std::string& account);
    // Logs in again and checks that the server tells the same that the game has worked out. Others can change the
    // player's alliance at the same time, so it can be left out.
    void compareWithServer(bool withAlliance = true);

private:
    std::string showScreen(); // saves a picture of the screen for people who read of a failure; returns its path and the screen's texts

    GameApplication m_application;
};
