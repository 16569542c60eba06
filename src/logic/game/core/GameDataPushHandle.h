#pragma once

#include "client/ChangeListener.h"
#include "client/TimerEvent.h"

// When eventPushWanted says that something is due, asks the server for its pushes in the next frame, and once again two seconds later.
class GameDataPushHandle : public engine::Object, public client::ChangeListener, public client::TimerListener {
public:
    static constexpr int eventPushWanted = 1074; // fired when a time has come at which the server has news, such as a fleet's arrival

    // Asks for the pushes at once. Returns false if there is no connection.
    static bool send();

    void start();
    void change(engine::Object* source, int code) override;
    void onTimer(client::TimerEvent& event) override;

private:
    bool m_isWanted = false;
    std::int64_t m_lastSent = 0; // milliseconds since 1970; 0 if the second request has been sent
};
