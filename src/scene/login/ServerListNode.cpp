/*
 * Shows the areas as one list in which an area opens to the rows of its servers. open() asks for
 * the areas, and flush() builds the list from them, both at once and when they arrive. The
 * BuildScrollView takes its nodes from this class: createInfoNode() makes an area's heading,
 * createContentNode() the servers below it. Picking a row tells the ServerInfo and closes the
 * form.
 */
#include "scene/login/ServerListNode.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/login/ServerListGetter.h"
#include "ui/CellOf.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<ServerListNode> serverListNode("ServerListNode");

// Nodes of serverList.ccbi, areaNode.ccbi and serverNode.ccbi
constexpr int message = 1;
constexpr int listPlace = 2;
constexpr int refreshMenu = 4;
constexpr int flag = 50;
constexpr int areaName = 51;
constexpr int serverName = 10;
constexpr int serverState = 11;

constexpr const char* STATE_STR[] = { "normal", "busy", "best", "maintain" };

// Wraps an area as an Object, the type in which the list passes its items. The callbacks cast back
// to AreaItem, so m_items must hold nothing else.
struct AreaItem : Object {
    explicit AreaItem(ServerArea area)
        : area(std::move(area))
    {
    }
    ServerArea area;
};

} // namespace

void ServerListNode::open(Object* serverInfo)
{
    // If the object is no ServerInfo, the form opens all the same, and picking a server only
    // closes it.
    m_setter = dynamic_cast<ServerInfo*>(serverInfo);
    if (!FormScreen::init("serverList.ccbi"))
        return;
    m_areas = make<AreaListGetter>(Callback<>(this, &ServerListNode::flush));
    // Also creates m_list through flush(); change() and flashContentNode() use it without a test.
    flushServerList();
    show(ZOrder::pages);
}

MenuItem::Handler ServerListNode::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &ServerListNode::close } }, { "flushServerList", { this, &ServerListNode::flushServerList } } });
}

void ServerListNode::flushServerList()
{
    // Asking comes first, so that flush() can already tell a running request from a failed one.
    m_areas->ask();
    flush();
}

void ServerListNode::flush()
{
    setText({ message }, Global::translate(m_areas->isAsking() ? "getServerListing" : "getServerListingFail"));
    setShown({ message }, m_areas->getAreas().empty());
    // The button is offered only when there is nothing to show and no request under way.
    setShown({ refreshMenu }, m_areas->getAreas().empty() && !m_areas->isAsking());
    Node* place = root().getChildByTag(listPlace);
    place->removeAllChildren();
    m_items.clear();
    for (const ServerArea& area : m_areas->getAreas())
        m_items.push_back(make<AreaItem>(area));
    m_list = BuildScrollView::create(place->getContentSize(), m_items, this, 6);
    place->addChild(m_list);
}

Ref<Node> ServerListNode::createInfoNode(Object* item)
{
    const ServerArea& area = as<AreaItem>(item)->area;
    Ref<Node> cell = LayoutReader::read("areaNode.ccbi").root;
    cell->getChildByTag<Sprite>(flag)->setSpriteFrame(area.flag);
    setLabel(*cell, areaName, area.name);
    BuildScrollView::createMenuItem(cell.get());
    return cell;
}

int ServerListNode::hasNode(Object* item, const Cells& cells) { return cellOf(item, cells); }

Ref<Node> ServerListNode::createContentNode(Object* item, BuildScrollView*)
{
    auto servers = Node::create();
    flashContentNode(item, servers.get());
    return servers;
}

void ServerListNode::flashContentNode(Object* item, Node* servers)
{
    servers->removeAllChildren();
    float width = m_list->getScrollView()->getViewSize().width;
    float height = 0;
    for (const auto& [name, server] : ServerListGetter::of(as<AreaItem>(item)->area.code).getServerList()) {
        Ref<Node> row = makeRow(server);
        // Rows are stacked upwards from 0: three rows 60 high lie at 0, 60 and 120 and make 180 in
        // all, with the first server at the bottom.
        row->setPosition(0, height);
        height += row->getContentSize().height;
        servers->addChild(row);
    }
    // An area without servers gets a text instead, with 10 of space above and below: a text 30
    // high makes the content 50 high.
    if (servers->getChildrenCount() == 0) {
        auto text = Label::create(Global::translate("haveNoServerList"), Global::globalDefaultFont, 26);
        height = text->getContentSize().height + 20;
        text->setPosition(width / 2, height / 2);
        servers->addChild(text);
    }
    servers->setContentSize(width, height);
}

Ref<Node> ServerListNode::makeRow(const ServerEntry& server)
{
    Ref<Node> row = LayoutReader::read("serverNode.ccbi").root;
    setLabel(*row, serverName, server.name);
    // Guards the index into STATE_STR: a state of 7, say, has no word and leaves the label empty.
    bool isKnown = server.state >= 0 && server.state < static_cast<int>(std::size(STATE_STR));
    setLabel(*row, serverState, isKnown ? Global::translate(STATE_STR[server.state]) : std::string());
    // Keeps a copy of the server, since the getter's list may be replaced while the row is on
    // screen.
    BuildScrollView::createMenuItem(row.get())->setHandler([this, server](Object*) {
        if (Ref<ServerInfo> setter = m_setter.lock())
            setter->setServerInfo(server);
        close();
    });
    return row;
}

// Areas that are open show the servers that have just come.
void ServerListNode::change(Object*, int code)
{
    // The source isn't compared, so the list is rebuilt whichever area's servers have come.
    if (code == ServerListGetter::eventServerList)
        m_list->reset(m_items, this);
}
