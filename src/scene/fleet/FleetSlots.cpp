/*
 * Draws a fleet's slots on a page that the screen owns, and turns taps and drags into changes of
 * the fleet. The shared FleetChoicer holds the ships and the nodes are redrawn from it, so a
 * change goes to the choicer first and then through tellChange, which redraws and calls the
 * listener. Panels for ships and presets answer later, so their callbacks hold a weak reference
 * and test the lock again.
 */
#include "scene/fleet/FleetSlots.h"

#include "dialogs/ZOrder.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "scene/fleet/ChoiceFleetPanel.h"
#include "scene/fleet/FleetSettingIsoInfo.h"
#include "scene/fleet/NoShips.h"
#include "scene/fleet/ShipPicture.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int picture = 50;
constexpr int numLabel = 51;
constexpr int badge = 53;
constexpr int freeMark = 54;
constexpr int nameLabel = 55;
constexpr float pictureWidth = 140;

} // namespace

Ref<FleetSlots> FleetSlots::create(Node* page, std::shared_ptr<FleetChoicer> choicer)
{
    return createNode<FleetSlots>(page, std::move(choicer));
}

bool FleetSlots::init(Node* page, std::shared_ptr<FleetChoicer> choicer)
{
    if (!Node::init())
        return false;
    m_page = page;
    m_choicer = std::move(choicer);
    addChild(TouchMoveLayer::create(page, FleetChoicer::firstTag, this));
    flushFleetNode();
    return true;
}

void FleetSlots::flushFleetNode()
{
    // A locked slot with a tip still counts as tappable and keeps its plus sign, because a tap on
    // it shows the tip.
    for (int tag = FleetChoicer::firstTag; tag <= FleetChoicer::lastTag; ++tag)
        showFleet(*m_page->getChildByTag(tag), m_choicer->getChoiceFleetByTag(tag), !m_isLocked || m_lockedTip);
}

void FleetSlots::showFleet(const Node& place, const ChoiceFleet* fleet, bool isTappable)
{
    auto* ship = place.getChildByTag<Sprite>(picture);
    auto* name = place.getChildByTag<Label>(nameLabel);
    place.getChildByTag(badge)->setVisible(fleet != nullptr);
    place.getChildByTag(freeMark)->setVisible(!fleet && isTappable);
    setLabel(place, numLabel, fleet ? std::to_string(fleet->num) : "");
    // A fleet for which showShip returns false gets the picture of an empty slot too.
    if (fleet && showShip(*ship, name, fleet->sid, pictureWidth))
        return;
    ship->setSpriteFrame("fleetSetting_ship_dikuang.png");
    // Brings the picture to a width of 140: a frame 70 wide gets the scale 2. The lower bound of 1
    // prevents a division by zero.
    ship->setScale(pictureWidth / std::max(ship->getContentSize().width, 1.f));
    name->setString("");
}

void FleetSlots::tellChange()
{
    flushFleetNode();
    if (m_changed)
        m_changed();
}

void FleetSlots::tapPlace(int tag)
{
    if (m_isLocked) {
        if (m_lockedTip)
            queueToast(m_lockedTip);
        return;
    }
    // A tap on a filled slot only empties it; it takes another tap to choose new ships.
    if (m_choicer->getChoiceFleetByTag(tag)) {
        m_choicer->removeChoiceFleet(tag);
        return tellChange();
    }
    if (m_choicer->getTroopCache().empty())
        return queueToastText(noShipsText());
    auto chosen = [slots = Weak<FleetSlots>(this), tag](int sid, int num) {
        if (!slots || slots->m_isLocked) // the screen has closed or locked the slots while the player chose ships
            return;
        slots->m_choicer->setChoiceFleet(tag, sid, num);
        slots->tellChange();
    };
    Director::instance().getRunningScene()->addChild(ChoiceFleetPanel::create(m_choicer, chosen), ZOrder::panels);
}

void FleetSlots::autoDeploy(bool byCarrying)
{
    if (m_isLocked)
        return;
    if (!m_choicer->maxFire(byCarrying))
        tellNoShips();
    // Runs even if maxFire found nothing, so that the slots and the listener match the choicer.
    tellChange();
}

void FleetSlots::openPresets()
{
    if (m_isLocked)
        return;
    auto use = [slots = Weak<FleetSlots>(this)](const FleetPreset& preset) {
        if (slots && !slots->m_isLocked)
            slots->applyPreset(preset);
    };
    Director::instance().getRunningScene()->addChild(FleetSettingIsoInfo::create(m_choicer, use), ZOrder::panels);
}

// Only a preset that fits reaches tellChange; the other results just tell the player why it was
// refused.
void FleetSlots::applyPreset(const FleetPreset& preset)
{
    switch (m_choicer->applyPreset(preset)) {
    case FleetChoicer::Fit::TooFewShips:
        return queueToastText(fewShipsText());
    case FleetChoicer::Fit::TooManyInOne:
        return queueToast("enough_troops");
    case FleetChoicer::Fit::Fits:
        queueToast("new_fleet_formation");
        tellChange();
    }
}

bool FleetSlots::isMovable(int tag) const { return !m_isLocked && m_choicer->getChoiceFleetByTag(tag); }

void FleetSlots::exchangeNode(int target, int dragged)
{
    // The tags of the slots start at 4, so 0 stands for no slot and the ships stay where they are.
    if (!target)
        return;
    m_choicer->exchangeFleet(target, dragged);
    tellChange();
}
