#pragma once

#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "game/guide/LottoManager.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "stage/PlayerStage.h"

using practice::Fault;
using practice::PlayerState;
using testing::Contains;
using testing::Not;

// A stage on which all lotteries are on, and Anna has enough gems and honour coins for them.
class LotteryStage : public PlayerStage {
protected:
    static constexpr float longestSpin = 15;

    LotteryStage()
    {
        game.server.edit("anna", [](PlayerState& anna) {
            anna.level = 30;
            anna.resources[PlayerState::Gems] = 5000;
            anna.resources[PlayerState::HonourCoins] = 500;
        });
        logInAnew();
        askWhatIsOn();
    }
    ~LotteryStage() override { LottoManager::leave(); }

    void loseTheAnswer(const std::function<void()>& order, int serverPort = ServerPort::player)
    {
        LoginStage::loseTheAnswer(order, serverPort);
        settle();
        choose("Confirm"); // closes the dialog that says that the server hasn't answered
    }
};
