#pragma once

#include "game/shop/UserPropHandle.h"

// Gives the player or his alliance another name. The main screen opens the form, which orders it here.
class ChangeNameHandle : public UserPropHandle, public OrderSender {
public:
    static constexpr int playerCard = 900; // the props
    static constexpr int allianceCard = 901;
    static constexpr int eventAsk = 1306; // with the card; the source is this

    void use(PropHandler& handler, int count) override;
    int getCard() const { return m_card; }
    void rename(const std::string& name);
    void action(client::ActionEvent& event) override;

private:
    int m_card = 0;
};
