/*
 * Shows a cell for each mine, from which the player starts a dig, harvests it or pays for a deep
 * one. The list and the handlers hold only mine ids and look the mine up in OfficerSystem when
 * they need it, so none of them keeps a pointer to a mine. A tap leads to a dialog or straight to
 * OfficerHandler; the cell itself isn't changed there, but by flush(), which keepFresh() is given
 * to bring it up to date.
 */
#include "scene/officer/MinePage.h"

#include "animatePacker/AnimatePacker.h"
#include "client/ClientHelpers.h"
#include "decor/GraySprite.h"
#include "dialogs/AwardPane.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/TipPanel.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "kit/str_kit.h"
#include "kit/timeKit.h"
#include "sample/role/Player.h"
#include "scene/building/SpeedUp.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr const char* animations = "UIResource/public/mining_effect.xml";

// Nodes of officer_equipment_mines_infoNode.ccbi
enum Part { Picture = 1, Name, Buttons, Bar, State, MainCaption, DeepCaption, Miner };
enum Button { Main = 1, Deep, Info };
constexpr int barFill = 1; // tag of the ProgressBar that createInfoNode() puts into Bar

// Seconds dug so far, counted back from the end, because the start is taken to be the longest dig
// before it. If the longest were 28,800 and the end 10,000 seconds ahead, 18,800 would have
// passed. The clamp keeps the result at the longest once the end is over, and at 0 if the end lies
// further ahead than that.
int elapsedOf(const OfficerMine& mine)
{
    const int longest = OfficerSystem::officerMineDigMaxTime;
    return std::clamp(client::currentRectifiedTimeSeconds() + longest - mine.getTheEndTime(), 0, longest);
}

void ask(const std::string& text, std::function<void()> yes)
{
    PromptDialogLayer::create({}, text, { Global::translate("buyQueueOK"), [yes](Object*) { yes(); }, nullptr },
        { Global::translate("buyQueueCancel"), {}, nullptr })
        ->show();
}

void officerMining(int sid)
{
    ask(Global::translate("officerequipment_mines_start") + "\n"
            + Global::translate("officerequipment_mines_statetime", OfficerSystem::officerMineDigMaxTime / secondsAnHour),
        [sid] { make<OfficerHandler>()->startMine(sid); });
}

// Ends the dig at once if it has lasted officerMineMinTime, and otherwise asks the player first.
// `end` captures the id by value, since the dialog calls it after this function has returned.
void getHarvestMines(int sid)
{
    const OfficerMine& mine = *OfficerSystem::instance().getMineBySid(sid);
    auto end = [sid] { make<OfficerHandler>()->endMine(sid); };
    if (elapsedOf(mine) < OfficerSystem::officerMineMinTime)
        ask(Global::translate("officerequipment_mines_time_less"), end);
    else
        end();
}

// One button digs and harvests by turns, so the choice is made from the mine's state at the tap,
// not from the state when the cell was made.
void digOrHarvest(int sid)
{
    if (OfficerSystem::instance().getMineBySid(sid)->getIsWorking())
        getHarvestMines(sid);
    else
        officerMining(sid);
}

// Opens one of three dialogs: the offer of a deep dig while the player has some left, else the
// plain limit at the highest VIP level, or below it the limit with a way to the recharge screen.
void deepExcavation(int sid)
{
    constexpr int highestVip = 10;
    const int used = OfficerSystem::instance().getMineDigCurCount();
    const int vip = Global::player->getUser_state();
    // The VIP level picks the allowance: if its entry is 5 and 2 digs are used, 3 are left.
    const int left = Global::valueAtIndex(OfficerSystem::mineDigVIPCountArray, vip) - used;
    if (left > 0) {
        // The number of used digs is also the index of the next one: after 2 digs, the entries at
        // index 2, the third ones, give its price and time.
        const int cost = Global::valueAtIndex(OfficerSystem::mineDigGemCostArray, used);
        const int hours = Global::valueAtIndex(OfficerSystem::mineDigTimeArray, used) / secondsAnHour;
        return SpeedUp::askWith(Global::translate("officerequipment_mines_open_deepexcavation", hours, cost) + "\n"
                + Global::translate("officerequipment_mines_deepexcavation_count", left),
            cost, "officerequipment_dig", SpeedUp::NoKind, [sid] { make<OfficerHandler>()->gemMine(sid); });
    }
    const std::string limit = Global::translate("officerequipment_mines_deepexcavation_limit");
    if (vip >= highestVip)
        return PromptDialogLayer::tell(limit);
    PromptDialogLayer::create({}, limit + "\n" + Global::translate("officerequipment_mines_up_vip"),
        { Global::translate("officerequipment_mines_goto_recharge"), [](Object*) { openScreen("RechargeBorder"); }, nullptr },
        { Global::translate("buyQueueCancel"), {}, nullptr })
        ->show();
}

void showMinesTip(int sid)
{
    OfficerMine& mine = *OfficerSystem::instance().getMineBySid(sid);
    TipPanel panel(Global::translate("officerequipment_mines_produce", Global::translate(mine.getName())));
    panel.tell(Global::translate(mine.getDes()));
    for (int drop : mine.getDropedSidArray()) {
        // A drop is a bare id that can mean an item or an officer material, so the kind has to be
        // settled before the row can be made.
        Ref<Node> row = AwardPane::createRow({ OfficerEquipMaterial::isProp(drop) ? AwardObj::Item : AwardObj::OfficerMaterial, 1, drop });
        // The list of drops has no amounts; the 1 above only fills the field and would mislead if
        // it were shown.
        row->getChildByTag(AwardPane::Amount)->setVisible(false);
        panel.add(row, 4);
    }
    panel.open();
}

// Shows the digging figure for a mine, or hides and stops it when `mine` is null.
void showMiner(Node& place, const OfficerMine* mine)
{
    place.setVisible(mine != nullptr);
    if (!mine)
        return place.stopAllActions();
    // flush() comes here repeatedly for a mine at work; without this check each call would start
    // one more endless animation on the same node.
    if (place.getRunningActionCount() > 0)
        return;
    if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate(mine->getAnimaName()))
        place.runAction(repeatForever(frames));
}

// Sets all that changes in a cell. An idle mine has no bar and no state text; a full one keeps its
// bar at 100 and can still be harvested, but its miner is gone.
void flush(Node& cell, int sid)
{
    const OfficerSystem& officers = OfficerSystem::instance();
    const OfficerMine& mine = *officers.getMineBySid(sid);
    const bool isWorking = mine.getIsWorking();
    const int elapsed = isWorking ? elapsedOf(mine) : 0;
    const bool isFull = elapsed >= OfficerSystem::officerMineDigMaxTime;
    // While one mine works, the main button of the others is disabled; that of the working mine
    // stays enabled, or its dig couldn't be harvested.
    cell.getChildByPath<MenuItem>({ Buttons, Main })->setEnabled(isWorking || !officers.getIsHaveMineWorking());
    setLabel(cell, MainCaption, Global::translate(isWorking ? "officerequipment_harvest" : "officerequipment_dig"));
    cell.getChildByTag(Bar)->setVisible(isWorking);
    // 3 hours of 12 give 25 percent. The lower bound of 1 keeps a longest time of 0 from causing a
    // division by zero.
    if (isWorking)
        cell.getChildByPath<ProgressBar>({ Bar, barFill })
            ->setPercentage(static_cast<float>(elapsed) * 100 / static_cast<float>(std::max(OfficerSystem::officerMineDigMaxTime, 1)));
    setLabel(cell, State,
        !isWorking   ? ""
            : isFull ? Global::translate("officerequipment_mines_full")
                     : Global::translate("officerequipment_mines_mining", str_kit::getTimeStringNoUp(elapsed)));
    showMiner(*cell.getChildByTag(Miner), isWorking && !isFull ? &mine : nullptr);
}

} // namespace

bool MinePage::init(Size size)
{
    if (!Node::init())
        return false;
    setContentSize(size);
    ListItems items;
    for (const auto& mine : OfficerSystem::instance().getTheOfficerMinesArray())
        items.push_back(make<Integer>(mine->getSid()));
    addChild(BuildScrollView::create(true, 2, size, items, this, 10));
    return true;
}

void MinePage::onEnter()
{
    // The frames are loaded before the children enter, and onExit() frees them only after the
    // children have left, so the cells have them for as long as they are on stage.
    Singleton<AnimatePacker>::getInstance()->loadAnimations(animations);
    Node::onEnter();
}

void MinePage::onExit()
{
    Node::onExit();
    Singleton<AnimatePacker>::getInstance()->freeAnimations(animations);
}

Ref<Node> MinePage::createInfoNode(Object* item)
{
    const int sid = as<Integer>(item)->value;
    const OfficerMine& mine = *OfficerSystem::instance().getMineBySid(sid);
    Ref<Node> cell = LayoutReader::read("officer_equipment_mines_infoNode.ccbi").root;
    cell->getChildByTag<Sprite>(Picture)->setSpriteFrame(mine.getImageName());
    setLabel(*cell, Name, Global::translate(mine.getName()));
    setLabel(*cell, DeepCaption, Global::translate("officerequipment_deepexcavation"));
    auto bar = ProgressBar::createWithSpriteFrameName("ty_80.png");
    bar->setScaleX(1.18f);
    // flush() finds the bar by this tag, so it has to be in place before keepFresh() gets the cell
    // below.
    cell->getChildByTag(Bar)->addChild(bar, 0, barFill);
    auto* main = cell->getChildByPath<MenuItemSprite>({ Buttons, Main });
    main->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_46.png"));
    main->setHandler([sid](Object*) { digOrHarvest(sid); });
    cell->getChildByPath<MenuItem>({ Buttons, Deep })->setHandler([sid](Object*) { deepExcavation(sid); });
    cell->getChildByPath<MenuItem>({ Buttons, Info })->setHandler([sid](Object*) { showMinesTip(sid); });
    keepFresh(cell, [sid](Node& shown) { flush(shown, sid); });
    return cell;
}
