#pragma once

#include "engine/base/Object.h"
#include "game/core/DataAccessCallBack_.h"

// Asks whether the bulletin board or the system has something new for the player, who isn't held up meanwhile:
// make<NewsHandler>()->ask().
class NewsHandler : public engine::Object, public DataAccessCallBack_ {
public:
    void ask();
    void action(client::ActionEvent& event) override;
};
