#pragma once

#include "game/shop/UserPropHandle.h"

// Gives the player or his alliance another name. The main screen opens a form for the name, and the form calls rename.
class ChangeNameHandle : public UserPropHandle, public OrderSender {
public:
    static constexpr int eventAsk = 1306; // opens the form for the new name; by changeI, with the card's sid

    void use(PropHandler& handler, int count) override;
    int getCard() const { return m_card; }
    void rename(const std::string& name);
    void action(client::ActionEvent& event) override;

private:
    int m_card = 0;
};
