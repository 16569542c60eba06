#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Changes the options of the player that the server keeps.
class OptionHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventTitles = 2495; // fired when the player has switched the titles on the sea chart on or off
    static constexpr int eventArrow = 2604; // fired when the player has switched the arrow to his home on or off
    static constexpr int eventHorns = 2619; // fired when the player has switched other players' announcements on or off
    static constexpr int eventAnswered = 10020; // the server has answered, and the player's island holds the options that count now

    void set(int option, bool isOn);
    // Tells the server whether the player wants to hear other players' announcements.
    void setHorn(bool isOn);

    void action(client::ActionEvent& event) override;
};
