#pragma once

#include "client/IoBuffer.h"
#include "decor/TextInputBox.h"
#include "game/core/Openable.h"
#include "scene/PopupScreen.h"

// What everybody may know of an alliance, and what this player can do about it: ask to be taken in, accept its invitation,
// or make an enemy of it. It closes when that changes.
class AllianceInfoScene : public PopupScreen, public Openable {
public:
    // The server's answer is the parameter: openScreen("AllianceInfoScene", &reply).
    void open(engine::Object* parameter) override;
    // The same for an alliance that has invited the player
    static void showInvitation(const client::IoBuffer& reply, engine::Callback<> closed);

    // While the list of enemies shows, a leader can declare war on one.
    static inline bool DeclareWar = false;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void keyBackSingleClicked() override { closeInfo(); }
    void change(engine::Object* source, int code) override;

private:
    enum Action { Apply = 1, CancelApply, SetEnemy, CancelEnemy, War, Agree, Refuse };

    bool initData(client::IoBuffer reply, bool isInvitation);
    std::vector<Action> actions(client::IoBuffer& reply) const;
    void showActions(const std::vector<Action>& actions) const;

    void cancelAllianceEnemy();
    void allianceDeclarewar();
    void refus();
    void answered(int answer);
    void closeInfo();

    int m_allianceId = 0;
    std::string m_allianceName;
    bool m_isMember = false; // of any alliance
    engine::Callback<> m_closed; // not called once he has joined
};
