/*
 * Shows a route of ten numbered points with the story, task and treasure chest of the selected
 * one. selectTask is the centre: it stores m_selected, then redraws the stars, the task panel and
 * the chest from it. Progress comes from the activity's record, whose current sid is the point the
 * player has reached; jumping and claiming act on that sid. Events redraw the stars and the panel
 * without dropping the chest again, and closing the award pane moves the selection on to the next
 * point that is open.
 */
#include "scene/activity/SailingEraScene.h"

#include "decor/GraySprite.h"
#include "dialogs/AwardPane.h"
#include "dialogs/GlassPaneTips.h"
#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/SailingEraHandler.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int points = 10;
constexpr int routeMenu = 1;
constexpr int frameOffset = 10; // a point's tag plus this is the tag of its frame
constexpr int pulseTag = 1;
enum RoutePart { TimeLabel = 1, NameLabel, TextLabel, Route = 10, Box = 100 };
enum BoxPart { LidMenu = 1, BoxPicture };
enum TaskPart { Buttons = 1, Caption, TaskLabel, StatusLabel };
enum Button { Jump = 1, Claim };

// Makes a node fade between opacity 255 and 50, one second each way. The old action is stopped
// first, so repeated calls do not stack, and the opacity is reset because the fade may stop
// halfway.
void pulse(Node& node, bool isOn)
{
    node.stopActionByTag(pulseTag);
    node.setOpacity(255);
    if (!isOn)
        return;
    ActionRef action = repeatForever(sequence(fadeTo(1, 50), fadeTo(1, 255)));
    action->setTag(pulseTag);
    node.runAction(action);
}

const char* boxPicture(int state)
{
    return state == MarivoPromotionsManager::ToDo ? "sailing_era_egg1.png"
        : state == MarivoPromotionsManager::Done  ? "sailing_era_egg2.png"
                                                  : "sailing_era_egg3.png";
}

} // namespace

// Gives an empty record when there is no such activity, so callers need no null check. Use the
// reference at once and do not keep it.
const MarivoPromotionsManager& SailingEraScene::record()
{
    static const Ref<MarivoPromotionsManager> none = make<MarivoPromotionsManager>();
    auto* record = ActivityManager::find<MarivoPromotionsManager>();
    return record ? *record : *none;
}

bool SailingEraScene::init()
{
    if (!GameScreen::init())
        return false;
    // Passing this lets the layout ask onResolveCCBCCMenuItemSelector for the handlers its buttons
    // name.
    m_root = LayoutReader::read("sailingera_node.ccbi", this).root;
    addChild(m_root);
    taskPanel()->getChildByPath<MenuItemSprite>({ Buttons, Claim })->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_40.png"));
    for (int number = 1; number <= points; ++number)
        route()->getChildByPath<MenuItem>({ Route, routeMenu, number })->setHandler([this, number](Object*) { selectTask(number); });
    // Keeps the selection on the route: a current sid of 0 selects point 1, and 11 selects point
    // 10.
    selectTask(std::clamp(record().getCurrentSid(), 1, points));
    return true;
}

MenuItem::Handler SailingEraScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Jump and claim use the current sid although another point may be selected. That fits,
    // because flushJumpState treats every other point as claimed, which hides the first button and
    // disables the second. The sid is read at the tap, not when the layout loads.
    return handlerNamed(name,
        { { "jumpTask", [this](Object*) { MarivoPromotionsManager::jumpTo(record().getCurrentSid()); } },
            { "getAward", [this](Object*) { make<SailingEraHandler>()->getMarivoActivityAward(record().getCurrentSid()); } },
            { "showAward", { this, &SailingEraScene::showAward } } });
}

void SailingEraScene::selectTask(int number)
{
    // Must be set first, since the three calls below all read it.
    m_selected = number;
    flushMenuItem();
    flushJumpState();
    playBoxAction();
}

// Points before the current one count as reached; the current one does so once its award is
// claimed. With current 4 and the award open, points 1 to 3 show star3, 4 shows star2 and the rest
// star1. After the claim 4 shows star3 too.
void SailingEraScene::flushMenuItem()
{
    const int current = record().getCurrentSid();
    for (int number = 1; number <= points; ++number) {
        auto* item = route()->getChildByPath<MenuItemSprite>({ Route, routeMenu, number });
        bool isReached = number < current || (number == current && record().getAwardState() == MarivoPromotionsManager::Claimed);
        const char* star = isReached ? "sailing_era_star3.png" : number == current ? "sailing_era_star2.png" : "sailing_era_star1.png";
        // Both images get the same star, so pressing a point does not show an outdated one.
        item->setNormalImage(Sprite::createWithSpriteFrameName(star));
        item->setSelectedImage(Sprite::createWithSpriteFrameName(star));
        // Later points cannot be opened yet, and the selected one needs no second tap.
        item->setEnabled(number <= current && number != m_selected);
        pulse(*item, number == m_selected);
        Node* frame = route()->getChildByPath({ Route, number + frameOffset });
        frame->setVisible(number == m_selected);
        pulse(*frame, number == m_selected);
    }
}

void SailingEraScene::flushJumpState()
{
    Ref<MarivoPoint> point = MarivoPromotionsManager::createMarivoPoint(m_selected);
    // Without data for the point, the panels keep what they showed before.
    if (!point)
        return;
    // The record knows only the current point's state. Any other point is shown as claimed, in
    // line with the stars, which let the player tap earlier points only.
    int state = isCurrent() ? record().getAwardState() : MarivoPromotionsManager::Claimed;
    route()->getChildByPath<Sprite>({ Box, BoxPicture })->setSpriteFrame(boxPicture(state));
    setLabel(*route(), TimeLabel, Global::translate(point->getTimePoint()));
    setLabel(*route(), NameLabel, Global::translate(point->getName()));
    setLabel(*route(), TextLabel, Global::translate(point->getDes()));
    setLabel(*taskPanel(), TaskLabel, Global::translate(point->getTask()));

    bool isToDo = state == MarivoPromotionsManager::ToDo;
    auto* status = taskPanel()->getChildByTag<Label>(StatusLabel);
    status->setString(Global::translate(isToDo ? "not_completed" : "already_completed"));
    status->setColor(isToDo ? Global::globalRed : Global::globalGreen);
    // One of the two buttons is visible at a time: jump while the task is open, claim afterwards.
    // After the claim the second stays in view, disabled and grey.
    taskPanel()->getChildByPath({ Buttons, Jump })->setVisible(isToDo);
    auto* claim = taskPanel()->getChildByPath<MenuItem>({ Buttons, Claim });
    claim->setVisible(!isToDo);
    claim->setEnabled(state == MarivoPromotionsManager::Done);
    setLabel(*taskPanel(), Caption,
        Global::translate(isToDo                         ? "jump"
                : state == MarivoPromotionsManager::Done ? "get"
                                                         : "dailyScene_Button"));
}

// Lets the treasure chest fall onto the deck. A tap on it shows the rewards only at the current point, until they are claimed.
void SailingEraScene::playBoxAction()
{
    constexpr float height = 120;
    Node* box = route()->getChildByTag(Box);
    auto* lid = box->getChildByPath<MenuItem>({ LidMenu, 1 });
    auto* picture = box->getChildByTag<Sprite>(BoxPicture);
    // Stops a fall still under way from an earlier selection. This also drops its final call,
    // which could otherwise enable the lid with the old point's canLook.
    picture->stopAllActions();
    picture->setPosition(0, height);
    lid->setEnabled(false);
    bool canLook = isCurrent() && record().getAwardState() != MarivoPromotionsManager::Claimed;
    // The moves are relative and must add up to -120, so that the chest lands at 0: down 120, then
    // 35 up and down, then 20 up and down. The whole fall takes 0.8 seconds, and the lid stays
    // disabled until its end.
    picture->runAction(sequence(easeSineIn(moveBy(0.3f, { 0, -height })), easeSineOut(moveBy(0.15f, { 0, 35 })),
        easeSineIn(moveBy(0.15f, { 0, -35 })), moveBy(0.1f, { 0, 20 }), moveBy(0.1f, { 0, -20 }),
        call([lid = Ref<MenuItem>(lid), canLook](Node*) { lid->setEnabled(canLook); })));
}

// Shows the rewards of the current point. The last point brings twice its gems.
void SailingEraScene::showAward()
{
    if (record().getAwardList().empty())
        return;
    TipPanel panel(Global::translate("finish_task_can_get"));
    if (m_selected == points) {
        panel.picture({ .icon = "double_gems.png" });
        panel.tell(Global::translate("sailing_era_double_award"));
    }
    // The rows show the amounts as they stand in the list; on the last point the doubling is told
    // by the picture and text above them.
    for (const AwardObj& award : record().getAwardList())
        panel.add(AwardPane::createRow(award));
    panel.open(ZOrder::panes);
}

void SailingEraScene::change(Object*, int code)
{
    switch (code) {
    case MarivoPromotionsManager::eventState:
    case LoginHandle::eventPlayerReplaced:
        flushMenuItem();
        return flushJumpState();
    case GlassPaneTips::eventClosed:
        // Moves on only if the record is already ahead. With point 4 selected and current 5, it
        // selects 5; with current still 4 it stays, and so it does at point 10.
        if (m_selected < std::min(points, record().getCurrentSid()))
            selectTask(m_selected + 1);
    }
}

void SailingEraScene::changeO(Object*, int code, Object* object)
{
    auto* awards = as<AwardList>(object);
    if (code != MarivoPromotionsManager::eventAward || !awards)
        return;
    auto pane = GlassPaneTips::create();
    pane->setCloseType(GlassPane::ZoomOut);
    // The pane is added to the running scene, above this screen. The next point is selected later,
    // when the pane reports that it was closed.
    Director::instance().getRunningScene()->addChild(pane, ZOrder::panes);
    AwardPane::createPanel(awards->value, pane.get());
    flushMenuItem();
    flushJumpState();
}
