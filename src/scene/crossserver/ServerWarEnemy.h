#pragma once

#include "scene/PopupScreen.h"
#include "scene/social/playerFleetShowNode.h"

#include <functional>
#include <string>

// Somebody whom the player can meet in a war, with his ships and officers.
struct Commander {
    std::string name;
    int level = 1;
    std::string power; // as the popup shows it
    int headSid = 0;
    int frameSid = 0;
    playerFleetShowNode::Fleets fleets {};
    playerFleetShowNode::Officers officers {};
};

// A popup that shows a commander. If `challenge` is set, a button calls it.
class ServerWarEnemy : public PopupScreen {
public:
    // Returns false if the player can't fight now; then the popup stays open.
    using Challenge = std::function<bool()>;

    static engine::Ref<ServerWarEnemy> create(const std::string& title, const Commander& commander, const Challenge& challenge = {})
    {
        return engine::createNode<ServerWarEnemy>(title, commander, challenge);
    }
    using GameScreen::init;
    bool init(const std::string& title, const Commander& commander, const Challenge& challenge);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void go();

    Challenge m_challenge;
};
