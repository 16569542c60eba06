/*
 * Shows a board with one officer's card and chips above a scrolling list of the officers to choose
 * from. The id in m_officer ties the two together: flush first makes sure that it belongs to a
 * listed officer, then refills the list, whose cells compare themselves with it, and last the
 * board. A tap on a cell goes through choose back to flush, and a tap on a slot opens
 * SuperChipPopup for the same officer. Officers are kept as ids and looked up at each use.
 */
#include "scene/officer/SuperChipPage.h"

#include "dialogs/TipPanel.h"
#include "engine/action/Actions.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "kit/str_kit.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/SuperChipPopup.h"
#include "ui/BobbingMark.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// The slots have the tags 1 to 6 on the board, which are also the indexes given to
// getEquipByIndex. That is why the tags in Board start at 7.
constexpr int slots = 6;

// Nodes of officerchipsnode.ccbi
enum Board { Card = 7, Nobody, RulesMenu };
// Nodes of superChipSlot.ccbi
enum Slot { Buttons = 1, Picture, LevelPlate, Halo, Arrow };
constexpr int levelText = 1; // tag within LevelPlate
using enum OfficerCard::CellPart;

void blink(Node& node) { node.runAction(repeatForever(sequence(fadeTo(1, 50), fadeTo(1, 255)))); }

void showRules()
{
    TipPanel rules(Global::translate("SuperChipRule_title"));
    for (const char* part : { "1", "2" }) {
        rules.head(Global::translate(std::string("SuperChipRule_subTitle_") + part));
        rules.tell(str_kit::replace(Global::translate(std::string("SuperChipRule_subBody_") + part), "#n", "\n"));
    }
    rules.open();
}

void showChip(Node& slot, const OfficerEquipInfo* chip)
{
    constexpr std::uint8_t faint = 50;
    auto* picture = slot.getChildByTag<Sprite>(Picture);
    Node* halo = slot.getChildByTag(Halo);
    // The same nodes serve one officer after another. Without this, a blink begun for an earlier
    // chip would go on, or leave the picture at whatever opacity the fade had reached.
    for (Node* node : { static_cast<Node*>(picture), halo }) {
        node->stopAllActions();
        node->setOpacity(255);
    }
    picture->setVisible(chip != nullptr);
    // An empty slot counts as Locked, which hides the halo. It also keeps the test for the arrow
    // from touching a null chip, because Strengthenable can then come only from a real one.
    const OfficerEquipInfo::Type state = chip ? chip->getTheType() : OfficerEquipInfo::Locked;
    const bool isIn = chip && chip->getIsInUse();
    halo->setVisible(state != OfficerEquipInfo::Locked);
    slot.getChildByTag(LevelPlate)->setVisible(isIn);
    Node* arrow = slot.getChildByTag(Arrow);
    arrow->setVisible(state == OfficerEquipInfo::Strengthenable && !chip->getIsMaxLv());
    bobMark(arrow);
    if (!chip)
        return;
    picture->setSpriteFrame(chip->getImageName());
    setLabel(slot, { LevelPlate, levelText }, "Lv." + std::to_string(chip->getLv()));
    // A chip that can be implanted blinks, another one that isn't in use is faint, and one in use
    // keeps the full opacity set above.
    if (state == OfficerEquipInfo::Implantable) {
        blink(*picture);
        blink(*halo);
    } else if (!isIn) {
        picture->setOpacity(faint);
    }
}

} // namespace

bool SuperChipPage::init(Size size)
{
    if (!Node::init())
        return false;
    constexpr float gap = 8;
    setContentSize(size);
    m_board = LayoutReader::read("officerchipsnode.ccbi").root;
    const Size board = m_board->getContentSize();
    m_board->setPosition(0, size.height - board.height);
    addChild(m_board);
    setLabel(*m_board, Nobody, Global::translate("noOfficerCanUse"));
    m_board->getChildByPath<MenuItem>({ RulesMenu, 1 })->setHandler([](Object*) { showRules(); });
    // The handler copies the slot but reads m_officer at the tap, so it needn't be set again when
    // another officer is chosen.
    for (int slot = 1; slot <= slots; ++slot)
        m_board->getChildByPath<MenuItem>({ slot, Buttons, 1 })->setHandler([this, slot](Object*) {
            SuperChipPopup::open(m_officer, slot);
        });
    m_list = BuildScrollView::create(true, 3, { size.width, size.height - board.height - gap }, {}, this, 6);
    addChild(m_list);
    flush();
    // Only here, after the first flush, does the list jump to an officer with a visible mark.
    // Later flushes don't ask for it, so choosing an officer doesn't send the player there again.
    scrollToFirst(*m_list, [](Node& cell) { return cell.getChildByTag(Mark)->isVisible(); });
    return true;
}

OfficerInfo* SuperChipPage::chosen() const { return OfficerSystem::instance().getTheOfficerInfoWithId(m_officer); }

// Shows the officers who can carry super chips. The chosen officer stays chosen as long as the player has him.
void SuperChipPage::flush()
{
    const OfficerSystem::Officers officers = OfficerSystem::instance().getTheOfficerArrayCanIntensifyEquip();
    // An id of 0 means that nobody is chosen. With officers 7 and 9 and 9 chosen, 9 stays; once 9
    // is no longer listed, 7 takes his place. This must be settled before the list is refilled, as
    // the cells draw their frame by it.
    if (std::ranges::find(officers, m_officer, &OfficerInfo::getTheId) == officers.end())
        m_officer = officers.empty() ? 0 : officers.front()->getTheId();
    ListItems items;
    for (const auto& officer : officers)
        items.push_back(make<Integer>(officer->getTheId()));
    m_list->reset(items, this);
    flushChipNode();
}

void SuperChipPage::choose(int officerId)
{
    m_officer = officerId;
    flush();
}

void SuperChipPage::flushChipNode()
{
    const OfficerInfo* officer = chosen();
    m_board->getChildByTag(Nobody)->setVisible(!officer);
    m_board->getChildByTag(Card)->setVisible(officer != nullptr);
    if (officer)
        OfficerCard::setOfficerInfo(*officer, *m_board->getChildByTag(Card));
    for (int slot = 1; slot <= slots; ++slot)
        showChip(*m_board->getChildByTag(slot), officer ? officer->getEquipByIndex(slot) : nullptr);
}

Ref<Node> SuperChipPage::createInfoNode(Object* item)
{
    const int id = as<Integer>(item)->value;
    const OfficerInfo* officer = OfficerSystem::instance().getTheOfficerInfoWithId(id);
    // The list holds ids, so the officer may be gone by the time his cell is wanted.
    if (!officer)
        return nullptr;
    Ref<Node> cell = LayoutReader::read("officerchoiceforchipNode.ccbi").root;
    OfficerCard::setOfficerInfo(*officer, *cell->getChildByTag(Portrait));
    cell->getChildByTag(Frame)->setVisible(id == m_officer);
    Node* mark = cell->getChildByTag(Mark);
    mark->setVisible(officer->isEquipCanLvUp());
    bobMark(mark);
    cell->getChildByPath<MenuItem>({ TapArea, 1 })->setHandler([this, id](Object*) { choose(id); });
    return cell;
}
