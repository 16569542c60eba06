#pragma once

#include "scene/social/PlayerListPane.h"

#include <functional>
#include <string>

// The player's friends, each with a button that sends him something. The panel stays open: others may want it, too.
//   ShareFriendReportBorder::choose([id](const std::string& name) { make<EmailHandler>()->... });
class ShareFriendReportBorder : public PlayerListPane {
public:
    using Share = std::function<void(const std::string& friendName)>;

    // False, and the player is told so, where he has no friends.
    static bool choose(Share share);

    bool init(Share share);
    engine::Ref<engine::Node> createInfoNode(engine::Object* player) override;
    void change(engine::Object* source, int code) override;

private:
    using PlayerListPane::init;
    void flush();

    Share m_share;
};
