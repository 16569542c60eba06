#pragma once

#include "client/DataSender.h"
#include "client/IoBuffer.h"
#include "client/TimerEvent.h"

#include <cstdint>
#include <vector>

// The way that questions take to the game server. They change nothing there, so they may be asked twice: where the line turns
// out to be dead, it is given up for a fresh one, and after the new login they are asked once more. Whoever waits for the
// answers notices nothing but a pause.
class QuestionLine : public engine::Object, public client::DataSender, public client::TimerListener {
public:
    static QuestionLine& instance();

    void send(client::IoBuffer& request) override;
    // On the fresh line. What has been answered meanwhile is answered once more, and nobody listens.
    void askAgain();
    // Somebody else is about to log in.
    void forget() { m_questions.clear(); }
    void onTimer(client::TimerEvent& event) override;

private:
    struct Question {
        client::IoBuffer request;
        std::int64_t askedAt = 0;
        bool hasPinged = false;
    };

    void dropOld();

    std::vector<Question> m_questions; // that can still be waiting for an answer
    bool m_isWatching = false;
};
