/*
 * Shows two pages behind tabs: the servers recorded for the last account, and a column of areas
 * beside the servers of the open one. open() builds both pages, asks for the areas and keeps a
 * weak reference to the ServerInfo that wants the choice. When the areas arrive, flushListNode()
 * rebuilds the column and opens an area, whose servers ServerListContent shows. Picks from either
 * grid end in connect(), which closes the screen and passes the server on.
 */
#include "scene/login/ServerList.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "decor/CCScrollMenu.h"
#include "decor/ScaleMenuItemSprite.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LastLogin.h"
#include "game/login/ServerLoginRecord.h"
#include "scene/Picture.h"
#include "scene/Tabs.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<ServerList> serverList("ServerList");

// Nodes of newServerList.ccbi
constexpr int tabs = 2;
constexpr int historyPage = 11;
constexpr int allServersPage = 12;
constexpr int message = 1; // tag of the text that either page shows instead of servers, if there are none
constexpr int areaLabel = 2;
constexpr int columnGround = 3;
constexpr int refreshMenu = 4;

constexpr float margin = 24;
constexpr float columnWidth = 110;
constexpr float areaHeight = 90;
constexpr float gridTop = 60; // height above the grid, for the area's name
constexpr float normalScale = 0.75f;
constexpr float pressedScale = 0.95f;

} // namespace

void ServerList::open(Object* serverInfo)
{
    // Anything but a ServerInfo becomes null here and ends the opening before a node is built.
    auto* setter = dynamic_cast<ServerInfo*>(serverInfo);
    if (!check(setter, "the server list needs somebody to tell") || !init())
        return;
    m_setter = setter;
    // Set before flushListNode(), so that the list opens at the area of the current server.
    m_area = setter->getServerInfo().area;
    m_areas->ask();
    // Doesn't wait for the answer: until the areas are there, the page shows the text for a
    // running request.
    flushListNode();
    choose(setter->wantsAllServers() ? allServersPage : historyPage);
    slideIn();
}

bool ServerList::init()
{
    if (!SlidingScreen::init("newServerList.ccbi"))
        return false;
    m_areas = make<AreaListGetter>(Callback<>(this, &ServerList::areasArrived));
    makeHistory();
    makeAllServers();
    return true;
}

MenuItem::Handler ServerList::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "choicePage", { this, &ServerList::choicePage } }, { "flushServerList", { this, &ServerList::flushServerList } },
            { "close", { this, &ServerList::close } } });
}

// A tab carries the same tag as its page, 11 or 12, so the tag of the tapped tab names the page.
void ServerList::choicePage(Object* tab) { choose(as<Node>(tab)->getTag()); }

void ServerList::choose(int page)
{
    for (int other : { historyPage, allServersPage }) {
        markTab(*m_root->getChildByPath<MenuItem>({ tabs, other }), other == page);
        m_root->getChildByTag(other)->setVisible(other == page);
    }
}

void ServerList::makeHistory()
{
    // Read once while the screen is built; a refresh concerns only the page of all servers.
    const std::vector<ServerEntry>& known = ServerLoginRecord::instance().getUserData(LastLogin::get().account);
    Node* page = m_root->getChildByTag(historyPage);
    page->getChildByTag(message)->setVisible(known.empty());
    Size size = page->getContentSize();
    auto grid = ServerGrid::create({ size.width - margin * 2, size.height - margin }, { this, &ServerList::connect });
    grid->setPosition(margin + 6, 0);
    grid->show(known);
    page->addChild(grid);
}

void ServerList::makeAllServers()
{
    Node* page = m_root->getChildByTag(allServersPage);
    Node* ground = page->getChildByTag(columnGround);
    m_column = ScrollView::create({ columnWidth, ground->getContentSize().height - 16 });
    m_column->setDirection(ScrollDirection::Vertical);
    m_column->setPosition(ground->getPosition() + Point { 0, 8 });
    page->addChild(m_column);
    // The column and its margins take 146, and the grid starts 10 further on. On a page 640 wide
    // it gets 640 - 146 - 10 = 484 and so ends at the page's right edge.
    float left = margin + columnWidth + 12;
    m_content = ServerListContent::create(
        { page->getContentSize().width - left - 10, page->getContentSize().height - gridTop - margin }, { this, &ServerList::connect });
    m_content->setPosition(left + 10, 0);
    page->addChild(m_content);
}

void ServerList::flushServerList()
{
    // After a refresh at second 100, a tap at 103 gives 100 + 5 - 103 = 2 seconds to wait, and
    // nothing is asked.
    int wait = m_iFlushTime + shortestPause - client::currentTimeSeconds();
    if (wait > 0)
        return queueToast("share_server_list", wait);
    m_isRefreshing = true;
    m_areas->ask();
    m_content->flushServerList();
    flushListNode();
}

void ServerList::areasArrived()
{
    // The pause starts only if the player asked for the refresh and there are areas to show. The
    // request made by open() doesn't count, and after a failure without areas the player may try
    // again at once. The exchange also clears the mark for the next arrival.
    if (std::exchange(m_isRefreshing, false) && !m_areas->getAreas().empty())
        m_iFlushTime = client::currentTimeSeconds();
    flushListNode();
}

void ServerList::flushListNode()
{
    Node* page = m_root->getChildByTag(allServersPage);
    const std::vector<ServerArea>& areas = m_areas->getAreas();
    bool hasAreas = !areas.empty();
    auto* text = page->getChildByTag<Label>(message);
    // Without areas the text tells whether the request still runs or has failed; with areas it is
    // hidden.
    text->setString(Global::translate(m_areas->isAsking() ? "getServerListing" : "getServerListingFail"));
    text->setVisible(!hasAreas);
    for (int part : { areaLabel, columnGround })
        page->getChildByTag(part)->setVisible(hasAreas);
    page->getChildByTag(refreshMenu)->setVisible(!m_areas->isAsking());
    m_column->setVisible(hasAreas);
    m_content->setVisible(hasAreas);
    if (!hasAreas)
        return;
    // Comes before openArea(), which looks up a flag in m_flags for each area and needs both lists
    // to match.
    makeColumn();
    auto codeIs = [](const std::string& code) { return [code](const ServerArea& area) { return area.code == code; }; };
    // Prefers the area that was open before, then the default one, then the first. Taking the
    // first is possible because an empty list has already returned above.
    auto open = std::ranges::find_if(areas, codeIs(m_area));
    if (open == areas.end())
        open = std::ranges::find_if(areas, codeIs(Global::translate("defaultArea")));
    openArea(open == areas.end() ? areas.front() : *open);
}

void ServerList::makeColumn()
{
    const std::vector<ServerArea>& areas = m_areas->getAreas();
    float height = std::max(m_column->getViewSize().height, areaHeight * static_cast<float>(areas.size()));
    auto flags = CCScrollMenu::create();
    for (std::size_t i = 0; i < areas.size(); ++i) {
        auto picture = Sprite::createWithSpriteFrameName(pictureOr(areas[i].flag, "atlantic.png"));
        // The handler keeps its own copy of the area, as the getter's list may change while the
        // button exists.
        auto flag = ScaleMenuItemSprite::create(picture, nullptr, nullptr, [this, area = areas[i]](Object*) { openArea(area); });
        // Centres each flag in its strip, from the top down: 3 areas in a view 200 high make a
        // column of 270, with centres at 225, 135 and 45.
        flag->setPosition(columnWidth / 2, height - areaHeight * (static_cast<float>(i) + 0.5f));
        flag->setNormalScaleValue(normalScale);
        flag->setScaleValue(pressedScale);
        // The index serves as the tag by which openArea() finds the flag again.
        flags->addChild(flag, 0, static_cast<int>(i));
    }
    // The old flags must leave the menu registration while they are still in the container, which
    // is replaced below.
    m_column->unregisterMenuRecursively(m_column->getContainer());
    auto column = Node::create();
    column->setContentSize(columnWidth, height);
    column->addChild(flags);
    m_column->setContainer(column);
    m_column->registerMenuDelegate(flags.get());
    m_column->setContentOffset(m_column->getMinContainerOffset());
    m_flags = flags;
}

void ServerList::openArea(const ServerArea& area)
{
    m_area = area.code;
    setLabel(*m_root, { allServersPage, areaLabel }, area.name);
    const std::vector<ServerArea>& areas = m_areas->getAreas();
    for (std::size_t i = 0; i < areas.size(); ++i) {
        auto* flag = m_flags->getChildByTag<ScaleMenuItemSprite>(static_cast<int>(i));
        bool isOpen = areas[i].code == m_area;
        flag->setIsSelect(isOpen);
        flag->setOpacity(isOpen ? 255 : 150);
        if (isOpen)
            flag->selected();
        else
            flag->unselected();
    }
    m_content->showListItem(m_area);
}

void ServerList::connect(const ServerEntry& server)
{
    // A second tap while the screen slides out must not pick another server.
    if (isClosing())
        return;
    // Takes a strong reference before closing, so that the ServerInfo lives until it is told. If
    // it is already gone, the choice is dropped and the screen merely closes.
    Ref<ServerInfo> setter = m_setter.lock();
    close();
    if (setter)
        setter->setServerInfo(server);
}
