#pragma once

#include "client/ChangeListener.h"
#include "support/Stage.h"

#include <string>
#include <vector>

// A stage on which the game's timer runs, too, and the events on the global bus are written down.
class GameStage : public Stage, public client::ChangeListener {
protected:
    GameStage();
    ~GameStage() override;

    // Lets time pass for the stage and for the game's timer.
    void pass(float seconds);
    void change(engine::Object* source, int code) override;
    int countEvents(int code) const;

    std::vector<int> events;
};
