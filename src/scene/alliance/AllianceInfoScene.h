#pragma once

#include "client/IoBuffer.h"
#include "decor/TextInputBox.h"
#include "game/core/Openable.h"
#include "scene/PopupScreen.h"

// What everybody may know of an alliance, and what the player can do about it: ask to join it, accept its invitation,
// or make it an enemy of his own alliance. The popup closes when that has been done.
class AllianceInfoScene : public PopupScreen, public Openable {
public:
    // The parameter is the server's answer: openScreen("AllianceInfoScene", &reply).
    void open(engine::Object* parameter) override;
    // Shows an alliance that has invited the player; closed is called when the popup goes, unless he has joined.
    static void showInvitation(const client::IoBuffer& reply, engine::Callback<> closed);

    // Set while the list of enemies shows: only then can a leader declare war in this popup.
    static inline bool DeclareWar = false;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void keyBackSingleClicked() override { closeInfo(); }
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;

private:
    enum Action { Apply = 1, CancelApply, SetEnemy, CancelEnemy, War, Agree, Refuse };

    bool initData(client::IoBuffer reply, bool isInvitation);
    void fill(client::IoBuffer& reply);
    std::vector<Action> actions(client::IoBuffer& reply) const;
    void showActions(const std::vector<Action>& actions) const;

    void cancelAllianceEnemy();
    void allianceDeclarewar();
    void refus();
    void answered(int answer);
    void closeInfo();

    int m_allianceId = 0;
    std::string m_allianceName;
    bool m_isMember = false; // whether the player belongs to any alliance
    bool m_isInvitation = false;
    engine::Callback<> m_closed; // called when the popup closes, unless the player has joined the alliance
};
