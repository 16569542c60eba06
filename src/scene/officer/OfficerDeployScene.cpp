/*
 * Edits a working copy of the fleet's officers and their places, m_places, and draws the screen
 * from it. takePlaces() loads the copy from OfficerSystem, the player's actions change it, and
 * sendPlaces() sends the whole list. m_isMoved guards changes which the server hasn't confirmed:
 * while it is set, news about officers redraws the screen but doesn't reload the copy. The
 * server's answer, even a refusal, reloads it. m_location selects the place whose officer fills
 * the upper part.
 */
#include "scene/officer/OfficerDeployScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Tell.h"
#include "game/officer/OfficerSystem.h"
#include "scene/ShareMenu.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerChoiceScene.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<OfficerDeployScene> officerDeployScene("OfficerDeployScene");

// Nodes of officerDeployScene.ccbi
enum Part { EmptyPanel = 1, OfficerPanel, Properties, Places, EmptyTip, Skills };
// Both EmptyPanel and OfficerPanel use these tags.
enum PanelPart { Card = 1, Caption, Buttons };

// Nodes of officerPlace.ccbi
enum PlacePart { FreeSign = 1, Filled, Head, ClearMenu, Name, Level, Number, Frame = 10, Highlight };

} // namespace

bool OfficerDeployScene::init()
{
    if (!PagedScreen::init("officerCommand"))
        return false;
    m_content = LayoutReader::read("officerDeployScene.ccbi").root;
    addChild(m_content);
    setLabel(*m_content, { EmptyPanel, Caption }, Global::translate("officer_choiced"));
    m_content->getChildByPath<MenuItem>({ EmptyPanel, Buttons, 1 })->setHandler({ this, &OfficerDeployScene::choiceOfficer });
    // Looks the officer up when the button is tapped, since m_location changes after init(). The
    // menu gets a copy of him, not the officer in OfficerSystem.
    m_content->getChildByPath<MenuItem>({ OfficerPanel, Buttons, 1 })->setHandler([this](Object* button) {
        if (const OfficerInfo* officer = getOfficerByLocation(m_location))
            ShareMenu::open(*as<MenuItem>(button), ShareMenu::Officer, officer->copy());
    });
    Node* places = m_content->getChildByTag(Places);
    // Places count from 1, and the number is at once the node's tag, part of the picture's name
    // and the location sent to the server. 0 is free to mean no place, as in exchangeNode().
    for (int location = 1; location <= TouchMoveLayer::places; ++location) {
        places->getChildByPath<Sprite>({ location, Number })->setSpriteFrame(formatText("fleetSetting_num_%d.png", location));
        places->getChildByPath<MenuItem>({ location, ClearMenu, 1 })->setHandler([this, location](Object*) {
            clearChoicedOfficerInfo(location);
        });
    }
    addChild(TouchMoveLayer::create(places, 1, this));
    // Draws the whole screen, so the content must be in place before.
    takePlaces();
    return true;
}

void OfficerDeployScene::open(Object*) { initAndSlideIn(zOnTop()); }

void OfficerDeployScene::close()
{
    // A repeated close() doesn't send again. The list goes out whether or not it has changed,
    // which also covers swaps that haven't been sent yet.
    if (!isClosing())
        sendPlaces();
    PagedScreen::close();
}

void OfficerDeployScene::change(Object*, int code)
{
    bool isAnswer = code == OfficerSystem::eventPlaces || code == OfficerSystem::eventPlacesRefused;
    if (!isAnswer && !OfficerSystem::changesOfficers(code))
        return;
    // After an answer, the server's places win. Other news may reload them too, as long as the
    // player has no open changes; otherwise flush() keeps his places and drops just the officers
    // who no longer exist.
    if (isAnswer || !m_isMoved)
        takePlaces();
    else
        flush();
    if (!isAnswer)
        return;
    // Two officers of the same kind can't both sail with the fleet. The server leaves out the new one, and the player is told why.
    const OfficerInfo* joining = OfficerSystem::instance().getTheOfficerInfoWithId(std::exchange(m_joining, 0));
    // By now takePlaces() has loaded the accepted places, so an officer who still isn't in use was
    // left out. m_joining was reset above with any answer, a refusal included, so that a later
    // answer doesn't bring the message again.
    if (code == OfficerSystem::eventPlaces && joining && !joining->getIsInUse())
        toast("officer_same_kind", Global::translate(joining->getName()));
}

void OfficerDeployScene::takePlaces()
{
    // The copy matches OfficerSystem again from here on, so news may replace it freely.
    m_isMoved = false;
    m_places.clear();
    for (const auto& officer : OfficerSystem::instance().getTheOfficersInUseArray())
        m_places.push_back({ officer->getTheId(), officer->getTheLocation() });
    flush();
}

void OfficerDeployScene::sendPlaces()
{
    m_isMoved = true; // keeps news of the server from undoing the player's changes before the answer comes
    make<OfficerHandler>()->sendSetOfficerLocationRequestToServer(m_places);
}

void OfficerDeployScene::tapPlace(int location)
{
    // exchange() returns the place shown before. With place 1 shown, a first tap on place 3 only
    // shows it; a second tap finds 3 already shown and, if it is free, opens the choice.
    bool isShown = std::exchange(m_location, location) == location;
    if (isShown && !getOfficerByLocation(location))
        return choiceOfficer();
    flush();
}

void OfficerDeployScene::choiceOfficer()
{
    OfficerSystem::Officers free = OfficerSystem::instance().getTheOfficersArray();
    std::erase_if(free, [](const auto& officer) { return officer->getIsInUse(); });
    // Remembers the place for which the choice was opened, in case another one is shown by the
    // time of the answer. An empty answer changes nothing, and the screen may be gone by then.
    auto take = [screen = Weak<OfficerDeployScene>(this), location = m_location](const std::vector<int>& ids) {
        if (screen && !ids.empty())
            screen->takeOfficer(location, ids.front());
    };
    OfficerChoiceScene::create(free, 1, {}, take)->show(*this);
}

void OfficerDeployScene::takeOfficer(int location, int id)
{
    // Removes the officer's old entry as well as the one who held the place, so that no id and no
    // place occurs twice. He can have an old entry although he was offered as free: OfficerSystem
    // doesn't count him as in use until the server has answered.
    std::erase_if(m_places, [=](const auto& place) { return place.id == id || place.location == location; });
    m_places.push_back({ id, location });
    // Set before flush(), so that the upper part shows the newcomer.
    m_location = location;
    m_joining = id;
    flush();
    sendPlaces();
}

void OfficerDeployScene::clearChoicedOfficerInfo(int location)
{
    std::erase_if(m_places, [=](const auto& place) { return place.location == location; });
    flush();
    sendPlaces();
}

// Hides the mark of the chosen place, since the place under the dragged officer gets the same one.
void OfficerDeployScene::pickUp() { m_content->getChildByPath({ Places, m_location, Highlight })->setVisible(false); }

void OfficerDeployScene::exchangeNode(int target, int dragged)
{
    // target is 0 if the officer wasn't dropped on a place. Then nothing moves, and flush() brings
    // back the mark that pickUp() has hidden.
    m_location = target ? target : dragged;
    for (OfficerHandler::Place& place : m_places)
        if (target && (place.location == target || place.location == dragged))
            place.location = target + dragged - place.location;
    // A swap isn't sent at once, so the flag has to protect it from news until the next
    // sendPlaces() is answered.
    m_isMoved |= target != 0;
    flush();
}

OfficerInfo* OfficerDeployScene::getOfficerByLocation(int location) const
{
    // Null has two causes: nobody holds the place, or OfficerSystem no longer knows the id.
    auto found = std::ranges::find(m_places, location, &OfficerHandler::Place::location);
    return found == m_places.end() ? nullptr : OfficerSystem::instance().getTheOfficerInfoWithId(found->id);
}

void OfficerDeployScene::flush()
{
    // Comes before drawing, so that officers who have vanished neither show nor go out with the
    // next order.
    std::erase_if(m_places, [](const auto& place) { return !OfficerSystem::instance().getTheOfficerInfoWithId(place.id); });
    for (int location = 1; location <= TouchMoveLayer::places; ++location)
        flushChoicedOfficerLocationNode(location);
    flushOfficerInfoNode();
}

void OfficerDeployScene::flushChoicedOfficerLocationNode(int location) const
{
    constexpr float headWidth = 92;
    const Node& place = *m_content->getChildByPath({ Places, location });
    const OfficerInfo* officer = getOfficerByLocation(location);
    place.getChildByTag(Highlight)->setVisible(location == m_location);
    place.getChildByTag(FreeSign)->setVisible(!officer);
    place.getChildByTag(Filled)->setVisible(officer);
    place.getChildByTag(ClearMenu)->setVisible(officer);
    // The nodes under Filled keep their old contents, which don't matter while Filled is hidden.
    if (!officer)
        return;
    const Node& filled = *place.getChildByTag(Filled);
    OfficerCard::setOfficerHead(*officer, *filled.getChildByTag<Sprite>(Head), *filled.getChildByTag<Sprite>(Frame), headWidth);
    setLabel(filled, Name, Global::translate(officer->getName()));
    setLabel(filled, Level, "Lv." + std::to_string(officer->getLevel()));
}

void OfficerDeployScene::flushOfficerInfoNode()
{
    // The skill view is built anew each time, so the old one must go first. The reference is
    // cleared at once, because the function may return before it makes a new view.
    if (m_skills)
        m_skills->removeFromParent();
    m_skills = nullptr;
    const OfficerInfo* officer = getOfficerByLocation(m_location);
    m_content->getChildByTag(OfficerPanel)->setVisible(officer);
    m_content->getChildByTag(EmptyPanel)->setVisible(!officer);
    m_content->getChildByTag(EmptyTip)->setVisible(!officer);
    Node& properties = *m_content->getChildByTag(Properties);
    if (!officer)
        return OfficerCard::setNoProperty(properties);
    OfficerCard::setOfficerInfo(*officer, *m_content->getChildByPath({ OfficerPanel, Card }), true, true);
    OfficerCard::setOfficerPropertyNew(*officer, properties);
    Node* place = m_content->getChildByTag(Skills);
    m_skills = OfficerCard::createOfficerSkillView(*officer, place->getContentSize());
    // There may be no view for an officer; then the area stays empty.
    if (m_skills)
        place->addChild(m_skills);
}
