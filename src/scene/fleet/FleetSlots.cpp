#include "scene/fleet/FleetSlots.h"

#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/draw/NineSlice.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "scene/PromptDialogLayer.h"
#include "scene/fleet/ChoiceFleetPanel.h"
#include "scene/fleet/FleetSettingIsoInfo.h"
#include "scene/fleet/ShipPicture.h"
#include "ui/BuildScrollView.h"

using namespace engine;

namespace {

constexpr int menuTag = 9;
constexpr int picture = 50;
constexpr int numLabel = 51;
constexpr int badge = 53;
constexpr int freeMark = 54;
constexpr int nameLabel = 55;
constexpr int pickedFrame = 100;
constexpr int targetFrame = 101;
constexpr float pictureWidth = 140;
constexpr float reach = 100;

void frameNode(Node& node, const char* picture, int tag, float margin, int zOrder)
{
    if (node.getChildByTag(tag))
        return;
    auto frame = NineSlice::createWithSpriteFrameName(picture);
    Size size = node.getContentSize();
    frame->setContentSize(size.width + margin, size.height + margin);
    frame->setPosition(size.width / 2, size.height / 2);
    node.addChild(frame, zOrder, tag);
}

ActionRef bounce()
{
    return sequence(scaleTo(0.1f, 1.05f), scaleTo(0.1f, 0.95f), scaleTo(0.08f, 1.03f), scaleTo(0.08f, 0.97f), scaleTo(0.06f, 1.01f),
        scaleTo(0.06f, 0.99f), scaleTo(0.08f, 1));
}

void toast(const char* key) { PromptManager::instance()->addMsg(Global::translate(key)); }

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
    for (int tag = FleetChoicer::firstTag; tag <= FleetChoicer::lastTag; ++tag) {
        Node* place = page->getChildByTag(tag);
        m_homes[tag] = place->getPosition();
        Ref<MenuItemSprite> area = BuildScrollView::createMenuItem(place);
        area->setHandler([this, tag](Object*) { changeFleet(tag); });
        auto menu = MobileMenu::createWithItem(area);
        menu->setPosition(0, 0);
        menu->setMoveObject(place);
        menu->setMenuDelegate(this);
        place->addChild(menu, 0, menuTag);
    }
    flushFleetNode();
    return true;
}

void FleetSlots::flushFleetNode()
{
    for (int tag = FleetChoicer::firstTag; tag <= FleetChoicer::lastTag; ++tag)
        showFleet(*m_page->getChildByTag(tag), m_choicer->getChoiceFleetByTag(tag));
}

void FleetSlots::showFleet(const Node& place, const ChoiceFleet* fleet)
{
    auto* ship = place.getChildByTag<Sprite>(picture);
    auto* name = place.getChildByTag<Label>(nameLabel);
    place.getChildByTag(badge)->setVisible(fleet != nullptr);
    place.getChildByTag(freeMark)->setVisible(fleet == nullptr);
    place.getChildByTag<Label>(numLabel)->setString(fleet ? std::to_string(fleet->num) : "");
    if (fleet && showShip(*ship, name, fleet->sid, pictureWidth))
        return;
    ship->setSpriteFrame("fleetSetting_ship_dikuang.png");
    ship->setScale(pictureWidth / std::max(ship->getContentSize().width, 1.f));
    name->setString("");
}

void FleetSlots::tellChange()
{
    flushFleetNode();
    if (m_changed)
        m_changed();
}

void FleetSlots::changeFleet(int tag)
{
    if (m_isLocked)
        return;
    if (m_choicer->getChoiceFleetByTag(tag)) {
        m_choicer->removeChoiceFleet(tag);
        return tellChange();
    }
    if (m_choicer->getTroopCache().empty())
        return toast("haveNoFleet");
    auto chosen = [slots = Weak<FleetSlots>(this), tag](int sid, int num) {
        if (!slots)
            return;
        slots->m_choicer->setChoiceFleet(tag, sid, num);
        slots->tellChange();
    };
    Director::instance().getRunningScene()->addChild(ChoiceFleetPanel::create(m_choicer, chosen), 200);
}

void FleetSlots::autoDeploy(bool byCarrying)
{
    if (m_isLocked)
        return;
    if (!m_choicer->maxFire(byCarrying))
        PromptDialogLayer::tell(Global::translate("haveNoFleet"));
    tellChange();
}

void FleetSlots::openPresets()
{
    auto use = [slots = Weak<FleetSlots>(this)](const FleetPreset& preset) {
        if (slots)
            slots->applyPreset(preset);
    };
    Director::instance().getRunningScene()->addChild(FleetSettingIsoInfo::create(m_choicer, use), 200);
}

void FleetSlots::applyPreset(const FleetPreset& preset)
{
    switch (m_choicer->applyPreset(preset)) {
    case FleetChoicer::Fit::TooFewShips:
        return toast("cannot_be_used_successfully");
    case FleetChoicer::Fit::TooManyInOne:
        return toast("enough_troops");
    case FleetChoicer::Fit::Fits:
        toast("new_fleet_formation");
        tellChange();
    }
}

// Also asked at each further step of a drag.
bool FleetSlots::menuBeganActivate(MobileMenu* menu)
{
    auto* place = as<Node>(menu->getMoveObject());
    if (m_isLocked || !place || !m_choicer->getChoiceFleetByTag(place->getTag()))
        return false;
    m_dragged = place->getTag();
    frameNode(*place, "guide_click_border.png", pickedFrame, 30, 100);
    place->setZOrder(100);
    int target = 0;
    for (auto [tag, home] : m_homes)
        if (tag != m_dragged && (place->getPosition() - home).length() < reach)
            target = tag;
    showTarget(target);
    return true;
}

void FleetSlots::showTarget(int tag)
{
    if (tag == m_target)
        return;
    if (m_target)
        m_page->getChildByTag(m_target)->removeChildByTag(targetFrame);
    if (tag)
        frameNode(*m_page->getChildByTag(tag), "highlighted_kuang.png", targetFrame, 0, 0);
    m_target = tag;
}

void FleetSlots::menuEndActivate(MobileMenu*)
{
    if (!m_dragged)
        return;
    int target = m_target;
    int dragged = std::exchange(m_dragged, 0);
    showTarget(0);
    Node* place = m_page->getChildByTag(dragged);
    place->removeChildByTag(pickedFrame);
    place->setPosition(m_homes.at(dragged));
    place->setZOrder(0);
    if (!target)
        return;
    m_choicer->exchangeFleet(target, dragged);
    m_page->getChildByTag(target)->runAction(bounce());
    if (m_choicer->getChoiceFleetByTag(dragged))
        place->runAction(bounce());
    tellChange();
}
