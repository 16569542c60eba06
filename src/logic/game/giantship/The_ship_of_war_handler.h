#pragma once

#include "dialogs/Asker.h"
#include "game/core/OrderSender.h"
#include "game/giantship/The_ship_of_war_data.h"

#include <optional>

// Sends a request about the giant ships, and puts the reply into The_ship_of_war_player.
class The_ship_of_war_handler : public engine::Object, public OrderSender {
public:
    // Asks how many challenges the player has left and what he has reached, and opens the giant ships' screen with the answer.
    void UpdateChallengeTimes();
    // Asks again what the player has reached against the giant ships, for a screen that is already open.
    void refresh();
    void getKillAwardData();
    void getRankData();

    // Asks the server to begin a challenge, with the things in The_ship_of_war_skill::chosen.
    void beginGameHandler();
    void upChallengeData(const The_ship_of_war_data& challenge);
    void upAttribute(int attribute);
    void getKillAward(int limit);
    void action(client::ActionEvent& event) override;

private:
    void ask(int command);
    void takeReport(client::IoBuffer& reply) const;

    Asker m_asker;
    bool m_opensScreen = false;
    std::optional<The_ship_of_war_data> m_challenge; // the challenge whose result is being reported
};
