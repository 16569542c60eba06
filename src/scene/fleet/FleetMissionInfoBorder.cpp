/*
 * Draws the panel about a fleet under way and brings it up to date once a second. tick() looks the
 * fleet up by its id in the player's list of active fleets, takes over the object found there and
 * redraws the state, and the ships too if the object is a new one. The text about the state
 * depends on the event's type, with a branch of its own for fleets that stay at a place. If the
 * fleet is missing from the list for a few ticks, the panel closes itself.
 */
#include "scene/fleet/FleetMissionInfoBorder.h"

#include "client/ClientHelpers.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/ColorLayer.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/fleet/GemBonus.h"
#include "game/fleet/ShipsHolds.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/island/Fleet.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "scene/fleet/ShipPicture.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

using namespace engine;

namespace {

constexpr int titleLabel = 20;
constexpr int stateLabel = 22;
constexpr int timeLabel = 23;
constexpr int loadLabel = 24;
constexpr int shipsCaption = 25;
constexpr int bonusLabel = 27;
constexpr int gemBonusLabel = 28;
// The name of place 0 has tag 100 and that of place 5 has tag 105, while the pictures use the
// place itself as their tag.
constexpr int firstName = 100;
constexpr float pictureWidth = 110;

// How much the ships carry. For other players' ships, without their bonuses, which the game doesn't know.
std::int64_t holdsOf(const Fleet& fleet, bool isOwn)
{
    if (isOwn)
        return shipsHolds(fleet.getSid(), fleet.getNum(), fleet.getIndex());
    // One factor is widened before the multiplication, because the product can exceed an int:
    // 100,000 ships that carry 30,000 each give 3,000,000,000.
    return std::int64_t(PropFactory::instance()->getSample<Ship>(fleet.getSid())->getCarryResource()) * fleet.getNum();
}

} // namespace

Ref<FleetMissionInfoBorder> FleetMissionInfoBorder::create(const Ref<AttackEvent>& event)
{
    return createNode<FleetMissionInfoBorder>(event);
}

bool FleetMissionInfoBorder::init(const Ref<AttackEvent>& event)
{
    // Must be set first, since showState() and showShips() below read it. layout() is virtual and
    // is called here rather than in a constructor, so a derived panel's own layout is the one that
    // gets loaded.
    m_event = event;
    if (!SlidingScreen::init(layout()))
        return false;
    addChild(ColorLayer::create(Color4 { 0, 0, 0, 128 }), -1);
    m_root->setPosition(
        (getContentSize().width - m_root->getContentSize().width) / 2, (getContentSize().height - m_root->getContentSize().height) / 2);
    setLabel(*m_root, titleLabel, Global::translate("fleetInfoTitle1"));
    setLabel(*m_root, shipsCaption, Global::translate("fleetInfoTitle2"));
    showState();
    showShips();
    schedule(&FleetMissionInfoBorder::tick, 1);
    return true;
}

void FleetMissionInfoBorder::show() { slideIn(ZOrder::panels); }

void FleetMissionInfoBorder::tick()
{
    const std::vector<Ref<AttackEvent>>& events = Global::player->getIsland()->getActionFleet();
    // Compares ids, not pointers, because the list can hold a new object for the same fleet.
    auto found = std::ranges::find(events, m_event->getId(), [](const Ref<AttackEvent>& event) { return event->getId(); });
    constexpr int patience = 2; // seconds after an arrival until this closes, unless the server tells what the fleet does next
    // With a patience of 2, the first two ticks without the fleet only count up and the third one
    // closes the panel. A tick that finds the fleet again starts the count anew.
    if (found == events.end())
        return ++m_secondsGone > patience ? close() : void();
    m_secondsGone = 0;
    // exchange() stores the new object and returns the old one, so this one line both updates
    // m_event and tells whether the object was replaced. The ships are redrawn just in that case,
    // the state on each tick.
    if (std::exchange(m_event, *found) != *found) // the server has sent news of the fleet, which may have lost ships in a battle
        showShips();
    showState();
}

void FleetMissionInfoBorder::showState()
{
    // Starts from the plain look, with the time shown and both bonuses hidden. showStay() may have
    // changed this on an earlier tick, and a fleet that has left its place must not keep the bonus
    // labels.
    for (int tag : { timeLabel, bonusLabel, gemBonusLabel })
        m_root->getChildByTag(tag)->setVisible(tag == timeLabel);
    if (m_event->getType() == PlayerEvent::Stay)
        return showStay();
    setLabel(*m_root, stateLabel, Global::translate("state" + std::to_string(m_event->getType())));
    setLabel(*m_root, timeLabel, Global::translate("costTime2", str_kit::getTimeString(m_event->getEventTime())));
}

void FleetMissionInfoBorder::showStay()
{
    const auto& stay = *as<StayEvent>(m_event);
    // A covering fleet gathers nothing, so it gets a fixed text and skips the sums below.
    if (stay.isCoverEvent()) {
        setLabel(*m_root, stateLabel, Global::translate("state4"));
        return setLabel(*m_root, timeLabel, Global::translate("coverFleet"));
    }
    setLabel(*m_root, stateLabel, Global::translate("state2"));
    if (stay.getSpeedBonus() != 0) {
        m_root->getChildByTag(bonusLabel)->setVisible(true);
        setLabel(*m_root, bonusLabel, Global::translate("resource_speed", static_cast<float>(stay.getSpeedBonus()) / 100));
    }
    // A fleet that returns by itself leaves at a share of its load, so the time is worked out for
    // that share. With a limit of 6000, a return at 50 percent and 120 resources a minute, the
    // load is 3000 and the rate 2 a second, which makes 1500 seconds. If getEventTime() gives 300,
    // then 1200 are left.
    int percent = stay.isAutoReturn() ? stay.getAutoReturnPercent() : 100;
    double load = stay.getCarrayLimit() * (percent / 100.0);
    double perSecond = stay.getResIncr() / 60;
    constexpr double longest = std::numeric_limits<int>::max();
    // A rate of zero or less gives 0 rather than a division by it. The clamp works on the double,
    // before the cast, because converting a value outside the range of int is undefined behaviour.
    // It also turns a time that has already run out into 0.
    auto left = perSecond > 0 ? static_cast<int>(std::clamp(std::trunc(load / perSecond) - stay.getEventTime(), 0., longest)) : 0;
    if (left == 0 && !stay.isAutoReturn())
        setLabel(*m_root, timeLabel, Global::translate("holdsFull"));
    else
        setLabel(*m_root, timeLabel,
            Global::translate(stay.isAutoReturn() ? "spyAcquisitionReturnTime" : "costTime1", str_kit::getTimeString(left)));

    if (!stay.isAtGems())
        return;
    // At gems the time label tells how long the stay still lasts, in place of the time until the
    // holds are full that was written above.
    int rest = std::max(stay.getEndTime2(), 0) - client::currentRectifiedTimeSeconds();
    Node* time = m_root->getChildByTag(timeLabel);
    time->setVisible(rest > 0);
    // Without a time to show, the bonus moves up into the empty place of the time label.
    if (rest <= 0)
        m_root->getChildByTag(gemBonusLabel)->setPosition(time->getPosition());
    setLabel(*m_root, timeLabel, Global::translate("costTime1", str_kit::getTimeString(rest)));
    m_root->getChildByTag(gemBonusLabel)->setVisible(true);
    const Service* bonus = gemBonus(stay);
    // gemBonus() may return null, and then the label becomes empty.
    setLabel(*m_root, gemBonusLabel, bonus ? Global::translate(bonus->getName()) + std::to_string(bonus->getValue()) + "%" : "");
}

void FleetMissionInfoBorder::showShips()
{
    constexpr int places = 6;
    std::int64_t load = 0;
    for (int place = 0; place < places; ++place) {
        auto* picture = m_root->getChildByTag<Sprite>(place);
        auto* name = m_root->getChildByTag<Label>(firstName + place);
        const std::vector<Ref<Fleet>>& fleets = m_event->getFleets();
        // Fleets are matched by their index, not by their order in the list, so a gap in the
        // formation stays a gap. If two had the same index, the first would be shown.
        auto fleet = std::ranges::find(fleets, place, [](const Ref<Fleet>& one) { return one->getIndex(); });
        if (fleet == fleets.end() || !showShip(*picture, name, (*fleet)->getSid(), pictureWidth)) {
            picture->setSpriteFrame("fleetSetting_ship_dikuang.png");
            // Undoes the scale that a ship's picture may have been given to fit pictureWidth, as
            // the empty frame is drawn at its full size.
            picture->setScale(1);
            name->setString("");
            continue;
        }
        // showShip() has just written the ship's name, so the number is added behind it. Drawing
        // again doesn't add a second number, because the name is written anew each time.
        name->setString(name->getString() + " (" + std::to_string((*fleet)->getNum()) + ")");
        load += holdsOf(**fleet, m_event->isOf(*Global::player));
    }
    const auto* stay = as<StayEvent>(m_event.get());
    bool returnsItself = stay && stay->isAutoReturn();
    // A staying fleet brings its own limit with it, so the sum of the holds is used just for the
    // other events.
    setLabel(*m_root, loadLabel,
        Global::translate(returnsItself ? "limitLoad_100" : "limitLoad", str_kit::getLongNumString(stay ? stay->getCarrayLimit() : load)));
    m_root->getChildByTag(loadLabel)->setColor(returnsItself ? Color3 { 123, 230, 138 } : Color3 { 255, 255, 255 });
}
