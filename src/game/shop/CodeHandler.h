#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

#include <string>
#include <utility>

// Exchanges a code for what it stands for, and shows that. Then the form where the code was typed can go.
class CodeHandler : public engine::Object, public OrderSender {
public:
    explicit CodeHandler(engine::Callback<> taken = {})
        : m_taken(std::move(taken))
    {
    }
    void getGiftBag(const std::string& code);
    void redeem(const std::string& code);
    void sendCode(const std::string& code); // for a gift, or of a comrade who has invited the player
    void action(client::ActionEvent& event) override;

private:
    void showRewards(const std::vector<AwardObj>& rewards);

    engine::Callback<> m_taken;
};
