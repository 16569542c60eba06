#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/crossserver/FleetSettingGeneralNode.h"

// The bidding war: the islands for which alliances bid, the player's fleet, and the reports of all fights. Only tests open
// this screen.
class AllianceWarScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    void onEnter() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    engine::Ref<FleetSettingGeneralNode> m_fleet;
};
