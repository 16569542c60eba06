#pragma once

#include "game/alliancewar/Player_AllianceWar.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

#include <string>
#include <vector>

// Who fights for an alliance in its war. A tap shows the ships and officers of one who isn't beaten.
class NewAllianceWarMemberShow : public PopupScreen, public ScrollViewContentProducer {
public:
    using Fighters = std::vector<engine::Ref<Player_AllianceWar>>;

    static engine::Ref<NewAllianceWarMemberShow> create(const std::string& alliance, const Fighters& fighters)
    {
        return engine::createNode<NewAllianceWarMemberShow>(alliance, fighters);
    }
    using GameScreen::init;
    bool init(const std::string& alliance, const Fighters& fighters);

    engine::Ref<engine::Node> createInfoNode(engine::Object* fighter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
};
