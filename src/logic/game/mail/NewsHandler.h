#pragma once

#include "engine/base/Object.h"
#include "game/core/DataAccessCallBack_.h"

// Asks, without holding up the player, whether there are new bulletins or new mails from the system:
// make<NewsHandler>()->ask().
class NewsHandler : public engine::Object, public DataAccessCallBack_ {
public:
    void ask();
    void action(client::ActionEvent& event) override;
};
