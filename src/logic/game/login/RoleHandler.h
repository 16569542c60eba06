#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

#include <string>

// Names the player's role, creates one on a server where he has none, or switches to another role of his account. Tells
// the player itself why something isn't done.
class RoleHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventNamed = 1297; // fired when the role that is played has got its name

    enum Head { Man = 1, Woman };

    void name(const std::string& name, Head head);
    // Creates a role and enters the game with it.
    void create(const std::string& name, Head head);
    void switchTo(int roleId);

    void action(client::ActionEvent& event) override;

private:
    void send(const std::string& name, Head head, int action);
    void named(client::IoBuffer& reply);

    std::string m_name;
    Head m_head = Man;
};
