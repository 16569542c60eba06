#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyReportLines.h"

// A duel of the player's spy, to read, to show to others or to delete. It is opened with the report.
class spyFightScene : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void deleteReport();

    engine::Ref<spyFightManager> m_report;
    engine::Ref<SpyReportLines> m_lines;
};

// A duel that somebody has shown in the chat
class spyChatFightScene : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    engine::Ref<SpyReportLines> m_lines;
};
