#pragma once

#include "game/social/PlayerCard.h"
#include "scene/PopupScreen.h"

// A player's card with a single button, which closes it. The back key doesn't.
class PlayerRankInfoScene : public PopupScreen {
public:
    static engine::Ref<PlayerRankInfoScene> create(const PlayerCard& card) { return engine::createNode<PlayerRankInfoScene>(card); }
    bool init(const PlayerCard& card);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
};
