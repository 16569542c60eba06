#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

#include <array>
#include <string>

// By which the server tells players from programs: it demands answers at any time, the game asks the questions, and the
// server is told how they were answered.
class GameVerificationManager : public engine::Object, public OrderSender, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::verification;
    static constexpr int eventDemanded = 1440;
    static constexpr int eventReported = 1441; // the demand may have changed

    // One of the options is the code, all others are nearly so.
    struct Question {
        std::string code;
        std::array<std::string, 4> options;
        int right = 0;
    };
    static Question myGenerateOneNewQuestion();

    // Whoever demands an answer from a player who isn't in the game yet: the main screen asks as it comes.
    static inline engine::Weak<GameVerificationManager> waiting;

    int getTimeForAnswer() const { return m_timeForAnswer; } // in seconds
    int getCountReqiuredForPass() const { return m_countRequired; } // right answers in a row
    void sendGameVerificationResultToServer(bool passed);

    void transmit(client::Connect& connection, client::IoBuffer& push) override;
    void action(client::ActionEvent& event) override;

private:
    void bytesRead(client::IoBuffer& demand);

    int m_timeForAnswer = 30;
    int m_countRequired = 1;
};
