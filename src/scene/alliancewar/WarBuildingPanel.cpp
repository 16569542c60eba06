/*
 * Lets an officer put the alliance's war points into a building by holding a button. While it is
 * held, increaseTechnologyPoint raises m_chosen, and fill shows those points as if they were
 * already in the building. Nothing is sent until the button is let go, when
 * upgradeTechnologyIsland passes m_chosen to the server. The result comes back as an event, and
 * takeResult clears the choice. The building is looked up by its sid on each use, so no pointer to
 * it is kept between calls.
 */
#include "scene/alliancewar/WarBuildingPanel.h"

#include "decor/GraySprite.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/AllianceWarHandler.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of alliance_technology_building.ccbi
enum Part { Picture = 1, Name, Level, Bar, Progress, Description, Points, Button, Hint };

std::int64_t pointsOfAlliance() { return AllianceWar::instance().getResource().getAllianceTechnologePoint(); }

} // namespace

bool WarBuildingPanel::init(int sid)
{
    constexpr float pictureWidth = 100;
    // Has to be set before the test below, because building() searches with it. An unknown sid
    // makes the creation fail.
    m_sid = sid;
    if (!building() || !PopupScreen::init("alliance_technology_building.ccbi"))
        return false;
    auto* picture = part<Sprite>({ Picture });
    picture->setSpriteFrame(building()->getIconName());
    // One factor for both directions keeps the picture's shape: a frame 200 wide is scaled by 0.5
    // to reach 100.
    picture->setScale(pictureWidth / picture->getContentSize().width);
    Node* place = part({ Bar });
    m_bar = ProgressBar::createWithSpriteFrameName("04.png");
    m_bar->setScale(place->getContentSize().width / m_bar->getContentSize().width, 1);
    m_bar->setPosition(place->getContentSize().width / 2, place->getContentSize().height / 2);
    place->addChild(m_bar);
    addButton();
    // Needs the bar and the button, so it comes after both have been made.
    fill();
    return true;
}

void WarBuildingPanel::addButton()
{
    m_plus = MenuItemSprite::create(Sprite::createWithSpriteFrameName("ty_70.png"), Sprite::createWithSpriteFrameName("ty_71.png"),
        GraySprite::createWithSpriteFrameName("ty_70.png"), [this](Object*) { increaseTechnologyPoint(); });
    m_menu = ContinuousMenu::createWithItem(m_plus);
    part({ Button })->addChild(m_menu);
}

AllianceWarTechBuildingInfo* WarBuildingPanel::building() const { return AllianceWar::instance().getOneTechBuildingInfoWithSid(m_sid); }

// The first reason that applies wins, so a finished building says so even to an ordinary member. A
// player without an alliance is treated like one without an office. A building can't pass its
// alliance: at level 4 it has to wait until the alliance reaches 5. The points already chosen
// aren't subtracted, so the button stays enabled while the last of them are being chosen.
const char* WarBuildingPanel::whyNoGrowth(const AllianceWarTechBuildingInfo& building)
{
    const Alliance* alliance = Alliance::own();
    if (building.getLevel() >= AllianceWar::maxLevelForTechBuilding)
        return "allianceWar_technology_complete";
    if (!alliance || alliance->getOwnMilitaryRank() == MemberInfo::Ordinary)
        return "not master";
    if (building.getLevel() >= alliance->getLevel())
        return "alliance level limit";
    return pointsOfAlliance() > 0 ? nullptr : "allianceWar_technology_no_points";
}

void WarBuildingPanel::increaseTechnologyPoint()
{
    AllianceWarTechBuildingInfo* shown = building();
    if (!shown || whyNoGrowth(*shown))
        return;
    const std::int64_t missing = shown->getTechPointsForCurLevel() - shown->getTechPointsOnBuilding();
    // Each call adds one more than the last, so the choice grows 1, 3, 6, 10. It stops at what the
    // level still needs or at what the alliance has: with 8 missing and 20 in hand it goes 1, 3,
    // 6, 8. A negative rest counts as 0.
    m_chosen = static_cast<int>(std::min({ std::int64_t(m_chosen + ++m_step), std::max<std::int64_t>(missing, 0), pointsOfAlliance() }));
    fill();
}

void WarBuildingPanel::upgradeTechnologyIsland()
{
    // The next hold starts slowly again with 1. m_chosen stays as it is, so the panel goes on
    // showing the points until the result arrives.
    m_step = 0;
    if (m_chosen > 0)
        make<AllianceWarHandler>()->sendImproveAllianceTechBuildingRequestToServerWithSid_TechPointUsed(m_sid, m_chosen);
}

void WarBuildingPanel::takeResult(const char* text)
{
    // fill adds m_chosen to the building's points and takes it from the alliance's, so it has to
    // be 0 before the result is drawn.
    m_chosen = 0;
    fill();
    toast(text);
}

void WarBuildingPanel::fill()
{
    const AllianceWarTechBuildingInfo* shown = building();
    if (!shown)
        return close();
    const int have = shown->getTechPointsOnBuilding() + m_chosen;
    const int need = shown->getTechPointsForCurLevel();
    const bool isHighest = shown->getLevel() >= AllianceWar::maxLevelForTechBuilding;
    setText(Name, Global::translate(shown->getName()));
    setText(Level, Global::translate("fightLevel", shown->getLevel()));
    setText(Progress, isHighest ? Global::translate("allianceWar_Technology_highest") : formatText("%d/%d", have, need));
    // With 30 points in the building, 5 chosen and 70 needed, the bar stands at 50. The lower
    // bound of 1 avoids a division by zero.
    m_bar->setPercentage(isHighest ? 100 : 100.f * static_cast<float>(have) / static_cast<float>(std::max(need, 1)));
    std::string text = Global::translate(shown->getIntroduction(), std::max(need - have, 0), shown->getLevel() + 1);
    // Without a mark, find returns npos and min keeps the whole text. The cut has to come before
    // the marks are replaced by line breaks.
    if (isHighest)
        text.resize(std::min(text.find("#n"), text.size())); // the end of the text is about the next level
    setText(Description, str_kit::replace(text, "#n", "\n"));
    setText(Points, Global::translate("allianceWar_Technology_Point", pointsOfAlliance() - m_chosen));
    const char* reason = whyNoGrowth(*shown);
    m_plus->setEnabled(!reason);
    // Chosen points go before any reason. With neither, the key is null and the hint fades.
    showHint(m_chosen > 0 ? "allianceWar_technology_point_press" : reason);
}

// Shows a hint. Without a key, the last one fades, so slowly that a player who has just let go of the button can still read it.
void WarBuildingPanel::showHint(const char* key)
{
    Node* hint = part({ Hint });
    // Stops a fade that is still running, which would otherwise dim the new hint.
    hint->stopAllActions();
    if (!key) {
        hint->runAction(fadeTo(1, 0));
        return;
    }
    hint->setOpacity(255);
    setText(Hint, Global::translate(key));
}

void WarBuildingPanel::change(Object* source, int code)
{
    if (AllianceMembership::hasEnded(code))
        return close();
    switch (code) {
    case ContinuousMenu::eventTouchEnded:
        // The event counts only if it comes from this panel's own menu.
        if (source == m_menu)
            upgradeTechnologyIsland();
        return;
    case AllianceWar::eventNotImproved:
        return takeResult("allianceWar_Technology_Point_Upgrade_Fail");
    case LoginHandle::eventPlayerReplaced: // the new login tells whether the building got the chosen points
        m_chosen = 0;
        [[fallthrough]];
    case AllianceWar::eventPoints:
    case AllianceWar::eventBuildings:
    case Alliance::eventLevel:
        fill();
    }
}

void WarBuildingPanel::changeO(Object*, int code, Object* hasRisen)
{
    // A change of office can give the player the right to spend points or take it away, so the
    // button and the hint are worked out again.
    if (code == Alliance::eventOffice)
        fill();
    // For this event the object has to be a Bool, which tells whether the points have raised the
    // building's level.
    if (code == AllianceWar::eventImproved)
        takeResult(as<Bool>(hasRisen)->value ? "allianceWar_Technology_Point_Upgrade_Level_Success"
                                             : "allianceWar_Technology_Point_Upgrade_Success");
}
