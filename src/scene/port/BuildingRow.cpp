/*
 * Makes a row for the building on one site and fills it in according to the building's state.
 * create lays out what stays the same, the icon, the bar and the buttons' handlers, and then hands
 * flushRow to keepFresh for everything that changes. Row and handlers remember the site rather
 * than the building, and look the building up each time, because it can be removed or start
 * growing while the row is still on the screen.
 */
#include "scene/port/BuildingRow.h"

#include "decor/BalancedLines.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/touch/TapSeries.h"
#include "engine/widget/MenuItem.h"
#include "game/building/BuildHandler.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/building/BuildInfo.h"
#include "scene/building/JobProgress.h"
#include "scene/building/JobQuestions.h"
#include "scene/building/ResourceBorder.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of player_build_item.ccbi
enum Part { Icon = 1, Title, Running, Idle, Blocked };
// Two sets of tags share this enum: Hurry, Cancel and Help belong to the menu of Running, while
// Upgrade and Info count from 1 again for Idle and Blocked. A button therefore has to be looked up
// under its own part.
enum Button { Hurry = 1, Cancel, Help, Upgrade = 1, Info };
constexpr int menu = 3;
constexpr int costs = 4;
constexpr int timeLabel = 2;
constexpr int lackLabel = 1;
constexpr int barPlace = 1;
constexpr float costRoom = 480;
constexpr int barTag = 1005;

Building* buildingOn(int site) { return Global::player->getIsland()->getBuildingByIndex(site); }

void flushRow(Node& row, int site)
{
    Building* building = buildingOn(site);
    if (!building) // the building is gone, and the list will drop its row in a moment
        return;
    Player* player = Global::player.get();
    bool isRunning = building->isUpgrading();
    bool canGrow = building->checkUpgrade(player);
    setLabel(row, Title, BuildInfo::titleOf(*building));
    // Exactly one of the three parts is visible. A running upgrade comes first, so checkUpgrade
    // only decides between the other two.
    row.getChildByTag(Running)->setVisible(isRunning);
    row.getChildByTag(Idle)->setVisible(!isRunning && canGrow);
    row.getChildByTag(Blocked)->setVisible(!isRunning && !canGrow);
    setLabel(row, { Idle, timeLabel }, str_kit::getTimeString(building->getUpgradeTime(player, false)));
    auto* costLine = row.getChildByPath<Label>({ Idle, costs });
    costLine->setString(ResourceBorder::describeCosts(*building));
    // Has to follow the new text, whose width it fits into the room.
    fit(*costLine, costRoom);
    setLabel(row, { Blocked, lackLabel }, ResourceBorder::describeLack(*building));
    // A building that is still at level 0 gets no help button, and neither does a site for which
    // help has already been requested.
    row.getChildByPath({ Running, menu, Help })->setVisible(building->getLevel() > 0 && !player->getBuildIsRequest(site));
    if (isRunning)
        showJobProgress(*row.getChildByPath<ProgressBar>({ Running, barTag }), *row.getChildByPath<Label>({ Running, timeLabel }),
            building->getBuildCompleteTime(), building->getBuildTime(), SpeedUp::Buildings);
}

void showCosts(Object* button, int site)
{
    // createTips is given nothing but the button, so the building must hang on it before the call.
    as<MenuItem>(button)->setUserObject(TipItem::create("build_resource_tip", Ref<Object>(buildingOn(site))));
    ShowTips::createTips(button);
}

// The row can still show its button for a moment after the upgrade has begun.
void upgrade(int site)
{
    if (const Building* building = buildingOn(site); building && !building->isUpgrading())
        make<BuildHandler>(building->getSid(), site)->upgradeBuild();
}

// Asks only a finger that goes on tapping: the list moves as soon as a building grows, and another one comes under it.
void askToUpgrade(int site)
{
    const Building* building = buildingOn(site);
    if (!building)
        return;
    // The site is the key of the series, so taps on one row don't count as going on with another.
    if (TapSeries::instance().isMeant(std::to_string(site)))
        return upgrade(site);
    // The building may have begun to grow or vanished while the question was open, which is why
    // the answer goes through upgrade and its tests.
    PromptDialogLayer::ask(
        Global::translate("upgrade_sure", Global::translate(building->getName())), "upgradeBuild", [site](Object*) { upgrade(site); });
}

} // namespace

Ref<Node> BuildingRow::create(int site)
{
    constexpr float iconWidth = 84;
    Building* building = buildingOn(site);
    if (!building)
        return nullptr;
    Ref<Node> row = LayoutReader::read("player_build_item.ccbi").root;
    auto* icon = row->getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(building->getIcon());
    // Brings icons of all sizes to the same width: one of 168 is halved. The lower limit of 1
    // prevents a division by zero.
    icon->setScale(iconWidth / std::max(icon->getContentSize().width, 1.f));
    // The layout only marks the bar's place. The bar must be added under barTag before the row is
    // first filled in, as flushRow looks it up without a test.
    auto bar = ProgressBar::createWithSpriteFrameName("ty_80.png");
    bar->setPosition(row->getChildByPath({ Running, barPlace })->getPosition());
    row->getChildByTag(Running)->addChild(bar, 0, barTag);
    // The bar is added later at order 0, so the time is raised to stay readable on top of it.
    row->getChildByPath({ Running, timeLabel })->setZOrder(10);

    auto bind = [&row](Part part, int button, MenuItem::Handler handler) {
        row->getChildByPath<MenuItem>({ part, menu, button })->setHandler(std::move(handler));
    };
    int sid = building->getSid();
    bind(Running, Hurry, [site](Object*) { JobQuestions::hurry(site); });
    bind(Running, Cancel, [site](Object*) { JobQuestions::cancel(site); });
    bind(Running, Help, [site, sid](Object*) { make<BuildHandler>(sid, site)->helpBuild(); });
    bind(Idle, Upgrade, [site](Object*) { askToUpgrade(site); });
    bind(Idle, Info, [site](Object* button) { showCosts(button, site); });
    bind(Blocked, Info, [site](Object* button) { showCosts(button, site); });
    // Comes last, when everything that flushRow looks up is in place.
    keepFresh(row, [site](Node& node) { flushRow(node, site); });
    return row;
}
