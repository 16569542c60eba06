#pragma once

#include "client/TimerEvent.h"
#include "game/core/DataAccessCallBack_.h"

// Tells the server about the device of a player who has logged in. A report that fails is repeated after a while.
class DeviceReport : public engine::Object, public DataAccessCallBack_, public client::TimerListener {
public:
    void start();
    void stop(); // called when the player isn't logged in any more

    void action(client::ActionEvent& event) override;
    void onTimer(client::TimerEvent& event) override;

private:
    void sendDeviceData();
};
