/*
 * Shows a spy's pieces of equipment and raises their levels for gear. The screen keeps only the
 * spy's id and looks him up for each step, so it copes with replaced player data.
 * flushEquipmentNode fills the head and hands the pieces to the list; hasNode matches pieces to
 * rows, and flashNode writes all that can change in a row. A tap goes through equipmentLvUp to
 * SpyHandler, and the new level appears once an event calls change.
 */
#include "scene/spy/spyEquipmentScene.h"

#include "classLoad/ClassLoader.h"
#include "common/ItemSid.h"
#include "dialogs/OnTop.h"
#include "dialogs/TipPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "kit/FindIn.h"
#include "sample/role/Player.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<spyEquipmentScene> spyEquipmentSceneClass("spyEquipmentScene");

// Nodes of spy_equipment_scene.ccbi, and those of its rows, spy_equipment_node.ccbi
enum Part { Menu_ = 1, Gear, SpyLevel = 4, SpyName };
enum Button { Close = 1 };
enum RowPart { Sign = 1, Floor, Picture, Value, Gain, Name, Level, Buttons, Caption, Cost, NextLevel };
constexpr int costText = 1; // node within Cost

constexpr Color3 white { 255, 255, 255 };
constexpr Color3 cyan { 0, 252, 255 }; // colour of values that skills or training raise

// The table is read at the present level, so a piece of level 3 pays entry 3 to reach level 4.
int costOf(const spyEquipment& piece) { return Global::valueAtIndex(spySystem::spyEquipLvUpNeedMaterial, piece.getLevel()); }

// The one stat that a piece of equipment raises, and its picture
struct Help {
    SpyStat stat;
    const char* sign;
};
// Takes the first stat with a value above 0, in the order of the table. A piece without any counts
// as one for hp, so there is always a result. The table is static, which keeps the returned
// reference valid.
const Help& helpOf(const spyEquipment& piece)
{
    static constexpr Help helps[] { { SpyStat::Attack, "spy_icon_hit.png" }, { SpyStat::Speed, "spy_icon_speed.png" },
        { SpyStat::Hp, "spy_icon_hp.png" } };
    for (const Help& help : helps)
        if (piece.getValue(help.stat) > 0)
            return help;
    return helps[2];
}

void showValue(Node& row, const spyInfo& spy, const spyEquipment& piece)
{
    const Help& help = helpOf(piece);
    int percent = spy.getPercent(help.stat);
    // Multiplying before dividing keeps the percent from being lost in whole numbers. With a value
    // of 50, a next value of 60 and 15 percent, this gives 5750 / 100 = 57, and the gain below
    // 1150 / 100 = 11, both rounded down.
    int value = piece.getValue(help.stat) * (100 + percent) / 100;
    int gain = (piece.getNextValue(help.stat) - piece.getValue(help.stat)) * (100 + percent) / 100;
    row.getChildByTag<Sprite>(Sign)->setSpriteFrame(help.sign);
    auto* label = row.getChildByTag<Label>(Value);
    label->setString(std::to_string(value));
    label->setColor(percent ? cyan : white);
    auto* more = row.getChildByTag<Label>(Gain);
    more->setString(gain > 0 ? Global::translate("ware_house_price", gain) : "");
    placeBehind(*more, *label);
}

} // namespace

void spyEquipmentScene::open(Object* parameter)
{
    auto* id = as<Integer>(parameter);
    // The spy has to exist before the dialog is built; otherwise it isn't shown at all.
    if (!id || !spySystem::instance().getOneSpyById(id->value) || !init("spy_equipment_scene.ccbi"))
        return;
    m_spyId = id->value;
    m_list = BuildScrollView::create({ 548, 500 }, {}, this, 6);
    m_list->setPosition(16, 96);
    m_root->addChild(m_list);
    flushEquipmentNode();
    GuideTarget::name("spy_close", *part({ Menu_, Close }));
    show(zOnTop());
}

MenuItem::Handler spyEquipmentScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &spyEquipmentScene::close } },
            { "showSpyEquipmentInfo", [](Object*) { createDescribeInfo("spy_material_info_content", "spy_material_info_title"); } } });
}

void spyEquipmentScene::flushEquipmentNode()
{
    const spyInfo* spy = spySystem::instance().getOneSpyById(m_spyId);
    // The spy can vanish while the screen is open, for example when the player is replaced. There
    // is nothing left to show then.
    if (!spy)
        return close();
    setText(Gear, std::to_string(Global::player->getPropNum(ItemSid::spyGear)));
    setText(SpyLevel, "Lv." + std::to_string(spy->getLevel()));
    setText(SpyName, Global::translate(spy->getName()));
    part<Label>({ SpyName })->setColor(spySystem::getTalentSkillColorByQuality(spy->getRank()));
    m_list->reset(spy->getTheEquipmentArray(), this);
}

Ref<Node> spyEquipmentScene::createInfoNode(Object* item)
{
    Ref<Node> row = LayoutReader::read("spy_equipment_node.ccbi").root;
    // Only what stays the same for a piece is set here, the handler and the guide's name;
    // flashNode does the rest. The handler keeps the sid, so it doesn't depend on this object of
    // the piece.
    row->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([this, sid = as<spyEquipment>(item)->getSid()](Object*) {
        equipmentLvUp(sid);
    });
    GuideTarget::name("spy_piece_" + std::to_string(as<spyEquipment>(item)->getSid()), *row->getChildByPath({ Buttons, 1 }));
    flashNode(item, row.get());
    return row;
}

// Compares sids and not pointers, so a piece that comes back as a new object still finds its row.
// Returns that row's tag, or newCell if there is none.
int spyEquipmentScene::hasNode(Object* item, const Cells& cells)
{
    for (const auto& [tag, shown] : cells)
        if (as<spyEquipment>(shown)->getSid() == as<spyEquipment>(item)->getSid())
            return tag;
    return newCell;
}

void spyEquipmentScene::flashNode(Object* item, Node* row)
{
    const auto& piece = *as<spyEquipment>(item);
    const spyInfo* spy = spySystem::instance().getOneSpyById(m_spyId);
    // Leaves the row as it is; flushEquipmentNode closes the screen in this case.
    if (!spy)
        return;
    row->getChildByTag<Sprite>(Floor)->setSpriteFrame("spy_equipment_public_floor_" + std::to_string(piece.getRank()) + ".png");
    row->getChildByTag<Sprite>(Picture)->setSpriteFrame(piece.getImageName());
    setLabel(*row, Name, Global::translate(piece.getName()));
    row->getChildByTag<Label>(Name)->setColor(spySystem::getTalentSkillColorByQuality(piece.getRank()));
    setLabel(*row, Level, "Lv." + std::to_string(piece.getLevel()));
    showValue(*row, *spy, piece);
    // Decides the next level, the button, the cost and the caption together. At level 10 of 10 the
    // first three go and the caption says that the piece is at its highest.
    bool canGrow = piece.getLevel() < piece.getMaxLevel();
    setLabel(*row, NextLevel, canGrow ? Global::translate("ware_house_price", 1) : "");
    placeBehind(*row->getChildByTag(NextLevel), *row->getChildByTag(Level));
    row->getChildByPath({ Buttons, 1 })->setVisible(canGrow);
    row->getChildByTag(Cost)->setVisible(canGrow);
    setLabel(*row, Caption, Global::translate(canGrow ? "upgradeBuild" : "spy_equip_maxLv"));
    auto* cost = row->getChildByPath<Label>({ Cost, costText });
    cost->setString(std::to_string(costOf(piece)));
    // The colour depends on the gear in the bag, which is why change also listens to eventBag.
    cost->setColor(Global::player->getPropNum(ItemSid::spyGear) < costOf(piece) ? Global::globalRed : white);
}

void spyEquipmentScene::equipmentLvUp(int pieceSid)
{
    if (MenuItem::isSecondTap) // a quick double tap buys one level, not two
        return;
    const spyInfo* spy = spySystem::instance().getOneSpyById(m_spyId);
    if (!spy)
        return;
    // The piece is looked up at the tap, so the limit and the cost follow its present level.
    const spyEquipment* piece = findIn(spy->getTheEquipmentArray(), pieceSid, &spyEquipment::getSid);
    if (!piece)
        return;
    // A piece can't rise above its spy: with a spy of level 5, a piece of level 4 may still go to
    // 5, but one of level 5 gets the message.
    if (piece->getLevel() >= spy->getLevel())
        return showDialog("spy_equip_limit_tip");
    const int cost = costOf(*piece);
    const bool isTooDear = Global::player->getPropNum(ItemSid::spyGear) < cost; // then the server's refusal says so
    // With 30 gear and a cost of 40 the first test is enough, and the request goes out without
    // asking the Cashier. With 50 gear maySpend decides, and nothing is sent if it says no.
    if (isTooDear || Cashier::maySpend(cost, RewardLook::ofSid(ItemSid::spyGear).name, Global::translate(piece->getName())))
        make<SpyHandler>()->lvUpSpyOneEquipment(m_spyId, pieceSid);
}

void spyEquipmentScene::change(Object*, int code)
{
    if (code == PlayerPushes::eventBag || code == LoginHandle::eventPlayerReplaced || spySystem::concernsSpies(code))
        flushEquipmentNode();
}
