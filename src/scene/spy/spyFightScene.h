#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyReportLines.h"

// The report of a duel that the player's spy has fought, to be read, shared or deleted. Opens with the spyFightManager.
class spyFightScene : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void deleteReport();

    engine::Ref<spyFightManager> m_report;
    engine::Ref<SpyReportLines> m_lines;
};

// The report of a duel that a player has shared in the chat
class spyChatFightScene : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;

private:
    engine::Ref<SpyReportLines> m_lines;
};
