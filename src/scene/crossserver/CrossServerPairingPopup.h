/*
 * Made from one report and the key of the title, of which only the report's id stays as a member.
 * The buttons send a request for the attack or the defence, and action receives the answer.
 */
#pragma once

#include "game/crossserver/CrossServerRecords.h"
#include "scene/PopupScreen.h"

#include <string>

// The result of a pairing in the finals, with buttons for the reports of its two battles
class CrossServerPairingPopup : public PopupScreen {
public:
    static engine::Ref<CrossServerPairingPopup> create(const CrossServerFightReport& report, const std::string& titleKey)
    {
        return engine::createNode<CrossServerPairingPopup>(report, titleKey);
    }
    using PopupScreen::init;
    bool init(const CrossServerFightReport& report, const std::string& titleKey);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;

private:
    void showSides(const CrossServerFightReport& report) const;
    void showBattle(int battle, bool firstWins) const;
    void showLosses(const CrossServerFightReport& report) const;
    void read(bool isAttack);

    // Set in init and sent with each request for a battle's details.
    int m_reportId = 0;
};
