/*
 * Shows five pages of equipment slots in a flip table, with the bonuses of the page in view below
 * them. The page nodes are built once in init and kept in m_ships; the table's cells merely borrow
 * them. After a change in equipment or level, flush fills the slots anew and then calls
 * showBonuses, which also runs when scrolling ends. Page numbers start at 0, while the rest of the
 * game gets a style with a single bit set, 1 << page.
 */
#include "scene/ship/EquipPage.h"

#include "common/AttributeId.h"
#include "common/ShipType.h"
#include "decor/CCScrollMenu.h"
#include "dialogs/GlassPane.h"
#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "game/main/PlayerPushes.h"
#include "game/ship/EquipmentGain.h"
#include "game/ship/EquipmentHandler.h"
#include "game/ship/FleetEquipmentSceneRules.h"
#include "sample/prop/Equipment.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "scene/PageArrows.h"
#include "scene/ShowTips.h"
#include "scene/ship/ChoiceEquipBorder.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Tags of equipmenu.ccbi; Ship is in equipMap.ccbi
enum Part { Arrows = 1, Dots = 4, Bonuses = 5, Name = 7, Ship = 1 };
enum Arrow { Back = 1, Forward };
enum SlotPart { SlotMenu = 1, Lock, LevelText, Icon, LevelPlate }; // nodes of equipSlot.ccbi
// The ship's picture has tag 1 in that layout, so slots 1 to 5 carry the tags 2 to 6.
constexpr int slots = 5;
constexpr int firstSlot = 2; // tag of the first slot in equipMap.ccbi

// Bonuses of all types of ships. Others follow: stealthBonuses for stealth ships, usualBonuses for all other ships.
constexpr int commonBonuses[] { AttributeId::Attack, AttributeId::Life, AttributeId::Accuracy, AttributeId::Evasion, AttributeId::Critical,
    AttributeId::Steadiness };
constexpr int usualBonuses[] { 109, 110, 112, 113, 114 };
constexpr int stealthBonuses[] { 115, 116, 117, 118, 119 };

std::vector<EquipmentGain> bonusesOf(int style)
{
    Ref<AttrAdjustment> worn = Global::player->getEquipAttrAdjustment();
    std::vector<EquipmentGain> bonuses;
    auto add = [&](const auto& attributes) {
        // Bonuses of 0 are listed as well, which keeps each one at the same place in the panel.
        // The style goes along because showGainTips needs it for its title.
        for (int attribute : attributes)
            bonuses.push_back({ attribute, worn->getPercent(style, attribute), style });
    };
    add(commonBonuses);
    if (style == ShipType::Stealth)
        add(stealthBonuses);
    else
        add(usualBonuses);
    return bonuses;
}

constexpr int never = -1;

// The player's level from which on he can use this equipment slot
int levelFor(int slot)
{
    // A slot that is missing from the table counts as never open, and so does one with a negative
    // level: -5 becomes -1. A level of 0 leaves the slot open from the start.
    auto found = FleetEquipmentSceneRules::limitLevelDic.find(slot);
    return found == FleetEquipmentSceneRules::limitLevelDic.end() ? never : std::max(found->second, never);
}

} // namespace

bool EquipPage::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("equipmenu.ccbi", this).root;
    addChild(m_root);
    m_maps = FlipTableView::create(this, cellSizeForTable(nullptr));
    m_maps->setDirection(ScrollDirection::Horizontal);
    m_maps->setDelegate(this);
    m_maps->setPosition(50, getContentSize().height - 518);
    m_root->addChild(m_maps, 10);
    for (int page = 0; page < shipTypes; ++page) {
        m_ships[static_cast<std::size_t>(page)] = LayoutReader::read("equipMap.ccbi").root;
        // The pages 0 to 4 stand for the styles 1, 2, 4, 8 and 16. The ships have to be in place
        // before reloadData, as tableCellAtIndex takes them from m_ships.
        bindSlots(*m_ships[static_cast<std::size_t>(page)], 1 << page);
    }
    m_maps->reloadData();
    swayArrows(*m_root->getChildByPath({ Arrows, Back }), *m_root->getChildByPath({ Arrows, Forward }));
    flush();
    return true;
}

void EquipPage::change(Object*, int code)
{
    if (code == PlayerPushes::eventLevelRisen) // the new level can open an equipment slot
        flush();
}

void EquipPage::changeO(Object*, int code, Object*)
{
    if (code == EquipmentHandler::eventReplaced)
        flush();
}

MenuItem::Handler EquipPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "preEquipment", [this](Object*) { turn(-1); } }, { "nextEquipment", [this](Object*) { turn(1); } },
            { "advance", { this, &EquipPage::advance } }, { "upSteps", { this, &EquipPage::upSteps } } });
}

void EquipPage::turn(int by)
{
    // Stops at both ends instead of going round: on page 4 a step forward does nothing, nor does a
    // step back on page 0.
    if (by < 0 && page() > 0)
        m_maps->subIdx();
    else if (by > 0 && page() < shipTypes - 1)
        m_maps->addIdx();
}

Ref<TableCell> EquipPage::tableCellAtIndex(FlipTableView* table, unsigned index)
{
    Ref<TableCell> cell = table->dequeueCell();
    if (!cell)
        cell = TableCell::create();
    const Ref<Node>& ship = m_ships[index];
    cell->removeAllChildren();
    // A node can have one parent only, and this ship may still hang in the cell that showed it
    // last. The ship that the reused cell held before lives on through m_ships.
    ship->removeFromParent();
    cell->addChild(ship);
    table->registerMenuRecursively(ship.get()); // the table forgets the buttons of a page that leaves its view
    return cell;
}

// Sets the picture and the tap handlers of a page. This is done once, since the handlers capture
// just the style and slot, and equip looks up the level at the time of the tap.
void EquipPage::bindSlots(Node& map, int style)
{
    map.getChildByTag<Sprite>(Ship)->setSpriteFrame("equip_ship_" + std::to_string(style) + ".png");
    for (int slot = 1; slot <= slots; ++slot) {
        auto* menu = map.getChildByPath<CCScrollMenu>({ firstSlot + slot - 1, SlotMenu });
        // Lets a touch that begins on a slot go on to the table, so the player can swipe the page
        // from there too.
        menu->setIsSwallowsTouches(false);
        menu->getChildByTag<MenuItem>(1)->setHandler([this, style, slot](Object*) { equip(style, slot); });
        if (style == 1 && slot == 1)
            GuideTarget::name("equip_slot", *menu->getChildByTag(1));
    }
}

void EquipPage::flush()
{
    // Fills the pages out of view as well: their nodes outlast the cells, and turning to a page
    // doesn't fill its slots again.
    for (std::size_t page = 0; page < m_ships.size(); ++page)
        for (int slot = 1; slot <= slots; ++slot)
            fillSlot(*m_ships[page]->getChildByTag(firstSlot + slot - 1), 1 << page, slot);
    showBonuses();
}

// Shows one of four states. A piece is shown with its level even if the slot is locked. An empty
// open slot shows its placeholder. An empty slot that opens later shows the lock and the level it
// needs, say Lv.30 for a player at level 20. One that never opens shows the lock alone, as its
// text would read Lv.-1.
void EquipPage::fillSlot(Node& place, int style, int slot)
{
    int level = levelFor(slot);
    const Equipment* piece = Global::player->getEquip(style, slot);
    bool isLocked = level == never || Global::player->getLevel() < level;
    auto* icon = place.getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(piece ? piece->getIcon() : "equip_slot_" + std::to_string(slot) + ".png");
    icon->setVisible(piece || !isLocked);
    icon->setScale(piece ? 0.94f : 1);
    place.getChildByTag(Lock)->setVisible(isLocked && !piece);
    auto* levelLabel = place.getChildByTag<Label>(LevelText);
    levelLabel->setVisible(piece || (isLocked && level != never));
    levelLabel->setString("Lv." + std::to_string(piece ? piece->Equipment::getLevel() : level));
    // On a piece's picture the level stands at the top, since the stars are at the lower edge.
    levelLabel->setPosition(piece ? 33 : 52, piece ? 89 : 17);
    place.getChildByTag(LevelPlate)->setVisible(piece != nullptr);
}

// Tests the slot's level again because the button works in a locked slot too. This holds even with
// a piece in it, which then can't be changed from here.
void EquipPage::equip(int style, int slot)
{
    int level = levelFor(slot);
    if (level == never)
        return toast("port_unvisable");
    if (Global::player->getLevel() < level)
        return toast("player_limit_level", level);
    ChoiceEquipBorder::createForSlot(style, slot)->show();
}

void EquipPage::showBonuses()
{
    constexpr int columns = 4;
    constexpr Size cell { 147, 78 };
    // The dots are tagged from 1 and pages count from 0, so page 0 lights the dot with tag 1.
    for (int dot = 1; dot <= shipTypes; ++dot)
        m_root->getChildByPath({ Dots, dot })->setVisible(dot == page() + 1);
    m_root->getChildByPath({ Arrows, Back })->setVisible(page() > 0);
    m_root->getChildByPath({ Arrows, Forward })->setVisible(page() < shipTypes - 1);
    setLabel(*m_root, Name, Global::translate("fleetName_" + std::to_string(fleetType())));
    Node* panel = m_root->getChildByTag(Bonuses);
    panel->removeAllChildren();
    auto menu = Menu::create();
    panel->addChild(menu);
    int index = 0;
    for (const EquipmentGain& gain : bonusesOf(fleetType())) {
        // Four to a row, from the top down; the integer division gives the row. Index 0 lands at
        // (30, 195), index 4 at (30, 117), and the last of the eleven, index 10, at (324, 39).
        Point place { cell.width * static_cast<float>(index % columns) + 30, cell.height * (2.5f - static_cast<float>(index / columns)) };
        auto picture = Sprite::createWithSpriteFrameName(gain.icon());
        picture->setPosition(place);
        panel->addChild(picture);
        // Copies the gain, since the list that it comes from is gone by the time of a tap.
        auto item = MenuItem::create([gain](Object*) { showGainTips(gain); });
        item->setContentSize(cell);
        // The tap area covers the whole cell, not just the icon, so the icon's offset of 30 is
        // taken off again: the first one is centred at x = 73.5.
        item->setPosition(place.x - 30 + cell.width / 2, place.y);
        menu->addChild(item);
        auto value = Label::create(gain.value(), "Helvetica-Bold", 21);
        value->setAnchorPoint(0, 0.5f);
        value->setPosition(place.x + 32, place.y);
        value->setOpacity(gain.amount ? 255 : 110);
        panel->addChild(value);
        ++index;
    }
}

void EquipPage::showGainTips(const EquipmentGain& gain)
{
    auto pane = GlassPane::createNextPane();
    pane->setCloseType(GlassPane::ZoomOut);
    Director::instance().getRunningScene()->addChild(pane, ZOrder::dialogs, ShowTips::tag);
    TipPanel panel(Global::translate("fleetName_" + std::to_string(gain.style)));
    panel.tell(gain.text());
    panel.show(pane.get());
}

// Hands over the page number from 0 to 4, not the style bit.
void EquipPage::advance() { openScreen("EquipmentAdvance", make<Integer>(page()).get()); }
void EquipPage::upSteps() { openScreen("EquipmentUpSteps", make<Integer>(page()).get()); }
