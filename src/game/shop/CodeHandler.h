#pragma once

#include "engine/scene/Node.h"
#include "game/core/OrderSender.h"

#include <string>

// Exchanges a code for what it stands for, which it shows in place of the form where the code was typed.
class CodeHandler : public engine::Object, public OrderSender {
public:
    explicit CodeHandler(engine::Node* form)
        : m_form(form)
    {
    }
    void getGiftBag(const std::string& code);
    void redeem(const std::string& code);
    void action(client::ActionEvent& event) override;

private:
    engine::Weak<engine::Node> m_form;
};
