#pragma once

#include "engine/base/Object.h"
#include "game/core/DataAccessCallBack_.h"

// Whether the alliance's treasure boxes wait for the player: the server tells it only to who asks.
class TreasureQuestion : public engine::Object, public DataAccessCallBack_ {
public:
    void ask();
    void action(client::ActionEvent& event) override;
};
