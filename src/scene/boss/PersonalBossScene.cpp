/*
 * Holds the three pages about one boss and passes the manager's events on to them. The boss's id
 * is noted in init and used for the requests sent from here, while the displayed data is read from
 * the manager each time. The report list and the formation page are made in makePage, so events
 * that concern them have to allow for their absence. A check each second closes the screen when
 * the boss's time is over.
 */
#include "scene/boss/PersonalBossScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "engine/text/Label.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/login/LoginHandle.h"
#include "scene/EmptySign.h"
#include "scene/alliance/EventRow.h"
#include "scene/boss/PersonalBossPage.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

Delegating<PersonalBossScene> personalBossScene("PersonalBossScene");

PersonalBossInfo* boss() { return PersonalBossDataManager::instance().theBossInfo.get(); }

// Handed to the formation page as a function, so it is evaluated when the page asks and must cope
// with a boss that has gone; the preset is empty then.
FleetPreset savedFleet() { return boss() ? FleetChoicer::presetOf(boss()->getFleetArray()) : FleetPreset(); }

} // namespace

bool PersonalBossScene::init()
{
    // Without a boss the screen refuses to open, and this test comes first because the id is read
    // right below.
    if (!boss() || !PagedScreen::init("personalboss_title", { "personalboss_battle", "fightRecord", "challenge_scene_formation" }))
        return false;
    m_bossId = boss()->getBossID();
    choose(FirstPage);
    schedule(&PersonalBossScene::leaveInTime, 1);
    return true;
}

Ref<Node> PersonalBossScene::makePage(Page page)
{
    switch (page) {
    case FirstPage:
        return PersonalBossPage::create();
    case SecondPage:
        return makeReports();
    default:
        m_formation = FormationPage::create(savedFleet, [this](const FleetPreset& fleets) { saveFleet(fleets); });
        return m_formation;
    }
}

// Uses the id noted in init, so the fleet goes to the boss for which the screen was opened.
void PersonalBossScene::saveFleet(const FleetPreset& fleets) const { make<PersonalBossHandler>(m_bossId)->saveFleetSetting(fleets); }

Ref<Node> PersonalBossScene::makeReports()
{
    constexpr float tipHeight = 30;
    auto page = Node::create();
    Size size = pageSize();
    // The list gives up 30 units of height at the bottom, and starts that much higher, to make
    // room for the tip.
    m_reports = BuildScrollView::create({ size.width, size.height - tipHeight }, {}, this, 6);
    m_reports->setPosition(listLeft, 12 + tipHeight);
    page->addChild(m_reports);
    auto tip = Label::create(Global::translate("personalboss_report_tip_1"), Global::globalDefaultFont, 19);
    tip->setColor({ 132, 176, 224 });
    tip->setPosition(getContentSize().width / 2, 10 + tipHeight / 2);
    page->addChild(tip);
    m_emptySign = addEmptySign(*page, "alliance_challenge_info_no", { getContentSize().width / 2, size.height / 2 });
    flushReports();
    return page;
}

void PersonalBossScene::flushReports() const
{
    // A report event can come before makeReports has built the list, or when the boss is gone. The
    // sign needs no test, as it is made together with the list before the first call.
    if (!m_reports || !boss())
        return;
    const auto& reports = boss()->getFightReportArray();
    m_reports->reset(reports, const_cast<PersonalBossScene*>(this));
    m_emptySign->setVisible(reports.empty());
}

Ref<Node> PersonalBossScene::createInfoNode(Object* item)
{
    const auto* report = as<PersonalBossFightReport>(item);
    if (!report)
        return nullptr;
    // The button captures the two ids by value and not the report, which a later update of the
    // list may replace.
    return createEventRow(Global::translate("personalboss_report_des", report->getName(), report->getBossLv(), report->getHurtValue(),
                              static_cast<double>(report->getHurtPercent())),
        report->getFightTime(),
        [boss = m_bossId, id = report->getReportID()] { make<PersonalBossHandler>(boss)->requestFightReportFightBack(id); });
}

void PersonalBossScene::leaveInTime()
{
    // The comparison is strict, so the screen stays through the end second itself. The check
    // recurs each second, hence the test for a closing that is already under way.
    if (boss() && boss()->getEndTime() < client::currentRectifiedTimeSeconds() && !isClosing())
        close();
}

void PersonalBossScene::change(Object*, int code)
{
    switch (code) {
    case LoginHandle::eventPlayerReplaced:
        // After the player's data has been replaced, the boss is asked for again.
        return make<PersonalBossHandler>(m_bossId)->refresh();
    case PersonalBossDataManager::eventReport:
        return flushReports();
    case PersonalBossDataManager::eventFleet:
        if (m_formation)
            m_formation->flushSaved();
    }
}
