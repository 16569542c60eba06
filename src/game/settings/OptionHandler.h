#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Changes what the server keeps of the player's options.
class OptionHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventTitles = 2495; // whether the sea shows them
    static constexpr int eventArrow = 2604; // whether it points to the player's home
    static constexpr int eventHorns = 2619; // whether the player wants to hear them
    static constexpr int eventAnswered = 10020; // the island's options say what holds now

    void set(int option, bool isOn);
    // Whether the player hears what others announce.
    void setHorn(bool isOn);

    void action(client::ActionEvent& event) override;
};
