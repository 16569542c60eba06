/*
 * Builds the tips that explain a prop, a piece of equipment, a material or a kind of draw. The
 * public methods read the parameter of a TipItem and return null if it gives them nothing to
 * explain. Otherwise they fill a TipPanel from top to bottom, in the order of the calls, and show
 * it on the pane they were given. Only equipment can get buttons, which fit or remove the piece,
 * cancel, or share it.
 */
#include "dialogs/GlassPane.h"
#include "dialogs/TipPanel.h"
#include "engine/base/Values.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "game/ship/EquipmentGain.h"
#include "game/ship/EquipmentHandler.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/role/Player.h"
#include "scene/ShareMenu.h"
#include "scene/ShowTips.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of equipment_buttons.ccbi
enum ButtonsPart { FitCaption = 1, CancelCaption, ButtonMenu = 9 };
// These tags count from 1 again without clashing with FitCaption and CancelCaption, because the
// buttons are looked up inside ButtonMenu.
enum Button { Fit = 1, Cancel, Share };

// The handlers hold their own reference to the piece, so it lives at least as long as the buttons
// that act on it.
void addButtons(TipPanel& panel, const Ref<Equipment>& piece)
{
    Ref<Node> row = LayoutReader::read("equipment_buttons.ccbi").root;
    setLabel(*row, FitCaption, Global::translate(piece->getIsEquiped() ? "unassembly" : "ware_house_assembly"));
    setLabel(*row, CancelCaption, Global::translate("buyQueueCancel"));
    row->getChildByPath<MenuItem>({ ButtonMenu, Fit })->setHandler([piece](Object* button) {
        ShowTips::close(as<Node>(button));
        // The state is read again at the tap, since it may have changed after the caption was
        // chosen.
        if (piece->getIsEquiped())
            make<EquipmentHandler>()->unAssembly(*piece);
        else
            make<EquipmentHandler>()->equip(*piece);
    });
    row->getChildByPath<MenuItem>({ ButtonMenu, Cancel })->setHandler([](Object* button) { ShowTips::close(as<Node>(button)); });
    row->getChildByPath<MenuItem>({ ButtonMenu, Share })->setHandler([piece](Object* button) {
        // Unlike the other two buttons, this one doesn't close the tip itself. It passes on the
        // tapped button along with the piece.
        ShareMenu::open(*as<MenuItem>(button), ShareMenu::Equipment, piece);
    });
    panel.add(row, 18);
}

Ref<Node> explainPiece(const Ref<Equipment>& piece, Node* root)
{
    RewardLook look { Global::translate(piece->getName()), Global::translate(piece->getDes()), piece->getIcon(), {} };
    TipPanel panel(look.name);
    panel.picture(look, formatText("Lv.%d/%d", piece->getLevel(), piece->getMaxLevel()));
    // The qualified call takes the level from Equipment itself, even if the class of the piece
    // overrides getLevel(). The picture's caption above uses the ordinary call, so the two can
    // differ.
    for (const EquipmentGain& gain : EquipmentGain::of(*piece, piece->Equipment::getLevel()))
        panel.tell(gain.text());
    panel.tell(look.description);
    // A tip that is shown on a GlassPane only informs. On any other root it gets the row of
    // buttons.
    if (!as<GlassPane>(root))
        addButtons(panel, piece);
    return panel.show(root);
}

// Says how much of a material is needed, or only how many the player has.
std::string amountText(int owned, int needed)
{
    // With 3 owned and 5 needed, the text ends in ": 3/5". With 0 needed, it is the other caption
    // followed by 3 alone.
    return needed > 0 ? Global::translate("sourceConsume") + formatText(": %d/%d", owned, needed)
                      : Global::translate("currentNum") + std::to_string(owned);
}

Ref<Node> explainMaterial(const EquipmentMaterial& material, Node* pane)
{
    int owned = Global::player->getEquipmentMaterialNumBySid(material.getSid());
    RewardLook look { Global::translate(material.getName()), Global::translate(material.getDes()), material.getIcon(), {} };
    TipPanel panel(look.name);
    // The last argument is true if the player has too few, as with 3 of 5. For a material with no
    // amount needed, it stays false.
    panel.picture(look, amountText(owned, material.getNum()), owned < material.getNum());
    panel.tell(look.description);
    return panel.show(pane);
}

} // namespace

Ref<Node> ShowTips::createPropTip(const TipItem& item, Node* pane)
{
    auto* sid = item.getParam<Integer>();
    // A missing parameter is looked up as sid 0. Whatever has no name gets no tip.
    RewardLook look = RewardLook::ofSid(sid ? sid->value : 0);
    if (look.name.empty())
        return nullptr;
    TipPanel panel(look.name);
    panel.picture(look);
    panel.tell(look.description);
    Ref<Node> tip = panel.show(pane);
    // The title is found in the finished tip, so it can be coloured only after show() has returned
    // it.
    tip->getChildByTag<Label>(TipPanel::Title)->setColor(Global::globalGreen);
    return tip;
}

Ref<Node> ShowTips::showEquipmentTips(const TipItem& item, Node* pane)
{
    // Equipment is tried before material. A parameter that is neither gives null.
    if (auto* piece = item.getParam<Equipment>())
        return explainPiece(piece, pane);
    auto* material = item.getParam<EquipmentMaterial>();
    return material ? explainMaterial(*material, pane) : nullptr;
}

// Tells the odds of the support centre's draws. The parameter is the kind of draw: 1 normal, 2 high, 3 free.
Ref<Node> ShowTips::createLottoTip(const TipItem& item, Node* pane)
{
    static const struct {
        const char* title;
        const char* chances;
        std::vector<const char*> texts;
    } draws[] = { { "shipping_nomal_Mtitle", "shipping_normal_per_", { "daily_low_lotto_tip2", "daily_low_lotto_tip3" } },
        { "shipping_high_Mtitle", "shipping_high_per_", { "daily_high_lotto_tip1", "daily_high_lotto_tip2", "daily_high_lotto_tip3" } },
        { "shipping_free_Mtitle", "shipping_free_per_", {} } };
    auto* kind = item.getParam<Integer>();
    // This check keeps the index below within the table: kind 2 reads draws[1], the high draw,
    // while 0 and 4 give null.
    if (!kind || kind->value < 1 || kind->value > 3)
        return nullptr;
    const auto& draw = draws[kind->value - 1];
    TipPanel panel(Global::translate(draw.title));
    for (int i = 1; i <= 3; ++i)
        panel.tell(Global::translate("shipping_pup_des_" + std::to_string(i)));
    panel.head(Global::translate("pup_label_type") + " / " + Global::translate("pup_label_per"));
    for (int i = 1; i <= 3; ++i)
        panel.tell(Global::translate(draw.chances + std::to_string(i)));
    // The number of closing texts differs: two for the normal draw, three for the high one and
    // none for the free one.
    for (const char* text : draw.texts)
        panel.tell(Global::translate(text));
    return panel.show(pane);
}
