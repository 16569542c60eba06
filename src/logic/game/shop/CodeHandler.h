#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

#include <string>
#include <utility>

// Exchanges a code for rewards and shows them. The callback then closes the form where the player has typed the code.
class CodeHandler : public engine::Object, public OrderSender {
public:
    explicit CodeHandler(engine::Callback<> taken = {})
        : m_taken(std::move(taken))
    {
    }
    void getGiftBag(const std::string& code);
    void redeem(const std::string& code);
    void sendCode(const std::string& code); // a code for a gift, or the code of a comrade who has invited the player
    void action(client::ActionEvent& event) override;

private:
    void showRewards(const std::vector<AwardObj>& rewards);

    engine::Callback<> m_taken;
};
