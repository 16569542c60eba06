#pragma once

#include "scene/social/PlayerListPane.h"

#include <functional>
#include <string>

// The player's friends, each with a button that sends him something. The panel stays open, so that several friends can
// get the same.
//   ShareFriendReportBorder::choose([=](const std::string& name) { shareWithFriend(kind, thing, name); });
class ShareFriendReportBorder : public PlayerListPane {
public:
    using Share = std::function<void(const std::string& friendName)>;

    // If the player has no friends, tells him so and returns false.
    static bool choose(Share share);

    bool init(Share share);
    engine::Ref<engine::Node> createInfoNode(engine::Object* player) override;

private:
    using PlayerListPane::init;
    void flush() override;

    Share m_share;
};
