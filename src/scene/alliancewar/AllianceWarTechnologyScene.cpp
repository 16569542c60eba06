/*
 * Shows the alliance's name, level and points over a sea chart, where a tap on a building opens
 * its panel. `open` first asks the server for the buildings and builds the screen from the answer.
 * `init` places pictures, names and handlers once, while `show` writes the texts that can change
 * and runs again on later events. Both match buildings to nodes by their place in the same array,
 * so its order must stay the same while the screen is open.
 */
#include "scene/alliancewar/AllianceWarTechnologyScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/Asker.h"
#include "dialogs/OnTop.h"
#include "dialogs/TipPanel.h"
#include "engine/draw/Sprite.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/AllianceWarHandler.h"
#include "game/core/Questions.h"
#include "game/login/LoginHandle.h"
#include "scene/EndScreen.h"
#include "scene/alliancewar/WarBuildingPanel.h"
#include "support/AnimatedBg.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<AllianceWarTechnologyScene> allianceWarTechnologyScene("AllianceWarTechnologyScene");

// Nodes of alliance_technology.ccbi
enum Part { Sea = 1, Buttons, FirstBuilding = 11, AllianceName = 101, AllianceLevel, Points };
// These tags count within one building's place, so Name can be 2 here although Buttons is 2 under
// the root.
enum BuildingPart { Picture = 1, Name, Level };

} // namespace

void AllianceWarTechnologyScene::open(Object*)
{
    // The callback runs after `open` has returned, so this reference keeps the scene alive until
    // the answer has come.
    Ref<AllianceWarTechnologyScene> held(this);
    make<AllianceWarHandler>()->getAllianceTechBuildingBriefInfoFromServer([held, asker = Asker()] {
        // The player can lose his alliance while the request is under way, so this is checked now
        // and not before asking. `init` comes last because it reads the buildings.
        if (asker.isThere() && Alliance::own() && held->init())
            held->slideIn(zOnTop());
    });
}

bool AllianceWarTechnologyScene::init()
{
    if (!SlidingScreen::init("alliance_technology.ccbi"))
        return false;
    Node* sea = m_root->getChildByTag(Sea);
    sea->addChild(AnimatedBg::createWithFileName_CoveredSize("animatedSeaBg.plist", sea->getContentSize(), true));
    // The place of a building and its button under Buttons share one tag: the first building has
    // 11 in both, the third 13. The tag therefore goes up only after the button has been found.
    int tag = FirstBuilding;
    for (const auto& building : AllianceWar::instance().getTheTechBuildingInfoArray()) {
        Node* place = m_root->getChildByTag(tag);
        // The chart has a fixed number of places. Buildings beyond the last one get no picture and
        // no button.
        if (!place)
            break;
        place->getChildByTag<Sprite>(Picture)->setSpriteFrame(building->getImageName());
        setLabel(*place, Name, Global::translate(building->getName()));
        // The handler keeps the sid and not the building, so the panel looks the building up when
        // the player taps.
        m_root->getChildByPath<MenuItem>({ Buttons, tag++ })->setHandler([sid = building->getSid()](Object*) {
            if (auto panel = WarBuildingPanel::create(sid))
                panel->show();
        });
    }
    show();
    return true;
}

void AllianceWarTechnologyScene::show()
{
    const Alliance* alliance = Alliance::own();
    if (!alliance) // the player has just lost his alliance, and the screen is closing
        return;
    AllianceWar& war = AllianceWar::instance();
    setLabel(*m_root, AllianceName, alliance->getName());
    setLabel(*m_root, AllianceLevel, Global::translate("fightLevel", alliance->getLevel()));
    setLabel(*m_root, Points, Global::translate("allianceWar_Technology_Point", war.getResource().getAllianceTechnologePoint()));
    // Counts up even where a place is missing, so that a level can't slip to the next building.
    int tag = FirstBuilding;
    for (const auto& building : war.getTheTechBuildingInfoArray())
        if (Node* place = m_root->getChildByTag(tag++))
            setLabel(*place, Level, Global::translate("fightLevel", building->getLevel()));
}

MenuItem::Handler AllianceWarTechnologyScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", [this](Object*) { close(); } }, { "showAllianceTechnologyInfo", [](Object*) {
                                                                                createDescribeInfo("allianceWar_Technology_info_des",
                                                                                    "allianceWar_Technology_info_title");
                                                                            } } });
}

void AllianceWarTechnologyScene::change(Object*, int code)
{
    // Without an alliance there is nothing left to show, so this comes before the requests and
    // `show`.
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    if (code == LoginHandle::eventPlayerReplaced)
        make<AllianceWarHandler>()->getAllianceTechBuildingBriefInfoFromServer();
    if (code == AllianceWar::eventPoints) // another officer may have put them into a building
        quietly([] { make<AllianceWarHandler>()->getAllianceTechBuildingBriefInfoFromServer(); });
    // New points also get here after their request above, so the label changes at once and doesn't
    // wait for the server's answer.
    if (code == AllianceWar::eventBuildings || code == AllianceWar::eventPoints || code == Alliance::eventLevel)
        show();
}

void AllianceWarTechnologyScene::changeO(Object*, int code, Object*)
{
    // An improvement is announced through `changeO`, with an object, and not through `change`;
    // without this override the new level would not be drawn on that event.
    if (code == AllianceWar::eventImproved)
        show();
}
