/*
 * Lists the fights of the bidding war below a countdown to the next one. The two parts are renewed
 * apart: show passes the reports to the list on events, while flushFightTime runs every second
 * from onEnter on. A tap on a report asks the server for the fight's content by its id.
 */
#include "scene/alliancewar/AllianceWarReportsPage.h"

#include "client/ClientHelpers.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/alliancewar/BiddingWarHandler.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/alliance/EventRow.h"

using namespace engine;

namespace {

std::string tell(const AllianceWarFightReport& report)
{
    const auto& [first, second] = report.getChallengers();
    // A result that is neither of the two wins counts as a draw.
    bool isDraw
        = report.getFightResult() != AllianceWarFightReport::FirstWins && report.getFightResult() != AllianceWarFightReport::SecondWins;
    bool isTurned = report.getFightResult() == AllianceWarFightReport::SecondWins;
    // The text names the winner first, so the pair is swapped when the second challenger wins. In
    // a draw isTurned is false, and the challengers keep their order.
    const auto& winner = isTurned ? second : first;
    const auto& loser = isTurned ? first : second;
    return Global::translate(
        isDraw ? "allianceWar_report_draw" : "allianceWar_report", winner.name, winner.allianceName, loser.name, loser.allianceName);
}

} // namespace

bool AllianceWarReportsPage::init(Size size)
{
    constexpr float headHeight = 44;
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    m_countdown = Label::create("", "Helvetica-Bold", 21);
    m_countdown->setColor({ 255, 224, 138 });
    m_countdown->setPosition(size.width / 2, size.height - headHeight / 2);
    addChild(m_countdown);
    m_list = PagedList::create({ size.width, size.height - headHeight }, this, "alliance_hegemony_not_open");
    addChild(m_list);
    show();
    return true;
}

void AllianceWarReportsPage::onEnter()
{
    GameScreen::onEnter();
    // Fills the label at once, as init has created it empty and the timer needs a second.
    flushFightTime();
    schedule(&AllianceWarReportsPage::flushFightTime, 1);
}

void AllianceWarReportsPage::show() { m_list->setItems(BiddingWar::instance().getTheFightReportArray()); }

void AllianceWarReportsPage::flushFightTime()
{
    const BiddingWar& war = BiddingWar::instance();
    int left = war.getBattleStartTime() - client::currentRectifiedTimeSeconds();
    // Counts of 0 and 1 announce the start of the fighting, and from 2 on the text speaks of the
    // next fight.
    const char* key = war.getBattleCount() < 2 ? "allianceWar_start_fight" : "allianceWar_next_fight";
    // Once the start time is reached the label goes blank, so no negative time appears.
    m_countdown->setString(left > 0 ? Global::translate(key, str_kit::getTimeString(left)) : "");
}

Ref<Node> AllianceWarReportsPage::createInfoNode(Object* item)
{
    auto* report = as<AllianceWarFightReport>(item);
    return createEventRow(
        tell(*report), report->getFightTime(), [id = report->getId()] { make<BiddingWarHandler>()->getFightReportContentFromServer(id); });
}

void AllianceWarReportsPage::change(Object*, int code)
{
    switch (code) {
    case BiddingWar::eventReports:
    case BiddingWar::eventStage: // a new war begins without reports
    case BiddingWarHandler::eventBriefInfo:
    case LoginHandle::eventPlayerReplaced:
        show();
    }
}
