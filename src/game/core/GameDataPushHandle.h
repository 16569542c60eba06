#pragma once

#include "client/ChangeListener.h"
#include "client/TimerEvent.h"

// Asks the server for its pushes when global event 1074 tells that something is due: with the next frame, and
// once more two seconds later.
class GameDataPushHandle : public engine::Object, public client::ChangeListener, public client::TimerListener {
public:
    static constexpr int eventPushWanted = 1074; // something is due: a fleet, a task

    // At once; false without a connection
    static bool send();

    void start();
    void change(engine::Object* source, int code) override;
    void onTimer(client::TimerEvent& event) override;

private:
    bool m_isWanted = false;
    std::int64_t m_lastSent = 0; // 0 where no repetition is due
};
