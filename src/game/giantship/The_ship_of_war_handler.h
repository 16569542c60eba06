#pragma once

#include "game/core/OrderSender.h"
#include "game/giantship/The_ship_of_war_data.h"

#include <optional>

// One request about the giant ships. What comes back changes The_ship_of_war_player.
class The_ship_of_war_handler : public engine::Object, public OrderSender {
public:
    // How often he can fight and how far he is, with the rewards: opens their screen.
    void UpdateChallengeTimes();
    // The same for the open one
    void refresh();
    void getKillAwardData();
    void getRankData();

    // With what The_ship_of_war_skill says
    void beginGameHandler();
    void upChallengeData(const The_ship_of_war_data& challenge);
    void upAttribute(int attribute);
    void getKillAward(int limit);
    void action(client::ActionEvent& event) override;

private:
    enum Command { Look = 39, Begin, Report, Raise, Awards, Claim, Ranking };

    void ask(Command command);
    void takeReport(client::IoBuffer& reply) const;

    bool m_opensScreen = false;
    std::optional<The_ship_of_war_data> m_challenge; // that is reported
};
