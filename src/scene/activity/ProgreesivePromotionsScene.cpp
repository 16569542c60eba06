/*
 * Draws a chart of the promotion's points and keeps it up to date. init() reads the layout once,
 * then flushProgreesivePiont() takes the state of each point from the manager that ActivityManager
 * holds; change() repeats this refresh on events. The scene itself remembers just the chart and
 * the sid where the ship lies, so a refresh can run at any time after init(). A tap on a point
 * opens its ProgreesivePointInfo.
 */
#include "scene/activity/ProgreesivePromotionsScene.h"

#include "classLoad/ClassLoader.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/ActivityPort.h"
#include "game/login/LoginHandle.h"
#include "scene/EndScreen.h"
#include "scene/activity/ProgreesivePointInfo.h"
#include "scene/main/MainScene.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// PromotionDoor opens this scene by the same string, so the two must change together.
Delegating<ProgreesivePromotionsScene> progreesivePromotionsScene("ProgreesivePromotionsScene");

using Steps = ProgreesivePromotionsManager;

enum ChartPart { Time = 1, Ship, Points = 10 }; // nodes of progreesivePromotionContent.ccbi
enum TimePart { TimeText = 1 };
enum PointPart { Picture = 1, Waiting, DoneMark, Area = 5, Name };

} // namespace

bool ProgreesivePromotionsScene::init()
{
    const auto* steps = ActivityManager::find<Steps>();
    if (!steps || !PagedScreen::init("efficient_promotions_name_35"))
        return false;
    m_chart = LayoutReader::read("progreesivePromotionContent.ccbi", this).root;
    // On a low screen, the lower part of the sea is cut off.
    m_chart->setPositionY(getContentSize().height - screenTitleHeight - m_chart->getContentSize().height);
    addChild(m_chart);
    Node* time = m_chart->getChildByTag(Time);
    // The time moves up by as much as the chart hangs below the screen's origin: with the chart at
    // y -140 it rises by 140, and so keeps its height on the screen.
    time->setPositionY(time->getPositionY() - m_chart->getPositionY());
    flushProgreesivePiont();
    return true;
}

void ProgreesivePromotionsScene::flushProgreesivePiont()
{
    const auto* steps = ActivityManager::find<Steps>();
    if (!steps)
        return close();
    setLabel(*m_chart, { Time, TimeText }, steps->getActivityTime());
    Node* points = m_chart->getChildByTag(Points);
    // The nodes under Points have sids as tags. A sid without a node or without a point is
    // skipped.
    for (int sid : Steps::progreesivePointArray) {
        const Ref<ProgreesivePoint> point = steps->createProgreesivePoint(sid);
        if (Node* node = points->getChildByTag(sid); node && point)
            showPoint(*node, *point, steps->stateOf(*point));
    }
    // The ship sails just when the current sid has changed, so other refreshes don't start the
    // voyage again. m_shipAt is set after sailTo(), which still needs the old value.
    if (const Node* current = points->getChildByTag(steps->getCurrentSid()); current && m_shipAt != steps->getCurrentSid()) {
        sailTo(*current);
        m_shipAt = steps->getCurrentSid();
    }
}

void ProgreesivePromotionsScene::showPoint(Node& node, const ProgreesivePoint& point, Steps::State state)
{
    constexpr Color3 bright { 255, 255, 255 }, distant { 120, 140, 165 };
    const int sid = point.getSid();
    const bool isBeside = point.getType() == ProgreesivePoint::Login || point.getType() == ProgreesivePoint::Recharge;
    auto* picture = node.getChildByTag<Sprite>(Picture);
    picture->setSpriteFrame("step_" + std::to_string(sid) + ".png");
    picture->setColor(state == Steps::NotYet ? distant : bright);
    setLabel(node, Name, Global::translate(point.getName()));
    node.getChildByTag(DoneMark)->setVisible(state == Steps::Claimed);
    auto* waiting = node.getChildByTag<Sprite>(Waiting);
    waiting->setVisible(state == Steps::ToDo || state == Steps::Done);
    waiting->setSpriteFrame(state == Steps::Done ? "step_gift.png" : "step_task.png");
    auto* area = node.getChildByPath<MenuItem>({ Area, 1 });
    // A Login or Recharge point can't be tapped while it is NotYet; points of other types can be
    // tapped in every state.
    area->setEnabled(!isBeside || state != Steps::NotYet);
    area->setHandler([this, sid](Object*) { ProgreesivePointInfo::create(sid)->show(*this); });
}

void ProgreesivePromotionsScene::sailTo(const Node& point)
{
    constexpr Point berth { 64, -16 };
    constexpr float voyage = 1.4f, wave = 1.2f;
    Node* ship = m_chart->getChildByTag(Ship);
    // The ship is a child of the chart and the point a child of Points, so this sum needs Points
    // to lie at the chart's origin. A point at (300, 200) gives (364, 184).
    const Point target = point.getPosition() + berth;
    ship->setVisible(true);
    // Ends the endless rocking and any unfinished voyage, which would otherwise run together with
    // the new actions.
    ship->stopAllActions();
    // With m_shipAt still 0 there is no harbour to sail from, so the ship is put straight at its
    // berth.
    if (m_shipAt)
        ship->runAction(easeSineOut(moveTo(voyage, target)));
    else
        ship->setPosition(target);
    ship->runAction(repeatForever(sequence(easeSineOut(rotateTo(wave, 4)), easeSineOut(rotateTo(wave, -4)))));
}

void ProgreesivePromotionsScene::change(Object*, int code)
{
    switch (code) {
    case ActivityPort::eventProgressive:
    case Steps::eventAward:
    case LoginHandle::eventPlayerReplaced:
        return flushProgreesivePiont();
    case Steps::eventOver:
        return endScreen(*this);
    }
}
