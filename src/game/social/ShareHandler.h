#pragma once

#include "game/core/OrderSender.h"

#include <string>

// One order that shows others in the chats what the player has:
//   make<ShareHandler>()->shareWorld(*officer, ShareHandler::Officer);
// A ship is told by an Integer with its sid. Reports go through EmailHandler, but wait like the others.
class ShareHandler : public engine::Object, public OrderSender {
public:
    enum Kind { Achievement = 1, Equipment, Ship, Officer, Report, SpyReport };
    static constexpr int secondsBetween = 30; // two things of a kind

    void shareWorld(const engine::Object& thing, Kind kind) { share(ToWorld, thing, kind); }
    void shareAlliance(const engine::Object& thing, Kind kind) { share(ToAlliance, thing, kind); }
    void shareFriend(const engine::Object& thing, Kind kind, const std::string& name) { share(ToFriend, thing, kind, name); }

    // Seconds until one of this kind can be shared again; 0 where it can be now
    static int secondsLeft(Kind kind);
    static void noteShared(Kind kind);

    void action(client::ActionEvent& event) override;

private:
    enum Audience { ToWorld, ToAlliance, ToFriend };

    void share(Audience audience, const engine::Object& thing, Kind kind, const std::string& friendName = {});
};
