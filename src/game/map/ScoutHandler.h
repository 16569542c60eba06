#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class Email;

// Spies out an island. The report is filed among the mails, whether the player still waits for it or not.
class ScoutHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventReported = 4111; // what was seen is about to open

    void scout(int cell);
    void action(client::ActionEvent& event) override;

private:
    void file(const engine::Ref<Email>& report, bool isDamaged);

    static inline int scoutCount = 0;
};
