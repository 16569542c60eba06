#pragma once

#include "game/alliancewar/Player_AllianceWar.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

#include <string>
#include <vector>

// The members who fight for one alliance in the alliances' war. A tap on a member who isn't beaten shows his ships and officers.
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
};
