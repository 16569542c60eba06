/*
 * Fills the three pages with lists whose rows are small Items, each a kind and a number, and turns
 * an Item into its visible row when the list asks for it. Offers of props and services come from a
 * configuration file, the buildings from the player's island. Game events make the building list
 * sort itself again; its cells are matched by site number, so that rows can be found although the
 * Items are new. `init` must succeed before a page is chosen.
 */
#include "scene/port/IslandStateScene.h"

#include "classLoad/ClassLoader.h"
#include "common/PortSite.h"
#include "dialogs/AnimationLayer.h"
#include "engine/text/Label.h"
#include "game/building/BuildHandler.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "parser/XmlContext.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/port/BuildingRow.h"
#include "scene/port/PropOffer.h"
#include "scene/port/ResourceRows.h"
#include "scene/shop/PropRow.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"

#include <algorithm>
#include <tuple>
#include <utility>

using namespace engine;

namespace {

Delegating<IslandStateScene> islandStateScene("IslandStateScene");

// One row of a list. The kind decides what `value` means: a building type for Resource, a service
// for State, a site for Site; Gems does not use it.
struct Item : Object {
    enum Kind { Gems, Resource, State, Site };
    Item(Kind kind, int value)
        : kind(kind)
        , value(value)
    {
    }
    const Kind kind;
    const int value;
};

// Sorts buildings that can still grow: first those that are being upgraded, the first to be finished on top; then those
// that the player can upgrade now, the lowest on top.
ListItems sortBuilding()
{
    Player* player = Global::player.get();
    struct Entry {
        std::tuple<bool, int, bool, int, bool> rank;
        int site;
    };
    std::vector<Entry> entries;
    // Leaves out buildings at their highest level. One that is being upgraded to that level still
    // counts, as long as its level is lower.
    for (const Ref<Building>& building : player->getIsland()->getBuildingArray())
        if (building->getLevel() < building->getMaxLevel()) {
            int site = building->getIndex();
            // False sorts before true, hence the negations. An upgrade that ends at 500 comes
            // before one that ends at 900, and both before any building at rest. The last field
            // puts the command centre behind buildings that are equal in everything else.
            entries.push_back({ { !building->isUpgrading(), building->getBuildCompleteTime(), !building->checkUpgrade(player),
                                    building->getLevel(), site == PortSite::commandCentre },
                site });
        }
    // Buildings of equal rank keep the island's order, so they don't swap places from one refresh
    // to the next.
    std::ranges::stable_sort(entries, {}, &Entry::rank);
    ListItems items;
    for (const Entry& entry : entries)
        items.push_back(make<Item>(Item::Site, entry.site));
    return items;
}

// Parses the file anew on each call. A missing key gives an empty text, not an error.
std::string readOffers(std::string_view key)
{
    auto data = make<XmlContext>();
    data->parse("config/islandState.xml");
    const std::string* offers = data->getText(key);
    return offers ? *offers : "";
}

} // namespace

std::vector<int> IslandStateScene::offeredServices()
{
    std::vector<int> sids;
    str_kit::setIntArrayContent(sids, readOffers("islandShowState"), ",");
    return sids;
}

void IslandStateScene::open(Object* page)
{
    if (!init())
        return;
    // Comes after `init`, which chooses the first page itself and would undo this choice. Numbers
    // out of range go to the nearest page: 7 opens the third, -1 the first.
    if (auto* which = as<Integer>(page))
        choose(static_cast<Page>(std::clamp(which->value, 0, 2)));
    slideIn();
}

bool IslandStateScene::init()
{
    if (!PagedScreen::init("islandState", { "resource", "state", "buildingTab" }))
        return false;
    // Commas part the resources and colons the props of one resource: "3:5,7" would give the
    // groups {3, 5} and {7}. The order matters, because `createContentNode` finds a group by its
    // position.
    for (const std::string& group : str_kit::split(readOffers("islandShowResource"), ","))
        str_kit::setIntArrayContent(m_offers.emplace_back(), group, ":");
    choose(FirstPage);
    return true;
}

// Builds the list of one page and, where needed, leaves room for a foot below it. The third page
// also sets the members that later refreshes use.
Ref<Node> IslandStateScene::makePage(Page page)
{
    constexpr float footHeight = 58;
    auto node = Node::create();
    Size size = pageSize();
    ListItems items;
    float foot = 0;
    if (page == FirstPage) {
        items.push_back(make<Item>(Item::Gems, 0));
        for (int kind : { Building::Money, Building::Metal, Building::Oil, Building::Silicon, Building::Uranium })
            items.push_back(make<Item>(Item::Resource, kind));
        foot = footHeight;
        addProtectedAmount(*node);
    } else if (page == SecondPage) {
        for (int service : offeredServices())
            items.push_back(make<Item>(Item::State, service));
    } else {
        items = sortBuilding();
        // There may be no such panel; then the list takes the whole height, and the other methods
        // test the pointer before using it.
        if ((m_autoBuilding = AutoBuilding::create())) {
            foot = m_autoBuilding->getContentSize().height + 6;
            m_autoBuilding->setPosition(listLeft, 10);
            node->addChild(m_autoBuilding, 1);
        }
    }
    // The list is shorter and higher by the same `foot`, so its top edge stays where it is. On the
    // first page, with a foot of 58, it begins at 68 instead of 10.
    auto list = BuildScrollView::create({ size.width, size.height - foot }, items, this, 3);
    list->setPosition(listLeft, 10 + foot);
    node->addChild(list);
    if (page == ThirdPage) {
        m_buildings = list;
        m_rows = items;
        m_allBuiltSign = addEmptySign(*node, "maxBuildLevel", { 17 + size.width / 2, size.height * 0.6f });
        // Needs `m_allBuiltSign`, so it comes after the sign has been made.
        showWhetherAllIsBuilt();
    }
    return node;
}

void IslandStateScene::addProtectedAmount(Node& page)
{
    auto label = Label::create({}, "Helvetica", 20, { listWidth, 0 });
    label->setColor({ 188, 214, 230 });
    label->setPosition(320, 36);
    // The label starts without text. This function sets it and reads the protected amount anew
    // each time it runs.
    keepFresh(label, [](Node& node) {
        as<Label>(&node)->setString(
            Global::translate("resource_protected_tip", str_kit::getLongNumString(ResourceRows::protectedAmount())));
    });
    page.addChild(label);
}

Ref<Node> IslandStateScene::createInfoNode(Object* item)
{
    const auto& which = *as<Item>(item);
    switch (which.kind) {
    case Item::Gems:
        return ResourceRows::createGems();
    case Item::Resource:
        return ResourceRows::createResource(which.value);
    case Item::State:
        return PropOffer::createForService(which.value);
    default:
        return BuildingRow::create(which.value);
    }
}

// Gives the offers that belong to a resource's row, or null for rows that have none.
Ref<Node> IslandStateScene::createContentNode(Object* item, BuildScrollView*)
{
    const auto& which = *as<Item>(item);
    // The type 1 takes the first group. A value of 0 wraps round to a huge number and fails the
    // test against the size, as does a type without a group.
    auto group = static_cast<std::size_t>(which.value - 1);
    return which.kind == Item::Resource && group < m_offers.size() ? ResourceRows::createOffers(m_offers[group]) : nullptr;
}

// Compares values and not pointers, since each refresh makes new Items. A building's row is thus
// found again by its site.
int IslandStateScene::hasNode(Object* item, const Cells& cells)
{
    const auto& wanted = *as<Item>(item);
    for (const auto& [tag, shown] : cells)
        if (as<Item>(shown)->value == wanted.value)
            return tag;
    return newCell;
}

void IslandStateScene::resetBuildScrollView()
{
    // Events can arrive before the third page has been made; there is nothing to refresh then.
    if (!m_buildings)
        return;
    const ListItems items = sortBuilding();
    m_buildings->reset(items, this);
    showWhetherAllIsBuilt();
    auto siteOf = [](const Ref<Object>& row) { return as<Item>(row)->value; };
    // Stores the new rows and compares the sites of the old ones with them. Sites 20, 31 turning
    // into 31, 20 count as moved, and so does a row that is gone; a new level in the same order
    // does not.
    const bool isMoved = !std::ranges::equal(std::exchange(m_rows, items), items, {}, siteOf, siteOf);
    if (isMoved && getPage() == ThirdPage) // keeps touches away for a moment, since another row can now lie under the player's finger
        AnimationLayer::instance()->increaseCountWithTime(0.5f);
}

// The sign and the panel for automatic building take turns: one shows when nothing can grow, the
// other while something can.
void IslandStateScene::showWhetherAllIsBuilt()
{
    const bool canGrow = Global::player->getIsland()->canGrow();
    m_allBuiltSign->setVisible(!canGrow);
    if (m_autoBuilding)
        m_autoBuilding->setVisible(canGrow);
}

void IslandStateScene::change(Object*, int code)
{
    // A new login passes both tests: it refreshes the panel first and then the list.
    if (code == Player::eventServices || code == LoginHandle::eventPlayerReplaced)
        if (m_autoBuilding)
            m_autoBuilding->flush();
    if (code == LoginHandle::eventPlayerReplaced || code == Player::eventChanged || code == BuildHandler::eventReplaced)
        resetBuildScrollView();
}

void IslandStateScene::changeO(Object*, int code, Object* object)
{
    PropRow::showRewards(code, object); // shows what the player got from a prop that he has used on this screen
    // These events can change a building's rank or whether it is listed, so the list is sorted
    // again.
    switch (code) {
    case Building::eventStarted:
    case Building::eventFinished:
    case Building::eventCancelled:
    case Building::eventRemoved:
    case BuildHandler::eventHelped:
    case BuildHandler::eventConverted:
        resetBuildScrollView();
    }
}
