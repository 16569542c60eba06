#pragma once

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/Asker.h"
#include "game/boss/PersonalBossInfo.h"
#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

// Sends one request about a boss, the player's own or a friend's: make<PersonalBossHandler>(bossId)->Attack(). The answer
// changes the PersonalBossDataManager.
class PersonalBossHandler : public engine::Object, public OrderSender {
public:
    explicit PersonalBossHandler(int bossId)
        : m_bossId(bossId)
    {
    }

    // Asks for the boss, and opens its screen with the answer.
    void getTheBossInfo();
    // Asks once for the boss's new state, for a screen that is open already. Touches go on meanwhile.
    void refresh();
    void Attack() { strike(false); }
    void speedUpAttack() { strike(true); } // strikes without waiting, for gems
    void requestFightReportFightBack(int reportId);

    void saveFleetSetting(const FleetPreset& fleets);
    void getKillBossAward() { send(FleetRequest::ClaimLeviathanReward); }
    void getHurtBoxAward(int box);
    void requestHelp() { send(FleetRequest::AskForLeviathanHelp); }
    void dissagreeHelp() { send(FleetRequest::DeclineLeviathanHelp); }
    // Deletes a friend's request for help once his boss has sunk, unless chests there still wait for the player.
    static void dropRequestOfWreck(const PersonalBossInfo& boss);

    void action(client::ActionEvent& event) override;

private:
    Command command(int number) const;
    void send(int number) { order(ServerPort::fleet, command(number)); }
    void strike(bool isAtOnce);
    void takeInfo(client::IoBuffer& reply) const;
    void takeFight(client::IoBuffer& reply) const;
    void takeFormation() const;
    void takeKillReward(client::IoBuffer& reply) const;

    int m_bossId;
    bool m_opensScreen = true;
    Asker m_asker;
    FleetPreset m_fleets; // the formation that is being saved
    double m_share = 0; // for a replay: the damage in percent of the boss's whole life
};
