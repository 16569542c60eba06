#pragma once

#include "game/core/OrderSender.h"

#include <string>

// Sends one order that shows others in the chats what the player has:
//   make<ShareHandler>()->shareWorld(*officer, ShareHandler::Officer);
// A ship is told by an Integer with its sid. Reports go through EmailHandler, with the same pause between two of them.
class ShareHandler : public engine::Object, public OrderSender {
public:
    enum Kind { Achievement = 1, Equipment, Ship, Officer, Report, SpyReport };
    static constexpr int secondsBetween = 30; // between two shared things of the same kind

    void shareWorld(const engine::Object& thing, Kind kind) { share(ToWorld, thing, kind); }
    void shareAlliance(const engine::Object& thing, Kind kind) { share(ToAlliance, thing, kind); }
    void shareFriend(const engine::Object& thing, Kind kind, const std::string& name) { share(ToFriend, thing, kind, name); }

    // Seconds until the player can share something of this kind again; 0 where he can do so now
    static int secondsLeft(Kind kind);
    static void noteShared(Kind kind);

    void action(client::ActionEvent& event) override;

private:
    enum Audience { ToWorld, ToAlliance, ToFriend };

    void share(Audience audience, const engine::Object& thing, Kind kind, const std::string& friendName = {});
};
