#pragma once

#include "game/core/Openable.h"
#include "game/login/AreaListGetter.h"
#include "game/login/ServerInfo.h"
#include "scene/SlidingScreen.h"
#include "scene/login/ServerListContent.h"

// All game servers: those that the player knows, and those of each area.
class ServerList : public SlidingScreen, public Openable {
public:
    // `serverInfo` is a ServerInfo, which is told what server the player picks.
    void open(engine::Object* serverInfo) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    static constexpr int shortestPause = 5; // least number of seconds between two refreshes of the list of servers

    bool init() override;
    void choicePage(engine::Object* tab);
    void choose(int page);
    void makeHistory();
    void makeAllServers();
    void flushServerList();
    void areasArrived();
    void flushListNode();
    void makeColumn();
    void openArea(const ServerArea& area);
    void connect(const ServerEntry& server);

    static inline int m_iFlushTime = 0; // when the list of servers was last refreshed

    engine::Weak<ServerInfo> m_setter;
    engine::Ref<AreaListGetter> m_areas;
    std::string m_area; // the code of the open area
    engine::Ref<ScrollView> m_column; // the list of areas
    engine::Ref<engine::Node> m_flags; // the areas' buttons, in m_column
    engine::Ref<ServerListContent> m_content;
    bool m_isRefreshing = false;
};
