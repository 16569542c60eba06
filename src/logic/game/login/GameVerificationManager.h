#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

#include <array>
#include <string>

// Lets the server tell players from programs: the server demands answers at any time, the game asks the questions and
// tells the server whether the player has passed.
class GameVerificationManager : public engine::Object, public OrderSender, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::verification;
    static constexpr int eventDemanded = 1440;
    static constexpr int eventReported = 1441; // fired when the server has the verification's result, and may demand more or fewer answers

    // One of the options is the code that the player has to find. The others differ from it in one place or in two.
    struct Question {
        std::string code;
        std::array<std::string, 4> options;
        int right = 0;
    };
    static Question myGenerateOneNewQuestion();

    // The server's demand that came before the player was in the game: the main screen asks him the questions when it opens.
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
