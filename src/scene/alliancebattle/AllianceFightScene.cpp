/*
 * Shows the island chart together with the alliance's fighting strength and its island bonus. init
 * builds the chart and fills both displays; afterwards change maps each event to the parts that
 * depend on it. Strength and bonus are worked out afresh whenever they are drawn or explained, so
 * no copy here can become stale.
 */
#include "scene/alliancebattle/AllianceFightScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "dialogs/TipPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceMembership.h"
#include "game/login/LoginHandle.h"
#include "scene/EndScreen.h"
#include "scene/alliancebattle/AllianceFightReportBorder.h"
#include "scene/alliancebattle/AllianceFightShipsScene.h"
#include "scene/alliancebattle/IslandBonus.h"
#include "scene/alliancebattle/StrongholdInfo.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<AllianceFightScene> allianceFightScene("AllianceFightScene");

enum Tag { Chart = 1, Buttons = 2, BonusButton = 88, Strength = 103, Bonus = 104 }; // nodes of alliancefightscene.ccbi
enum Part { Value = 1, Picture = 2 };

// Percentage of normal strength: a buffer of -15 gives 85, and 100 stands if there is no fight
// data.
int strength() { return 100 + (AllianceFight::own() ? AllianceFight::own()->getFightBuffer() : 0); }

// Any building other than Refit opens the advancement yard.
void openYard(int building) { openScreen(building == AllianceFight::Refit ? "AllianceRefitBuilding" : "AllianceAdvanceBuilding"); }

} // namespace

bool AllianceFightScene::init()
{
    if (!Alliance::own() || !SlidingScreen::init("alliancefightscene.ccbi"))
        return false;
    // The chart gets two callbacks: one opens the details of an island above this screen, the
    // other opens a yard.
    m_chart = IslandChart::create(getContentSize(), { [](int island) { StrongholdInfo::create(island)->show(zOnTop()); }, openYard });
    m_root->getChildByTag(Chart)->addChild(m_chart);
    flushBuff();
    flushBonus();
    return true;
}

void AllianceFightScene::open(Object*) { initAndSlideIn(zOnTop()); }

// The layout document has two names the wrong way round: "openDonate" is the button for reports, "openAllianceFightReport" the
// one for donations.
MenuItem::Handler AllianceFightScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } }, { "openAllianceFightReport", openDonateBorder },
            { "openDonate", openFightReportBorder }, { "showStrength", showStrength }, { "showBonus", showBonus } });
}

void AllianceFightScene::openDonateBorder(Object*) { AllianceFightShipsScene::create()->slideIn(zOnTop()); }
void AllianceFightScene::openFightReportBorder(Object*) { AllianceFightReportBorder::create()->slideIn(zOnTop()); }

void AllianceFightScene::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    // These events can touch everything shown, so they pass through all three branches below. The
    // other events refresh only their own part.
    bool isAll = code == LoginHandle::eventPlayerReplaced || code == Alliance::eventTexts || code == Alliance::eventLevel;
    if (isAll || code == AllianceFight::eventShips) {
        m_chart->flushIslands();
        m_chart->flushShips();
        flushBonus();
    }
    if (isAll || code == AllianceFight::eventOrders)
        m_chart->flushYards();
    if (isAll || code == AllianceFight::eventFightBuffer)
        flushBuff();
}

void AllianceFightScene::flushBuff()
{
    constexpr int whole = 100;
    auto* value = m_root->getChildByPath<Label>({ Strength, Value });
    value->setString(std::to_string(strength()) + "%");
    // Exactly 100 counts as good and is green; 99 is red.
    value->setColor(strength() < whole ? Global::globalRed : Global::globalGreen);
}

void AllianceFightScene::flushBonus()
{
    constexpr float iconWidth = 44;
    IslandBonus bonus = IslandBonus::ofOwn();
    m_root->getChildByTag(Bonus)->setVisible(!bonus.icon.empty());
    m_root->getChildByPath({ Buttons, BonusButton })->setVisible(!bonus.icon.empty());
    // Without a bonus both the display and its button are hidden, and there is no icon name to set
    // a picture from.
    if (bonus.icon.empty())
        return;
    auto* picture = m_root->getChildByPath<Sprite>({ Bonus, Picture });
    picture->setSpriteFrame(bonus.icon);
    // The scale has to follow the change of frame, as it uses the width of the new icon: one 88
    // wide is scaled by 0.5 to fill 44.
    picture->setScale(iconWidth / picture->getContentSize().width);
    setLabel(*m_root, { Bonus, Value }, bonus.amount);
}

void AllianceFightScene::showStrength(Object*) { createDescribeInfo(Global::translate("battleBuff_des", strength(), strength())); }

// The bonus is looked up at the moment of the tap, so the text fits the islands held by then.
void AllianceFightScene::showBonus(Object*) { createDescribeInfo(IslandBonus::ofOwn().explanation); }
