#pragma once

#include "game/core/OrderSender.h"

// Tells the whole server something, for a horn or else for gems:
//   make<HornHandler>()->sound(1, "Thanks to all who came!");
class HornHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventSounded = 27012;
    static constexpr int eventFailed = 27013;

    static int sidOf(int kind); // the prop that is this kind of horn
    void sound(int kind, const std::string& text);
    void action(client::ActionEvent& event) override;

private:
    bool wasHeard() const;

    std::string m_text;
    int m_sentAt = 0;
};
