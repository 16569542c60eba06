/*
 * Describes the chip in one slot of an officer, and orders its implanting or its next level. The
 * popup remembers the officer's id and the slot, and chip looks the chip up again at each use,
 * since it can vanish or be replaced while the popup is open. What flush shows comes from samples
 * created by the chip's sid, which it notes in m_shown. An order changes nothing here: change
 * later compares the slot's sid with m_shown, and either closes the popup or fills it again.
 */
#include "scene/officer/SuperChipPopup.h"

#include "decor/GraySprite.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "game/reward/RewardLook.h"
#include "sample/prop/NormalProp.h"
#include "sample/role/Player.h"
#include "scene/officer/CostCell.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of officerchipequip.ccbi
enum Part { Title = 1, Buttons, Caption, Now, Next, Arrow, Name, Description, Effect, CostTitle, FirstCost };
enum ChipPart { ChipPicture = 1, ChipLevel }; // tags within Now and Next
// The cells for costs have consecutive tags from FirstCost on, here 11 to 14, so a higher number
// needs more cells in the layout.
constexpr int mostCosts = 4;

// Lists what a chip adds now and at its next level: "Attack 3.00% > 4.50%". A chip that isn't in use shows only the next level,
// and one at its highest level only the present one.
std::string effectOf(OfficerEquipInfo& now, OfficerEquipInfo* next)
{
    std::string text;
    // The higher of the two levels decides which attributes are listed: one that is zero there
    // gets no line.
    OfficerEquipInfo& highest = next ? *next : now;
    for (std::size_t i = 0; i < highest.getAddValueArray().size() && i < OfficerSystem::attributeNameArray.size(); ++i) {
        if (highest.getAddValueArray()[i] == 0)
            continue;
        auto percent = [i](OfficerEquipInfo& chip) { return formatText("%.2f%%", static_cast<double>(chip.getAddValueArray()[i])); };
        text += (text.empty() ? "" : "\n") + Global::translate(OfficerSystem::attributeNameArray[i]) + " ";
        text += next && now.getIsInUse() ? percent(now) + "  >  " + percent(*next) : percent(highest);
    }
    return text;
}

void showChip(Node& place, const OfficerEquipInfo* chip)
{
    place.setVisible(chip != nullptr);
    if (!chip)
        return;
    place.getChildByTag<Sprite>(ChipPicture)->setSpriteFrame(chip->getImageName());
    setLabel(place, ChipLevel, "Lv." + std::to_string(chip->getLv()));
}

void showCost(Node& cell, const Ref<Sample>& need)
{
    const int sid = need->getSid();
    // A need is either a prop, of which the player knows how many he has, or an officer's
    // material, which OfficerSystem counts. Both kinds of cell show what is owned and what is
    // needed.
    if (const auto* prop = as<NormalProp>(need))
        return CostCell::fill(
            cell, RewardLook::of(AwardObj::Item, sid), Global::player->getPropNum(sid), prop->getCount(), Global::globalGreen);
    CostCell::fill(cell, RewardLook::of(AwardObj::OfficerMaterial, sid), OfficerSystem::instance().getTheOfficerEquipMaterialNumBySid(sid),
        as<OfficerEquipMaterial>(need)->getCount(), Global::globalGreen);
}

} // namespace

void SuperChipPopup::open(int officerId, int slot)
{
    if (auto popup = createNode<SuperChipPopup>(officerId, slot))
        popup->show();
}

bool SuperChipPopup::init(int officerId, int slot)
{
    m_officer = officerId;
    m_slot = slot;
    // The officer and the slot must be set before this line, because chip reads them. A missing
    // chip has to end the matter here, as flush uses the chip without asking.
    if (!chip() || !PopupScreen::init("officerchipequip.ccbi"))
        return false;
    part<MenuItemSprite>({ Buttons, 1 })->setDisabledImage(GraySprite::createWithSpriteFrameName("button_green_mid_normal.png"));
    // The two moves cancel each other out, 15 to the left and 15 back, so the arrow doesn't drift
    // however long it runs.
    part({ Arrow })->runAction(repeatForever(sequence(moveBy(0.3f, { -15, 0 }), delay(0.1f), moveBy(0.5f, { 15, 0 }))));
    flush();
    return true;
}

MenuItem::Handler SuperChipPopup::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "closeequipscene", { this, &SuperChipPopup::close } }, { "order", { this, &SuperChipPopup::order } } });
}

const OfficerEquipInfo* SuperChipPopup::chip() const
{
    const OfficerInfo* officer = OfficerSystem::instance().getTheOfficerInfoWithId(m_officer);
    return officer ? officer->getEquipByIndex(m_slot) : nullptr;
}

void SuperChipPopup::flush()
{
    m_shown = chip()->getSid();
    Ref<OfficerEquipInfo> now = OfficerEquipInfo::create(m_shown);
    Ref<OfficerEquipInfo> next = now->getIsMaxLv() ? nullptr : OfficerEquipInfo::create(now->getNextLvSid());
    const bool isNew = !now->getIsInUse();
    setText(Title, Global::translate(isNew ? "chipimplant" : "chipstrengthen"));
    setText(Caption, Global::translate(isNew ? "implant" : "strengthen"));
    setText(Name, Global::translate(now->getName()));
    setText(Description, Global::translate(now->getDes()));
    setText(Effect, effectOf(*now, next.get()));
    setText(CostTitle, Global::translate(next ? "chipequip_need" : "chip_max_level"));
    showChip(*part({ Now }), isNew ? nullptr : now.get());
    showChip(*part({ Next }), next.get());
    if (isNew || !next) // if only one chip is shown, it stands in the middle
        part({ isNew ? Next : Now })->setPositionX(m_root->getContentSize().width / 2);
    setShown({ Arrow }, !isNew && next);
    setShown({ Buttons, Caption }, next != nullptr);
    const auto& needs = now->getComposeAndIntensifyNeededArray();
    // At the highest level there is nothing to pay, so all cells are hidden. Otherwise the first
    // four needs at most are shown.
    const int shown = next ? std::min(static_cast<int>(needs.size()), mostCosts) : 0;
    for (int i = 0; i < mostCosts; ++i) {
        Node* cell = part({ FirstCost + i });
        cell->setVisible(i < shown);
        if (i >= shown)
            continue;
        // Centres the row for cells placed by their left edges: three cells stand 1.5 and 0.5
        // widths left of the middle and 0.5 right of it, two stand one width left and at the
        // middle.
        cell->setPositionX(
            m_root->getContentSize().width / 2 + (static_cast<float>(i) - static_cast<float>(shown) / 2) * cell->getContentSize().width);
        showCost(*cell, needs[static_cast<std::size_t>(i)]);
    }
    part<MenuItem>({ Buttons, 1 })->setEnabled(now->hasWhatItNeeds());
}

void SuperChipPopup::order()
{
    // Sends the sid that the chip has at the moment of the tap, and nothing if the chip is gone.
    if (const OfficerEquipInfo* raised = chip())
        make<OfficerHandler>()->officerEquipLvUp(m_officer, raised->getSid());
}

// Closes when the chip has a new level: OfficerShowAwardScene shows the result, unless only a new login has told of it.
void SuperChipPopup::change(Object*, int code)
{
    const OfficerEquipInfo* now = chip();
    // The test for a missing chip must come before its sid is read, and it also guards the flush
    // below.
    if (code == OfficerSystem::eventSuperChip || !now || now->getSid() != m_shown)
        return close();
    // These events can change what the player owns, and with it the costs and the button, while
    // the chip stays the same.
    if (code == OfficerSystem::eventMines || code == PlayerPushes::eventBag || code == LoginHandle::eventPlayerReplaced)
        flush();
}
