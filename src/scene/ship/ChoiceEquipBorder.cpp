/*
 * Builds a list of equipment for one of four purposes and hands the player's choice on. The
 * purpose and its data are set first; init then filters and sorts the items, and the scroll view
 * asks for a cell for each through createInfoNode. A tap leads to equip for a slot and to select
 * otherwise. For a training, the choice gathers in m_feed until sure passes it on; for the other
 * purposes one tap settles the matter.
 */
#include "scene/ship/ChoiceEquipBorder.h"

#include "decor/CCScrollMenu.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/guide/EquipmentManager.h"
#include "game/ship/EquipmentGain.h"
#include "game/ship/EquipmentHandler.h"
#include "game/ship/StepUpCost.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/role/Player.h"
#include "scene/ship/EquipmentCell.h"
#include "ui/CellOf.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {

enum Part { Title = 50, Buttons = 100, EmptyText = 60, ChaptersMenu, ChaptersCaption }; // nodes of equipChoiceBorder.ccbi
enum CellPart { Icon = 1, Name, Exp, Level, Tick, State, Worn, Area, Gains, Shade }; // nodes of choiceEquipNode.ccbi and equipNode.ccbi
constexpr int tickMark = 1; // tag within Tick

std::string levelText(const Equipment& piece) { return formatText("Lv.%d/%d", piece.Equipment::getLevel(), piece.getMaxLevel()); }

// Lays the bonuses out from left to right, 96 apart: the third starts at x = 192, with its icon
// centred at 207 and its text from 227. It clears the place first, because flashNode fills the
// same cell again.
void addGains(Node& place, const Equipment& piece)
{
    constexpr float width = 96;
    constexpr float iconWidth = 30;
    float x = 0;
    place.removeAllChildren();
    for (const EquipmentGain& gain : EquipmentGain::of(piece, piece.Equipment::getLevel())) {
        auto picture = Sprite::create();
        EquipmentCell::setIcon(*picture, gain.icon(), iconWidth);
        picture->setPosition(x + iconWidth / 2, 0);
        place.addChild(picture);
        auto value = Label::create(gain.brief(), "Helvetica-Bold", 18);
        value->setAnchorPoint(0, 0.5f);
        value->setPosition(x + iconWidth + 5, 0);
        place.addChild(value);
        x += width;
    }
}

} // namespace

// Sets nothing but the purpose and the style. The callers add the slot, callback or feed before
// they call init, since init builds the list from these fields.
Ref<ChoiceEquipBorder> ChoiceEquipBorder::create(Purpose purpose, int style)
{
    auto border = make<ChoiceEquipBorder>();
    border->m_purpose = purpose;
    border->m_style = style;
    return border;
}

Ref<ChoiceEquipBorder> ChoiceEquipBorder::createForSlot(int style, int slot)
{
    auto border = create(Slot, style);
    border->m_slot = slot;
    return border->init("choiceEquipBorderTitile1") ? border : nullptr;
}

Ref<ChoiceEquipBorder> ChoiceEquipBorder::createForAdvance(int style, Picked picked)
{
    auto border = create(Advance, style);
    border->m_picked = std::move(picked);
    return border->init("choiceEquipBorderTitile2") ? border : nullptr;
}

Ref<ChoiceEquipBorder> ChoiceEquipBorder::createForUpSteps(int style, Picked picked)
{
    auto border = create(UpSteps, style);
    border->m_picked = std::move(picked);
    return border->init("choiceEquipBorderTitile2") ? border : nullptr;
}

Ref<ChoiceEquipBorder> ChoiceEquipBorder::createForFeed(const Equipment& target, EquipmentFeed feed, Fed done)
{
    // The feed is this panel's own value, so ticks don't reach the caller's feed unless sure hands
    // the result back. The target is kept by its uid and looked up again when it is needed.
    auto border = create(Feed, target.getStyle());
    border->m_targetUid = target.getUid();
    border->m_feed = std::move(feed);
    border->m_fed = std::move(done);
    return border->init("choiceEquipBorderTitile3") ? border : nullptr;
}

bool ChoiceEquipBorder::init(const char* title)
{
    if (!PopupScreen::init("equipChoiceBorder.ccbi"))
        return false;
    setText(Title, Global::translate(title));
    bool isFeed = m_purpose == Feed;
    part({ Buttons })->setVisible(isFeed);
    // Height that the list gives up to the buttons in a training. It is then 588 high and starts
    // at y = 88 instead of 16, so its upper edge stays at 676 either way.
    constexpr float buttonRow = 72;
    m_items = items();
    m_list = BuildScrollView::create({ 556, isFeed ? 660 - buttonRow : 660 }, m_items, this, 6, {}, 6, true);
    m_list->setPosition(12, isFeed ? 16 + buttonRow : 16);
    m_root->addChild(m_list);
    showEmpty();
    return true;
}

void ChoiceEquipBorder::showEmpty()
{
    setShown({ EmptyText, ChaptersMenu, ChaptersCaption }, m_items.empty());
    m_list->setVisible(!m_items.empty()); // even an empty list would take the taps on the menu below it
}

MenuItem::Handler ChoiceEquipBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    if (name == "openEQChapterScene")
        return [this](Object*) { closeThen([] { openScreen("EquipmentChapterScene"); }); };
    return handlerNamed(name,
        { { "close", { this, &ChoiceEquipBorder::close } }, { "cancel", { this, &ChoiceEquipBorder::close } },
            { "sure", { this, &ChoiceEquipBorder::sure } }, { "oneKey", { this, &ChoiceEquipBorder::oneKey } } });
}

void ChoiceEquipBorder::changeO(Object*, int code, Object* object)
{
    if (code == EquipmentManager::eventOver && object)
        return (void)removeFromParent();
    if (code != EquipmentHandler::eventReplaced)
        return;
    // Must come before items(), because the feed decides which entries lead the list, and before
    // the cells are refreshed, because lost items would still take up room in it.
    m_feed.forgetLost();
    m_items = items();
    m_list->reset(m_items, this);
    showEmpty();
}

// Tells whether a piece of this style suits the purpose. Worn pieces can be trained or lifted but
// not used up, and pieces with an up state are offered for a slot only.
bool ChoiceEquipBorder::isOffered(const Equipment& piece) const
{
    if (piece.getStyle() != m_style || (m_purpose != Slot && piece.getUpState()))
        return false;
    switch (m_purpose) {
    case Slot:
        return piece.getType() == m_slot;
    case Advance:
        return piece.Equipment::getLevel() < piece.getMaxLevel();
    case UpSteps:
        return piece.getNextSid() != 0;
    case Feed:
        return !piece.getIsEquiped();
    }
    return false;
}

// The items to choose from. Unless they are for a training, the worn piece leads, then those that are ready for the next
// tier, then the best ones.
ListItems ChoiceEquipBorder::items() const
{
    std::vector<Ref<Equipment>> pieces;
    std::ranges::copy_if(
        Global::player->getAllEquipArray(), std::back_inserter(pieces), [this](const Ref<Equipment>& piece) { return isOffered(*piece); });
    if (m_purpose == Feed)
        return feedItems(pieces);
    // The tuple is compared from left to right and false sorts before true, hence the negated
    // flags; negated numbers put high values first. Among unworn pieces that aren't ready, 3 steps
    // at level 10 come before 2 steps at level 40, as steps count before the level. Equal pieces
    // keep the player's order.
    std::ranges::stable_sort(pieces, {}, [this](const Ref<Equipment>& piece) {
        bool isReady = m_purpose == UpSteps && StepUpCost::checkUpStepsEnable(*piece) == StepUpCost::Possible;
        return std::tuple(!piece->getIsEquiped(), !isReady, -piece->getSteps(), -piece->Equipment::getLevel(), piece->getType());
    });
    return pieces;
}

// The items that a training can use up: first props, then pieces. In each group, chosen ones lead, then the least valuable.
ListItems ChoiceEquipBorder::feedItems(std::vector<Ref<Equipment>> pieces) const
{
    auto isChosen = [this](const Object& item) { return m_feed.contains(EquipmentItem::of(item)); };
    std::vector<Ref<EquipmentMaterial>> props = Global::player->getExpPropArray();
    std::ranges::stable_sort(props, {}, [&](const Ref<EquipmentMaterial>& prop) { return std::tuple(!isChosen(*prop), prop->getExp()); });
    // The reverse of the order in items(): few steps and low levels come first, so 1 step at level
    // 5 stands before 2 steps at level 1. The negated type puts higher types first among equals.
    std::ranges::stable_sort(pieces, {}, [&](const Ref<Equipment>& piece) {
        return std::tuple(!isChosen(*piece), piece->getSteps(), piece->Equipment::getLevel(), -piece->getType());
    });
    ListItems all = props;
    all.insert(all.end(), pieces.begin(), pieces.end());
    return all;
}

Ref<Node> ChoiceEquipBorder::createInfoNode(Object* object)
{
    Ref<Object> item(object);
    // The tap handlers keep this id rather than the object, and equip looks the piece up again at
    // the time of the tap.
    EquipmentItem id = EquipmentItem::of(*item);
    Ref<Node> cell = LayoutReader::read(m_purpose == Slot ? "equipNode.ccbi" : "choiceEquipNode.ccbi").root;
    auto* icon = cell->getChildByTag<Sprite>(Icon);
    EquipmentCell::setIcon(*icon, EquipmentCell::iconOf(*item), 96);
    EquipmentCell::explain(*icon, item);
    setLabel(*cell, Name, EquipmentCell::nameOf(*item));
    auto* button = cell->getChildByPath<MenuItem>({ Area, 1 });
    if (m_purpose == Slot) {
        button->setHandler([this, id](Object*) { equip(id); });
        fillSlotCell(*cell, *as<Equipment>(object));
        return cell;
    }
    button->setContentSize(420, 120);
    button->setHandler([this, id](Object*) { select(id); });
    fillChoiceCell(*cell, *item);
    return cell;
}

int ChoiceEquipBorder::hasNode(Object* item, const Cells& cells) { return cellOf(item, cells); }

// Refreshes a cell that exists already, so that its tick and shade follow the feed. Cells for a
// slot come from another layout, which fillChoiceCell isn't made for, and don't depend on the
// feed.
void ChoiceEquipBorder::flashNode(Object* item, Node* cell)
{
    if (m_purpose != Slot)
        fillChoiceCell(*cell, *item);
}

void ChoiceEquipBorder::fillSlotCell(Node& cell, const Equipment& piece)
{
    setLabel(cell, Level, levelText(piece));
    setLabel(cell, State, Global::translate(piece.getIsEquiped() ? "unassembly" : "ware_house_assembly"));
    addGains(*cell.getChildByTag(Gains), piece);
}

// Fills a cell for a piece or a prop; one of the two casts gives null. Props get into the list in
// a training only, so the code for the other purposes may count on a piece.
void ChoiceEquipBorder::fillChoiceCell(Node& cell, Object& item) const
{
    auto* piece = as<Equipment>(&item);
    auto* prop = as<EquipmentMaterial>(&item);
    EquipmentItem id = EquipmentItem::of(item);
    bool isFeed = m_purpose == Feed;
    bool isChosen = isFeed && m_feed.contains(id);
    setLabel(cell, Exp, isFeed ? Global::translate("get_exp", prop ? prop->getExp() : piece->getFeedExp()) : std::string());
    setLabel(cell, Level, piece ? levelText(*piece) : std::string());
    cell.getChildByTag(Exp)->setPositionY(piece ? 34 : 62);
    cell.getChildByPath({ Tick, tickMark })->setVisible(isChosen);
    cell.getChildByTag(Tick)->setVisible(isFeed);
    // The test for a training has to stay in front, since it keeps piece from being followed when
    // the item is a prop.
    cell.getChildByTag(Worn)->setVisible(!isFeed && piece->getIsEquiped());
    if (piece && !isFeed)
        addGains(*cell.getChildByTag(Gains), *piece);
    // A chosen item stays enabled even when the feed is full; otherwise the player couldn't take
    // it out again to make room.
    bool isBlocked = isFeed && !isChosen && !m_feed.hasRoomFor(id);
    cell.getChildByTag(Shade)->setVisible(isBlocked);
    cell.getChildByPath<MenuItem>({ Area, 1 })->setEnabled(!isBlocked);
    if (m_purpose == UpSteps)
        showState(cell, *piece);
}

void ChoiceEquipBorder::showState(Node& cell, const Equipment& piece)
{
    // The result of checkUpStepsEnable is the index into this table. The rows must follow the
    // order of its values, and a further value would need a row of its own.
    static const struct {
        const char* text;
        Color3 color;
    } states[] = { { "upSteps_visible", Global::globalGreen }, { "level_not_enough", Global::globalRed },
        { "material_not_enough", Global::globalRed } };
    const auto& state = states[StepUpCost::checkUpStepsEnable(piece)];
    auto* label = cell.getChildByTag<Label>(State);
    label->setString(Global::translate(state.text));
    label->setColor(state.color);
}

void ChoiceEquipBorder::equip(EquipmentItem item)
{
    Ref<Equipment> piece = item.piece();
    if (!piece)
        return;
    // The same tap takes a worn piece off, without a look at the level. The level limit counts
    // only for putting a piece on, and a refusal leaves the panel open for another choice.
    if (piece->getIsEquiped()) {
        make<EquipmentHandler>()->unAssembly(*piece);
        return close();
    }
    if (Global::player->getLevel() < piece->getLimitLevel())
        return toast("player_limit_level", piece->getLimitLevel());
    make<EquipmentHandler>()->equip(*piece);
    close();
}

void ChoiceEquipBorder::select(EquipmentItem item)
{
    // The callback and the item are copied into the closure, so the call doesn't need this panel's
    // fields after it has closed.
    if (m_purpose != Feed)
        return closeThen([picked = m_picked, item] { picked(item); });
    if (m_feed.contains(item))
        m_feed.remove(item);
    else
        m_feed.add(item);
    // Passes the same items in the same order, so a tapped entry doesn't jump away under the
    // finger. Chosen entries move to the front when items() runs the next time.
    m_list->reset(m_items, this);
}

void ChoiceEquipBorder::sure()
{
    // An empty feed is passed on too, so a player can drop his earlier choice by clearing the
    // ticks and confirming.
    closeThen([fed = m_fed, feed = m_feed] { fed(feed); });
}

void ChoiceEquipBorder::oneKey()
{
    // Looked up anew, since the piece can have vanished while the panel was open; then there is
    // nothing left to train and the panel closes.
    Ref<Equipment> target = EquipmentItem { m_targetUid }.piece();
    if (!target)
        return close();
    if (target->Equipment::getLevel() >= target->getMaxLevel())
        return toast("arrive_max_level", Global::translate(target->getName()));
    // Held apart from m_feed until it proves not empty, so a failed attempt leaves the ticks as
    // they are. A successful one replaces them and confirms at once, without another tap.
    EquipmentFeed feed = EquipmentFeed::oneKey(*target);
    if (feed.isEmpty())
        return toast("no_equipmentMaterial");
    m_feed = std::move(feed);
    sure();
}
