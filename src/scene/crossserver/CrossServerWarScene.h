#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/crossserver/CrossServerWarFinalsNode.h"
#include "scene/crossserver/FleetSettingGeneralNode.h"

// The tournament between servers: the player's fleets, his qualifying round and the finals.
class CrossServerWarScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void onEnter() override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    void showMarks();
    void closeWhenOver();

    engine::Ref<FleetSettingGeneralNode> m_fleets;
    engine::Ref<CrossServerWarFinalsNode> m_finals;
    bool m_hasSeenFleets = false; // whether the player has looked at the fleets since enrolment was opened
};
