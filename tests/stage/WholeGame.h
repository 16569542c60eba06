#pragma once

#include "game/core/GameApplication.h"
#include "stage/LoginStage.h"

// The game as a player starts it, up to the login screen. Since it can't be ended within a process, such a test has a
// program of its own.
class WholeGame : public LoginStage {
protected:
    explicit WholeGame(bool isTall = false, practice::Options options = {});

    // On the login screen, which looks for its server and then connects to it anew: a login that has begun before would be lost.
    void awaitServer();
    // Time passes, and the network runs with it. It waits for what the player has asked the server.
    void live(float seconds);
    // Until the game takes taps again.
    void settle();
    // Waits for a button and does what it does. After a failure nothing more is tapped: the first one tells what is wrong.
    void choose(const std::string& button);
    void press(engine::Point place);
    void expectText(const std::string& text);
    void closeScreens();
    // Does what a tutorial asks for, until it has nothing more to say.
    void followLessons();
    // Moves the port until a building lies free, and taps on it: "#site_10", "#OfficerCollegeScene"
    void visit(const std::string& building);
    void pressBack();
    void pull(engine::Point from, engine::Point to);
    void writeInto(engine::Point box, const std::string& text);
    // As the account's only player on the first server; the password is the account's name.
    void logIn(const std::string& account);
    // A new login tells the same as the client has worked out. Fails where they differ. Others can change
    // his alliance meanwhile.
    void compareWithServer(bool withAlliance = true);

private:
    std::string showScreen(); // in a file, for whoever reads of a failure

    GameApplication m_application;
};
