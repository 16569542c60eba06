/*
 * Lets the player advance a piece of equipment to its next step, showing the piece now, the piece
 * it becomes and the cost side by side. The next step is a separate sample, found by the piece's
 * next sid. showPiece redraws the whole screen from the current piece, and sureUpSteps sends the
 * request. The answer arrives in done, which either redraws at once or first plays an effect and
 * leaves the redraw to stepsSuccessful. The busy flag spans this whole path, so a second order
 * can't start in between.
 */
#include "scene/ship/EquipmentUpSteps.h"

#include "classLoad/ClassLoader.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "game/ship/EquipmentHandler.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/ship/ChoiceEquipBorder.h"
#include "scene/ship/EquipmentCell.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<EquipmentUpSteps> equipmentUpSteps("EquipmentUpSteps");

// Nodes of equipUpSteps.ccbi
enum Part { Now = 1, Next, Obstacle = 12, Arrow };
enum CardPart { PieceMenu = 1, Icon, Name, Level, Gains, Hint };
constexpr int glow = 1000;

// Callers take null to mean that the piece is at its highest step.
const Equipment* nextOf(const Equipment& piece) { return EquipmentFactory::instance()->getSample<Equipment>(piece.getNextSid()); }

// The tip that explains a part of the cost, and how much of it is needed
Ref<TipItem> tipOf(const StepUpCost& cost)
{
    // A resource has no object to show, so its id and amount travel as text: id 3 and amount 500
    // become "3,500".
    if (cost.kind == StepUpCost::Resource)
        return TipItem::create("daily_award_pane_2.ccbi", make<String>(formatText("%d,%d", cost.id, cost.amount)));
    // The kind doesn't tell pieces from materials here, so the id is tried as a piece first and
    // taken for a material if that gives null.
    if (Ref<Equipment> piece = EquipmentFactory::instance()->create<Equipment>(cost.id)) {
        piece->setNum(cost.amount);
        return TipItem::create("equipment_tips.ccbi", piece);
    }
    Ref<EquipmentMaterial> material = EquipmentFactory::instance()->create<EquipmentMaterial>(cost.id);
    if (material)
        material->setNum(cost.amount);
    return TipItem::create("equipment_tips.ccbi", material);
}

} // namespace

bool EquipmentUpSteps::init()
{
    if (!PieceScreen::init("upSteps", "equipUpSteps.ccbi"))
        return false;
    GuideTarget::name("piece", *m_content->getChildByPath({ Now, PieceMenu, 1 }));
    // The fade is started just once; showPiece only switches the arrow's visibility.
    m_content->getChildByTag(Arrow)->runAction(repeatForever(sequence(fadeTo(1, 0), fadeTo(1, 255))));
    changeFleetType(0);
    return true;
}

MenuItem::Handler EquipmentUpSteps::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    auto tellOfMaterial = [this](Object* slot) {
        // A slot carries a TipItem only while it shows a cost. An empty slot asks for a piece if
        // none is chosen, and does nothing for a piece without a next step.
        if (as<Node>(slot)->getUserObject<TipItem>())
            ShowTips::createTips(slot, true);
        else if (!getPiece())
            toast("pleaseCommitEquip");
    };
    return handlerNamed(name, { { "choiceMaterial", tellOfMaterial }, { "sureUpSteps", { this, &EquipmentUpSteps::sureUpSteps } } },
        PieceScreen::onResolveCCBCCMenuItemSelector(name));
}

void EquipmentUpSteps::choosePiece() { ChoiceEquipBorder::createForUpSteps(getFleetType(), { this, &EquipmentUpSteps::take })->show(); }

void EquipmentUpSteps::sureUpSteps()
{
    Ref<Equipment> piece = getPiece();
    if (!piece)
        return toast("pleaseCommitEquip");
    if (m_isBusy)
        return;
    // This must come before the cost check, so that a piece at its highest step gets its own
    // message.
    if (!nextOf(*piece))
        return toast("equip_max_steps", Global::translate(piece->getName()));
    if (StepUpCost::checkUpStepsEnable(*piece) != StepUpCost::Possible)
        return;
    // Set before the request goes out. From here on, done must be reached, since only a failure
    // there or stepsSuccessful clears the flag.
    m_isBusy = true;
    make<EquipmentHandler>()->upSteps(*piece, { this, &EquipmentUpSteps::done });
}

void EquipmentUpSteps::done(bool succeeded)
{
    if (!succeeded) {
        m_isBusy = false;
        return showPiece();
    }
    constexpr float celebration = 1;
    flashSlots();
    Node* card = m_content->getChildByTag(Now);
    // The icon's position is relative to its card, so the card's position is added to place the
    // effect in m_content.
    play("EquipmentUpSteps", card->getPosition() + card->getChildByTag(Icon)->getPosition());
    // The flag stays set during this second, and the cards keep showing the old step until the
    // effect has had its time.
    runAction(sequence(delay(celebration), call(this, &EquipmentUpSteps::stepsSuccessful)));
}

void EquipmentUpSteps::stepsSuccessful()
{
    m_isBusy = false;
    showPiece();
    // The piece is fetched again after the advance, so nextOf looks beyond the step just reached
    // and the message can tell the player that it was the last.
    if (Ref<Equipment> piece = getPiece())
        toastText(nextOf(*piece) ? Global::translate("success_upsteps")
                                 : Global::translate("equip_max_steps", Global::translate(piece->getName())));
}

void EquipmentUpSteps::showPiece()
{
    Ref<Equipment> piece = getPiece();
    const Equipment* next = piece ? nextOf(*piece) : nullptr;
    // The qualified call uses Equipment's own getLevel, even if a derived class overrides it.
    showCard(Now, piece.get(), piece ? piece->Equipment::getLevel() : 0);
    // The next card shows the current highest level because a piece must reach it before it can
    // advance. If that is 20 and the next step allows 30, the card reads Lv.20/30.
    showCard(Next, next, piece ? piece->getMaxLevel() : 0); // a piece that advances keeps its level
    // Without a piece, the next card stays as an empty frame. With a piece at its highest step, it
    // disappears. The arrow needs a real next step in both cases.
    m_content->getChildByTag(Next)->setVisible(!piece || next);
    m_content->getChildByTag(Arrow)->setVisible(next);
    m_content->getChildByPath({ Now, Hint })->setVisible(!piece);
    // Removed on each redraw, before it may be played again, so glows don't pile up and none
    // remains once a piece is chosen.
    m_content->removeChildByTag(glow);
    Node* card = m_content->getChildByTag(Now);
    if (!piece)
        play("EquipmentNormal", card->getPosition() + card->getChildByTag(Icon)->getPosition(), glow);
    else if (next)
        addGains(*m_content->getChildByPath({ Now, Gains }), *piece, piece->Equipment::getLevel(), next, piece->getMaxLevel());
    showCosts(next ? piece.get() : nullptr);
}

void EquipmentUpSteps::showCard(int tag, const Equipment* piece, int level)
{
    Node* card = m_content->getChildByTag(tag);
    EquipmentCell::setIcon(*card->getChildByTag<Sprite>(Icon), piece ? piece->getIcon() : "", 114);
    setLabel(*card, Name, piece ? Global::translate(piece->getName()) : "");
    auto* label = card->getChildByTag<Label>(Level);
    label->setString(piece ? formatText("Lv.%d/%d", level, piece->getMaxLevel()) : "");
    // Red marks a level that still blocks the advance, so it applies only to the current card:
    // Lv.12/20 is red there, while Lv.20/30 on the next card stays white.
    label->setColor(piece && tag == Now && level < piece->getMaxLevel() ? Global::globalRed : Color3 { 255, 255, 255 });
    if (piece)
        addGains(*card->getChildByTag(Gains), *piece, level);
    else
        card->getChildByTag(Gains)->removeAllChildren();
}

void EquipmentUpSteps::showCosts(const Equipment* piece)
{
    Node* contents = m_content->getChildByTag(SlotContents);
    contents->removeAllChildren();
    // The slots outlive their pictures, so old tips must be cleared separately or an empty slot
    // would still open one.
    for (int slot = 1; slot <= slots; ++slot)
        m_content->getChildByPath({ SlotMenu, slot })->setUserObject(nullptr);
    int slot = 1;
    int props = 0;
    for (const StepUpCost& cost : piece ? StepUpCost::of(*piece) : std::vector<StepUpCost> {}) {
        // Props are added up before the check below, so they count in the total even without an
        // icon or a free slot. For the same reason the loop skips such costs and doesn't end at
        // them.
        if (cost.kind == StepUpCost::Prop)
            props += cost.amount;
        if (cost.icon.empty() || slot > slots)
            continue;
        auto picture = EquipmentCell::create(cost.icon, 92, str_kit::getNumString(cost.amount), !cost.isMet);
        // The cell is placed by its corner, so half of its width of 92 is taken off to centre it
        // on the slot.
        picture->setPosition(placeOfSlot(slot) - Point { 46, 46 });
        contents->addChild(picture);
        // The slot number goes up only here, after the picture has used it, so skipped costs leave
        // no gaps.
        m_content->getChildByPath({ SlotMenu, slot++ })->setUserObject(tipOf(cost));
    }
    showCost(props);
    setLabel(*m_content, Obstacle, piece ? obstacle(*piece) : "");
    // The button stays enabled without a piece, and also at the highest step, where showPiece
    // passes null. sureUpSteps can then answer the tap with a message.
    m_content->getChildByPath<MenuItem>({ Buttons, orderButton })
        ->setEnabled(!piece || StepUpCost::checkUpStepsEnable(*piece) == StepUpCost::Possible);
}

// Tells the player why he can't advance the piece; empty if the levels allow it.
std::string EquipmentUpSteps::obstacle(const Equipment& piece) const
{
    // The piece's own level comes first, so a player who fails both conditions reads only about
    // the piece.
    if (piece.Equipment::getLevel() < piece.getMaxLevel())
        return Global::translate("upSteps_need_level");
    // Needs a piece that has a next step; showPiece ensures this by passing null to showCosts
    // otherwise.
    int needed = nextOf(piece)->getLimitLevel();
    return Global::player->getLevel() < needed ? Global::translate("upSteps_need_player", needed) : "";
}
