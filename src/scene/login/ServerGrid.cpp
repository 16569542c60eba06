/*
 * Lays out servers as cells of a grid that scrolls vertically. init() makes the empty scroll view
 * and keeps the callback; show() builds a new content node out of makeCell(), swaps it for the old
 * one and moves the menu registration along. The button of a cell passes its server to the
 * callback.
 */
#include "scene/login/ServerGrid.h"

#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr float columnWidth = 145;
constexpr float rowHeight = 90;

// Nodes of newServerNode.ccbi
constexpr int nameLabel = 1;
constexpr int stateSprite = 2;
constexpr int menu = 3;

} // namespace

bool ServerGrid::init(Size size, Chosen chosen)
{
    setContentSize(size);
    m_chosen = std::move(chosen);
    m_view = ScrollView::create(size);
    m_view->setDirection(ScrollDirection::Vertical);
    addChild(m_view);
    return true;
}

void ServerGrid::show(const std::vector<ServerEntry>& servers)
{
    Size view = m_view->getViewSize();
    auto columns = static_cast<std::size_t>(view.width / columnWidth);
    // Rounds up: a view 500 wide has 3 columns, so 7 servers take (7 + 2) / 3 = 3 rows. The view
    // must be at least columnWidth wide, or this divides by 0.
    std::size_t rows = (servers.size() + columns - 1) / columns;
    float height = std::max(view.height, rowHeight * static_cast<float>(rows));
    m_view->unregisterMenuRecursively(m_view->getContainer());
    auto content = Node::create();
    content->setContentSize(view.width, height);
    for (std::size_t i = 0; i < servers.size(); ++i) {
        Ref<Node> cell = makeCell(servers[i]);
        // y grows upwards, so the first row gets the highest place: with a height of 270 the rows
        // lie at 180, 90 and 0.
        cell->setPosition(columnWidth * static_cast<float>(i % columns), height - rowHeight * static_cast<float>(i / columns + 1));
        content->addChild(cell);
    }
    m_view->setContainer(content);
    m_view->registerMenuRecursively(content.get());
    // The least offset shows the upper end of the content, where the first row is.
    m_view->setContentOffset(m_view->getMinContainerOffset());
}

Ref<Node> ServerGrid::makeCell(const ServerEntry& server) const
{
    Ref<Node> cell = LayoutReader::read("newServerNode.ccbi").root;
    setLabel(*cell, nameLabel, server.name);
    auto* state = cell->getChildByTag<Sprite>(stateSprite);
    state->setVisible(server.state == ServerEntry::Best || server.state == ServerEntry::Maintenance);
    if (state->isVisible())
        state->setSpriteFrame(server.state == ServerEntry::Best ? "server_state_new.png" : "server_state_maintance.png");
    auto* button = cell->getChildByPath<MenuItem>({ menu, 1 });
    button->setEnabled(server.state != ServerEntry::Maintenance);
    // The handler holds copies, so it doesn't depend on the vector given to show().
    button->setHandler([chosen = m_chosen, server](Object*) { chosen(server); });
    return cell;
}
