/*
 * Fills a grid with the servers that ServerListGetter holds for one area. showListItem() sets the
 * area and draws what is there already; a later list arrives through change() and is drawn anew,
 * while a failure arrives through changeI() and offers another try. Both compare the source with
 * the area's own getter, so news of other areas changes nothing here.
 */
#include "scene/login/ServerListContent.h"

#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "game/login/ServerListGetter.h"

using namespace engine;

bool ServerListContent::init(Size size, ServerGrid::Chosen chosen)
{
    setContentSize(size);
    m_grid = ServerGrid::create(size, std::move(chosen));
    addChild(m_grid);
    return true;
}

void ServerListContent::showListItem(const std::string& area)
{
    m_area = area;
    flush();
}

void ServerListContent::flushServerList()
{
    if (!m_area.empty())
        ServerListGetter::of(m_area).flushServerList();
}

void ServerListContent::flush()
{
    std::vector<ServerEntry> servers;
    for (const auto& [name, server] : ServerListGetter::of(m_area).getServerList())
        servers.push_back(server);
    m_grid->show(servers);
}

void ServerListContent::change(Object* source, int code)
{
    // The test for an empty area comes first, so that no getter is looked up before showListItem()
    // has named one.
    if (code == ServerListGetter::eventServerList && !m_area.empty() && source == &ServerListGetter::of(m_area))
        flush();
}

void ServerListContent::changeI(Object* source, int code, int value)
{
    bool hasFailed = code == ServerListGetter::eventFailed && value == ServerListGetter::failedList;
    if (hasFailed && !m_area.empty() && source == &ServerListGetter::of(m_area))
        PromptDialogLayer::ask(Global::translate("getServerTimeout"), "confirm", { this, &ServerListContent::flushServerList });
}
