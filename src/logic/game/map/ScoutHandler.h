#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class Email;

// Sends a scout to an island and files his report among the player's mails, also if the player no longer waits for it.
class ScoutHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventReported = 4111; // fired when the scout's report is about to open

    void scout(int cell);
    void action(client::ActionEvent& event) override;

private:
    void file(const engine::Ref<Email>& report, bool isDamaged);

    static inline int scoutCount = 0;
};
