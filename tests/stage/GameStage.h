#pragma once

#include "client/ChangeListener.h"
#include "stage/Pump.h"
#include "stage/Stage.h"

#include <optional>
#include <string>
#include <vector>

// A stage for the game's own screens: it has the game's texts and assets, the game's timer runs, too, and the events
// on the global bus are written down. A screen that asks the server something needs an OnlineGame beside it:
//
//   OnlineGame game;
//   director.replaceScene(ShopScene::scene());
//   tapOn("Buy");
//   EXPECT_TRUE(waitFor("Your chest is on its way."));
class GameStage : public Stage, public client::ChangeListener {
protected:
    GameStage();
    ~GameStage() override;

    // Lets time pass for the stage and for the game's timer.
    void pass(float seconds);
    // Lets the game run, its network too, until the condition holds. The game's clock doesn't run ahead meanwhile, so
    // that no request times out on a busy machine.
    template <class Condition> bool runUntil(Condition condition)
    {
        return pumpUntil([&] {
            Stage::pass(1.f / 60);
            return condition();
        });
    }
    // On a label, or within a text of several colours, such as a line of the chat
    bool isShown(const std::string& text) const;
    // Until the screen says this.
    testing::AssertionResult waitFor(const std::string& text);
    // A button by what it says, by the name that tutorials know it by ("#close"), or an icon by its class ("@DailyLottoNode").
    void tapOn(const std::string& button);
    // Until it is there, stands still and can be tapped: a request that has begun meanwhile keeps touches away.
    bool waitForButton(const std::string& button);
    bool hasButton(const std::string& button) const { return isShown(button) || placeOf(button); }
    // Until what has been begun is over: screens have slid in, and no order keeps touches away any more.
    void settle(float seconds = 1);
    // Until the game knows all that the server has told so far: news come after the reply that they belong to.
    void hearNews();
    // A button, and what it does.
    void choose(const std::string& button);
    // The pane that shows what the player has got
    void closePane();
    void change(engine::Object* source, int code) override;
    int countEvents(int code) const;

    std::vector<int> events;

private:
    static std::optional<engine::Point> placeOf(const std::string& button);
};
