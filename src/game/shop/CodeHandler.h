#pragma once

#include "engine/scene/Node.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

#include <string>

// Exchanges a code for what it stands for, which it shows in place of the form where the code was typed. Of a page that stays,
// it is given the box, and empties it.
class CodeHandler : public engine::Object, public OrderSender {
public:
    explicit CodeHandler(engine::Node* form = nullptr)
        : m_form(form)
    {
    }
    void getGiftBag(const std::string& code);
    void redeem(const std::string& code);
    void sendCode(const std::string& code); // for a gift, or of a comrade who has invited the player
    void action(client::ActionEvent& event) override;

private:
    void showRewards(const std::vector<AwardObj>& rewards);
    void closeForm() const;

    engine::Weak<engine::Node> m_form;
};
