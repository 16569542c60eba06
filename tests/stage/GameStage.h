#pragma once

#include "client/ChangeListener.h"
#include "stage/Pump.h"
#include "stage/Stage.h"

#include <optional>
#include <string>
#include <vector>

// A stage for tests of the game's own screens. It has the game's texts and assets, the game's timer runs, too, and
// `events` collects the events of the global bus.
//
//   open("FAQScene");
//   tapOn("Battles");
//   EXPECT_TRUE(waitFor("What is energy for?"));
//
// If the screen asks the server something, the test also needs an OnlineGame. PlayerStage has one, and a player who is
// logged in.
class GameStage : public Stage, public client::ChangeListener {
protected:
    GameStage();
    ~GameStage() override;

    // Lets time pass, both for the screens and for the game's timer.
    void pass(float seconds);
    // Lets the game and its network run until the condition holds. The game's clock doesn't run ahead, so that no
    // request times out on a busy machine.
    template <class Condition> bool runUntil(Condition condition)
    {
        return pumpUntil([&] {
            Stage::pass(1.f / 60);
            return condition();
        });
    }
    // Whether a label shows exactly this text, or a text of several colours, such as a line of the chat, contains it.
    bool isShown(const std::string& text) const;
    // Waits until isShown() is true.
    testing::AssertionResult waitFor(const std::string& text);
    // Opens a screen by its name, and waits until the player can use it.
    void open(const std::string& screen, engine::Object* parameter = nullptr);
    // Taps a button, which is named by its text, by its name in tutorials ("#close") or by the class of its icon
    // ("@DailyLottoNode").
    void tapOn(const std::string& button);
    // Waits until the button has been there for 20 frames, and no request keeps touches away.
    bool waitForButton(const std::string& button);
    bool hasButton(const std::string& button) const { return isShown(button) || placeOf(button); }
    // Waits until screens have slid in, and no order keeps touches away any more.
    void settle(float seconds = 1);
    // Waits until the game knows all that the server has told so far: news come after the answer that they belong to.
    void hearNews();
    // Taps a button and waits until its effect is over.
    void choose(const std::string& button);
    // Presses the back key and waits until its effect is over.
    void pressBack();
    // Closes the pane that shows what the player has got.
    void closePane();
    void change(engine::Object* source, int code) override;
    int countEvents(int code) const;

    std::vector<int> events;

private:
    static std::optional<engine::Point> placeOf(const std::string& button);
};
