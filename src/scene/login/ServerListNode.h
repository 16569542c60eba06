#pragma once

#include "game/core/Openable.h"
#include "game/login/AreaListGetter.h"
#include "game/login/ServerInfo.h"
#include "scene/login/FormScreen.h"
#include "ui/BuildScrollView.h"

// The servers as one list of areas, each of which opens to its servers. ServerList has taken its place in the game.
class ServerListNode : public FormScreen, public Openable, public ScrollViewContentProducer {
public:
    // `serverInfo` is a ServerInfo, which is told what server the player picks.
    void open(engine::Object* serverInfo) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* area) override;
    engine::Ref<engine::Node> createContentNode(engine::Object* area, BuildScrollView* list) override;
    int hasNode(engine::Object* area, const Cells& cells) override;
    void flashContentNode(engine::Object* area, engine::Node* servers) override;
    void change(engine::Object* source, int code) override;

private:
    void flushServerList();
    void flush();
    engine::Ref<engine::Node> makeRow(const ServerEntry& server);

    engine::Weak<ServerInfo> m_setter;
    engine::Ref<AreaListGetter> m_areas;
    ListItems m_items; // the areas of game servers, as items of the list
    engine::Ref<BuildScrollView> m_list;
};
