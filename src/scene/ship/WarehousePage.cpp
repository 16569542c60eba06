/*
 * Shows the player's equipment and experience props in one list per store, and sells from the
 * store that is shown. fill() takes a sorted copy of a store's things and resets its list, which
 * then calls createInfoNode() for the cells. Throughout, cells[i] has to belong to things[i],
 * since marks, prices and taps go by that index. A sale collects uids in m_chosen, shown by
 * showMarks() and turned into items by sellChosen(). New data from the server refills the lists
 * and ends the sale.
 */
#include "scene/ship/WarehousePage.h"

#include "common/EquipmentRules.h"
#include "common/Prices.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/ship/EquipmentHandler.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/Tabs.h"
#include "scene/building/SpeedUp.h"
#include "scene/ship/TierChoice.h"
#include "ui/ListPlace.h"
#include "ui/PressedPicture.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {

constexpr int columns = 5;
// Nodes of equipmentBackpack.ccbi
constexpr int storeMenu = 1;
constexpr int storeName = 2;
constexpr int roomLabel = 3;
constexpr int listTop = 4;
constexpr int usualBar = 6;
constexpr int saleBar = 7;
constexpr int priceLabel = 2; // tag within saleBar
// Nodes of equipmentBackpackGrid.ccbi
enum PlacePart { ThingMenu = 2, WornSign, FreeSign, ChosenSign, LevelPlate, LevelText };
constexpr int thingButton = 2;

constexpr float barHeight = 92;
constexpr float iconWidth = 96;
// Most places that a warehouse shows, since a damaged message can tell any size.
constexpr int mostPlaces = 1000;

// Each store of pieces stands for one bit, so store 2 gives 4. The player's equipment, the store
// names and the expansion use this number.
int styleOf(int store) { return 1 << store; }

} // namespace

bool WarehousePage::init()
{
    if (!Node::init())
        return false;
    m_root = LayoutReader::read("equipmentBackpack.ccbi", this).root;
    addChild(m_root);
    for (int store = 0; store < storeCount; ++store)
        m_root->getChildByPath<MenuItem>({ storeMenu, store + 1 })->setHandler([this, store](Object*) {
            // The choice belongs to the store that is shown, so it ends before another store takes
            // its place.
            stopSelling();
            showOptions(store);
        });
    showOptions(0);
    return true;
}

MenuItem::Handler WarehousePage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "expandWareHouse", [this](Object*) { expandWareHouse(); } }, { "sell", [this](Object*) { sell(); } },
            { "sellAll", [this](Object*) { TierChoice::create(this)->show(); } }, { "cancel", [this](Object*) { stopSelling(); } },
            { "sellOk", [this](Object*) { sellOk(); } } });
}

void WarehousePage::change(Object*, int code)
{
    if (code != EquipmentHandler::eventExpanded)
        return;
    toast("expand_ok");
    refill();
}

// Ends the sale when the server has sent all equipment anew, since the chosen things may be gone.
void WarehousePage::changeO(Object*, int code, Object*)
{
    if (code != EquipmentHandler::eventReplaced)
        return;
    refill();
}

void WarehousePage::refill()
{
    // A store that has not been opened yet has no list; showOptions() fills it when it is first
    // shown.
    for (Shelf& shelf : m_shelves)
        if (shelf.list)
            fill(shelf);
    // Comes after the filling, because it redraws the count, the marks and the price from the new
    // things.
    stopSelling();
}

// The sort is ascending, so tier and level are negated to bring the highest to the front. A worn
// piece of tier 1 thus stands before a free one of tier 5, and equal ones go by sid. Experience
// props have level 0 and are never worn.
std::vector<WarehousePage::Thing> WarehousePage::thingsIn(int store)
{
    std::vector<Thing> things;
    if (store == toolboxes)
        for (const Ref<EquipmentMaterial>& box : Global::player->getExpPropArray(false))
            things.push_back({ box, box->getUid(), box->getSid(), box->getIcon(), box->getSteps(), 0, box->getPrice(), false });
    else
        for (const Ref<Equipment>& piece : Global::player->getEquipArray(styleOf(store), false))
            things.push_back({ piece, piece->getUid(), piece->getSid(), piece->getIcon(), piece->getSteps(), piece->Equipment::getLevel(),
                piece->getPrice(), piece->getIsEquiped() });
    // Worn pieces come first, then the best ones.
    std::ranges::stable_sort(
        things, {}, [](const Thing& thing) { return std::tuple(!thing.isWorn, -thing.tier, -thing.level, thing.sid); });
    return things;
}

int WarehousePage::roomOf(int store)
{
    const std::vector<int>& rooms = Global::player->getNumArray();
    // A store beyond the end of the array has no room, and fill() then shows just as many places
    // as there are things.
    return store < static_cast<int>(rooms.size()) ? rooms[static_cast<std::size_t>(store)] : 0;
}

void WarehousePage::showOptions(int store)
{
    m_store = store;
    Shelf& shelf = m_shelves[static_cast<std::size_t>(store)];
    // A list is made when its store is first shown and then kept, so later visits only change
    // which one is visible.
    if (!shelf.list) {
        // The list reaches from the top of the bar up to the marker: with the marker at 900, it is
        // 808 high.
        shelf.list = BuildScrollView::create(
            true, columns, { listWidth, m_root->getChildByTag(listTop)->getPositionY() - barHeight }, {}, this, 6);
        shelf.list->setPosition(listLeft, barHeight);
        m_root->addChild(shelf.list);
        fill(shelf);
    }
    for (int other = 0; other < storeCount; ++other) {
        markTab(*m_root->getChildByPath<MenuItem>({ storeMenu, other + 1 }), other == store);
        if (BuildScrollView* list = m_shelves[static_cast<std::size_t>(other)].list.get())
            list->setVisible(other == store);
    }
    flush();
}

void WarehousePage::fill(Shelf& shelf)
{
    // The index comes from the address, so the shelf has to be an element of m_shelves and not a
    // copy.
    int store = static_cast<int>(&shelf - m_shelves.data());
    shelf.things = thingsIn(store);
    // createInfoNode() appends the cells anew, so old ones left here would shift the new ones away
    // from their things.
    shelf.cells.clear();
    ListItems places;
    // Free places are shown up to the room, but things are never cut off: room for 50 with 12
    // things gives 50 places, room for 20 with 25 things gives 25.
    const int shown = std::max(std::min(roomOf(store), mostPlaces), static_cast<int>(shelf.things.size()));
    // Each item holds place and store in one number, so that createInfoNode() knows the shelf.
    // With six stores, place 3 of store 2 becomes 3 * 6 + 2 = 20.
    for (int place = 0; place < shown; ++place)
        places.push_back(make<Integer>(place * storeCount + store));
    shelf.list->reset(places, this);
}

std::string WarehousePage::nameOf(int store)
{
    return Global::translate(store == toolboxes ? "exp_material" : "fleetName_" + std::to_string(styleOf(store)));
}

int WarehousePage::countIn(int store)
{
    return static_cast<int>(
        store == toolboxes ? Global::player->getExpPropArray(false).size() : Global::player->getEquipArray(styleOf(store), false).size());
}

void WarehousePage::flush()
{
    const Shelf& shelf = m_shelves[static_cast<std::size_t>(m_store)];
    setLabel(*m_root, storeName, nameOf(m_store));
    setLabel(*m_root, roomLabel, Global::translate("ware_house_room", static_cast<int>(shelf.things.size()), roomOf(m_store)));
    m_root->getChildByTag(usualBar)->setVisible(!m_isSelling);
    m_root->getChildByTag(saleBar)->setVisible(m_isSelling);
    showMarks();
}

Ref<Node> WarehousePage::createInfoNode(Object* item)
{
    // Takes the number from fill() apart again: with six stores, 20 is store 2, place 3.
    int number = as<Integer>(item)->value;
    int store = number % storeCount;
    Shelf& shelf = m_shelves[static_cast<std::size_t>(store)];
    auto place = static_cast<std::size_t>(number / storeCount);
    Ref<Node> cell = LayoutReader::read("equipmentBackpackGrid.ccbi").root;
    // A free place gets the bare grid and doesn't enter the cells. Free places follow the things,
    // so the indexes still agree.
    if (place >= shelf.things.size())
        return cell;
    const Thing& thing = shelf.things[place];
    auto* button = cell->getChildByPath<MenuItemSprite>({ ThingMenu, thingButton });
    button->setNormalImage(Sprite::createWithSpriteFrameName(thing.icon));
    button->setSelectedImage(pressedPicture(thing.icon));
    // Brings each icon to the same width, so one of 192 is halved. The lower bound of 1 keeps an
    // image without width from causing a division by zero.
    button->setScale(iconWidth / std::max(button->getContentSize().width, 1.f));
    button->setVisible(true);
    ShowTips::attach(*button, store == toolboxes ? "daily_award_pane_2.ccbi" : "equipment_tips.ccbi", thing.object);
    // The handler keeps the place alone, and tapped() looks it up in the shown store. That fits
    // because the lists of the other stores are hidden.
    button->setHandler([this, place](Object* tappedItem) { tapped(place, tappedItem); });
    cell->getChildByTag(WornSign)->setVisible(thing.isWorn);
    for (int tag : { LevelPlate, LevelText })
        cell->getChildByTag(tag)->setVisible(thing.level > 0);
    setLabel(*cell, LevelText, "Lv." + std::to_string(thing.level));
    // The cells have to arrive in the order of the places, since the position here is the index of
    // the thing.
    shelf.cells.push_back(cell);
    return cell;
}

void WarehousePage::tapped(std::size_t place, Object* item)
{
    if (!m_isSelling)
        return ShowTips::createTips(item);
    int uid = m_shelves[static_cast<std::size_t>(m_store)].things[place].uid;
    mark(place, !m_chosen.contains(uid));
    showMarks();
}

void WarehousePage::mark(std::size_t place, bool isChosen)
{
    const Thing& thing = m_shelves[static_cast<std::size_t>(m_store)].things[place];
    // A worn piece takes the other branch even when it is to be chosen, so it can't get into
    // m_chosen. tapped() and chooseTier() rely on this and don't test for it.
    if (isChosen && !thing.isWorn)
        m_chosen.insert(thing.uid);
    else
        m_chosen.erase(thing.uid);
}

std::vector<int> WarehousePage::forSaleIn(int tier) const
{
    std::vector<int> uids;
    for (const Thing& thing : m_shelves[static_cast<std::size_t>(m_store)].things)
        if (thing.tier == tier && !thing.isWorn)
            uids.push_back(thing.uid);
    return uids;
}

bool WarehousePage::isTierChosen(int tier) const
{
    const std::vector<int> uids = forSaleIn(tier);
    // all_of() is true for an empty list, so without the first test a tier with nothing to sell
    // would count as chosen.
    return !uids.empty() && std::ranges::all_of(uids, [this](int uid) { return m_chosen.contains(uid); });
}

void WarehousePage::chooseTier(int tier, bool isChosen)
{
    const std::vector<Thing>& things = m_shelves[static_cast<std::size_t>(m_store)].things;
    for (std::size_t place = 0; place < things.size(); ++place)
        if (things[place].tier == tier)
            mark(place, isChosen);
    showMarks();
}

void WarehousePage::showMarks()
{
    const Shelf& shelf = m_shelves[static_cast<std::size_t>(m_store)];
    std::int64_t price = 0;
    // Goes by the cells and not by the things, because a shelf can have fewer cells than things
    // while its list is being built.
    for (std::size_t place = 0; place < shelf.cells.size(); ++place) {
        const Thing& thing = shelf.things[place];
        bool isChosen = m_chosen.contains(thing.uid);
        if (isChosen)
            price += thing.price;
        // In a sale a free piece shows one of the two signs, and a worn piece shows neither.
        shelf.cells[place]->getChildByTag(FreeSign)->setVisible(m_isSelling && !thing.isWorn && !isChosen);
        shelf.cells[place]->getChildByTag(ChosenSign)->setVisible(isChosen);
    }
    setLabel(*m_root, { saleBar, priceLabel }, Global::translate("ware_house_price", price));
}

void WarehousePage::expandWareHouse()
{
    // A store of the largest size is turned away before the player is asked for gems.
    if (roomOf(m_store) >= EquipmentRules::largestStore)
        return showDialog("ware_house_overflow");
    // The code is fixed now and copied into the answer, since the player may confirm later.
    int code = m_store == toolboxes ? EquipmentRules::storeOfToolboxes : styleOf(m_store);
    SpeedUp::askForGems(Prices::roomForEquipment, "ware_house_expand_text", "ware_house_expand", SpeedUp::NoKind,
        [code] { make<EquipmentHandler>()->expandWareHouseOk(code); });
}

void WarehousePage::sell()
{
    const std::vector<Thing>& things = m_shelves[static_cast<std::size_t>(m_store)].things;
    // This is also true for an empty store, so the sale starts only if there is something to sell.
    if (std::ranges::all_of(things, &Thing::isWorn))
        return showDialog("no_sell_prop");
    m_isSelling = true;
    flush();
}

void WarehousePage::sellOk()
{
    const std::vector<Thing>& things = m_shelves[static_cast<std::size_t>(m_store)].things;
    // A chosen piece above level 1 needs a confirmation first. Pieces of level 1 and experience
    // props, with level 0, are sold at once.
    const bool hasTrained
        = std::ranges::any_of(things, [this](const Thing& thing) { return thing.level > 1 && m_chosen.contains(thing.uid); });
    if (hasTrained)
        PromptDialogLayer::ask(Global::translate("contain_special_level_equipment"), "confirm", { this, &WarehousePage::sellChosen });
    else
        sellChosen();
}

void WarehousePage::sellChosen()
{
    // The items are gathered here and not when the question was asked. If new data has come in
    // between, refill() has cleared the choice and nothing is listed.
    std::vector<EquipmentItem> items;
    for (const Thing& thing : m_shelves[static_cast<std::size_t>(m_store)].things)
        if (m_chosen.contains(thing.uid))
            items.push_back(EquipmentItem::of(*thing.object));
    make<EquipmentHandler>()->sellOk(items);
    // The sale ends after the items are collected, because stopSelling() clears m_chosen. With
    // nothing chosen, the sale bar stays.
    if (!items.empty())
        stopSelling();
}

void WarehousePage::stopSelling()
{
    m_isSelling = false;
    // Cleared before flush(), which sums up the price of the chosen things and so returns to 0.
    m_chosen.clear();
    flush();
}
