#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"
#include "game/core/DataAccessCallBack_.h"

// Whether the alliance's treasure boxes wait for the player: the server tells it only to who asks.
class TreasureQuestion : public engine::Object, public DataAccessCallBack_ {
public:
    static constexpr int serverPort = 1016, period = 0;
    static client::IoBuffer request();
    void ask();
    void action(client::ActionEvent& event) override;
};
