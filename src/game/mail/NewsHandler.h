#pragma once

#include "engine/base/Object.h"
#include "game/core/DataAccessCallBack_.h"

// Asks, without holding up the player, whether the bulletin board or the system has something new for him:
// make<NewsHandler>()->ask().
class NewsHandler : public engine::Object, public DataAccessCallBack_ {
public:
    void ask();
    void action(client::ActionEvent& event) override;
};
