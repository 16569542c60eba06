/*
 * Pages through the player's fights as the tournament holds them and makes a row for each, with a
 * second node for its two battles. The list asks showPage for a page and gets the items back
 * through takePage; the rows are then made from these items. An item that is not a ReportItem
 * stands for the notice about the finals. News of fights reload the list, but a list made without
 * fights is replaced, as is one whose player or fleets have changed.
 */
#include "scene/crossserver/CrossServerWarQualifyingNode.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/crossserver/CrossServerTournamentHandler.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "game/login/LoginHandle.h"
#include "scene/crossserver/CrossServerReport.h"
#include "scene/crossserver/Flag.h"
#include "scene/mail/Letter.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum RowPart { Opponent = 1, Result, Time, OpenMark, Server = 11, Country }; // nodes of CrossServerInfo.ccbi
enum DetailPart { Attack = 1, Defence, Losses }; // nodes of crossSeverInfo2.ccbi
enum BoxPart { BoxTitle = 2, BoxResult, BoxMenu };
enum LossesPart { OwnLosses = 1, EnemyLosses };
constexpr int noticeText = 1; // tag of crossServerNotice.ccbi

using Report = CrossServerFightReport;
using ReportItem = Shared<Report>;

const CrossServerTournament& tournament() { return CrossServerTournament::instance(); }

// The key is the given prefix with _win or _fail at its end, so a new prefix needs both texts.
void showResult(Label& label, bool isWon, const std::string& texts)
{
    label.setString(Global::translate(texts + (isWon ? "_win" : "_fail")));
    label.setColor(isWon ? Global::globalGreen : Global::globalRed);
}

// Makes the row that tells whether the player has reached the finals.
Ref<Node> createNotice()
{
    Ref<Node> row = LayoutReader::read("crossServerNotice.ccbi").root;
    bool hasPassed = tournament().checkIfSelfHavePassedThePreliminaries();
    setLabel(*row, noticeText, Global::translate(hasPassed ? "crossServer_Passed_Preliminaries" : "crossServer_Stop_Preliminaries"));
    return row;
}

} // namespace

bool CrossServerWarQualifyingNode::init(Size size)
{
    if (!GameScreen::init())
        return false;
    // Has to come before makeList, which gives this size to the list.
    setContentSize(size);
    makeList();
    return true;
}

void CrossServerWarQualifyingNode::makeList()
{
    if (Ref<Node> old = std::exchange(m_list, nullptr))
        old->removeFromParent();
    // The text for an empty list is chosen here, once, by whether the player has an attack fleet.
    // So a change of the fleets needs a new list; a reload would keep the old text.
    m_list = PagedList::create(getContentSize(), this,
        tournament().hasAttackFleet() ? "CrossServerWarQualifying_didNotOpen" : "crossServerWar_noApply",
        [this](int page) { showPage(page); });
    m_list->setKeepsPages(false);
    // Kept for change: a list that was set to a single page for want of fights is replaced when
    // news come, not reloaded.
    m_hasReports = !tournament().getPreliminariesFightReports().empty();
    if (!m_hasReports) // then there are no pages to turn
        m_list->setSinglePage();
    addChild(m_list);
    // Comes last, because loading leads to showPage, which hands its items to m_list.
    m_list->load();
}

void CrossServerWarQualifyingNode::showPage(int page)
{
    constexpr int length = CrossServerTournament::reportsPerPage;
    const std::vector<Report>& reports = tournament().getPreliminariesFightReports();
    int all = static_cast<int>(reports.size());
    ListItems items;
    // The notice is added to the fights of page 1 and does not count towards the page's length.
    // Without fights it is left out, so the list stays empty.
    if (page == 1 && all > 0 && tournament().checkIfThePreliminariesAreFinished())
        items.push_back(make<Integer>(1)); // stands for the notice above the reports
    // Pages count from 1. With 10 fights to a page and 23 in all, page 3 takes the indexes 20 to
    // 22, and the number of pages is rounded up: (23 + 9) / 10 = 3. Without fights it is 0.
    for (int i = (page - 1) * length; i < std::min(page * length, all); ++i)
        items.push_back(make<ReportItem>(reports[static_cast<std::size_t>(i)]));
    m_list->takePage(page, (all + length - 1) / length, items);
}

Ref<Node> CrossServerWarQualifyingNode::createInfoNode(Object* item)
{
    auto* shared = as<ReportItem>(item);
    if (!shared)
        return createNotice();
    const Report& report = shared->value;
    // Side 0 is the player's own and side 1 his opponent's, so FirstWon means that the player has
    // won.
    const Report::Side& opponent = report.sides[1];
    // Without a name there was nobody to fight. Such a fight shows as won whatever fightResult
    // says, has no server or flag, and gets no menu item to open it.
    bool isAlone = opponent.name.empty();
    Ref<Node> row = LayoutReader::read("CrossServerInfo.ccbi").root;
    setLabel(*row, Opponent,
        isAlone ? Global::translate("no_against_players")
                : Global::translate("qualifyingInformationInfoNode_enemy_playersName", opponent.name));
    setLabel(*row, Server, isAlone ? "" : Global::translate("qualifyingInformationInfoNode_serverName", opponent.serverName));
    showFlag(*row->getChildByTag<Sprite>(Country), isAlone ? "" : opponent.country);
    // A fight against an opponent that is still to come leaves the label as the layout has it.
    // Once fought, any result but FirstWon shows as lost.
    if (isAlone || report.fightResult != Report::NotFought)
        showResult(*row->getChildByTag<Label>(Result), isAlone || report.fightResult == Report::FirstWon, "qualifyingInformationInfoNode");
    setLabel(*row, Time, Global::translate("fight_content_time", Letter::timeText(report.fightTime)));
    row->getChildByTag(OpenMark)->setVisible(!isAlone);
    if (!isAlone)
        BuildScrollView::createMenuItem(row);
    return row;
}

Ref<Node> CrossServerWarQualifyingNode::createContentNode(Object* item, BuildScrollView*)
{
    auto* shared = as<ReportItem>(item);
    // The notice has no battles to tell of, so there is nothing to open below it.
    if (!shared)
        return nullptr;
    const Report& report = shared->value;
    Ref<Node> detail = LayoutReader::read("crossSeverInfo2.ccbi").root;
    for (bool isAttack : { true, false }) {
        Node* box = detail->getChildByTag(isAttack ? Attack : Defence);
        setLabel(*box, BoxTitle,
            Global::translate(
                isAttack ? "qualifyingInformationContentNode_attack_title" : "qualifyingInformationContentNode_defensive_title"));
        showResult(*box->getChildByTag<Label>(BoxResult), isAttack ? report.attackResult : report.defenceResult,
            "qualifyingInformationContentNode");
        // The handler keeps the id and not the report, so it does not depend on how long the item
        // lives.
        box->getChildByPath<MenuItem>({ BoxMenu, 1 })->setHandler([this, id = report.id, isAttack](Object*) { readReport(id, isAttack); });
    }
    Node* losses = detail->getChildByTag(Losses);
    setLabel(*losses, OwnLosses, Global::translate("self_loss", report.sides[0].fightDamage));
    setLabel(*losses, EnemyLosses, Global::translate("enemy_loss", report.sides[1].fightDamage));
    return detail;
}

// A fight keeps its row, so that an opened one stays open when news of others come.
int CrossServerWarQualifyingNode::hasNode(Object* item, const Cells& cells)
{
    // showPage wraps the fights in new items each time, so the ids are compared and not the
    // objects. The notice is no ReportItem and always gets a new cell.
    auto* wanted = as<ReportItem>(item);
    for (const auto& [tag, shown] : cells)
        if (auto* report = as<ReportItem>(shown); wanted && report && report->value.id == wanted->value.id)
            return tag;
    return newCell;
}

void CrossServerWarQualifyingNode::readReport(int id, bool isAttack)
{
    // The reply arrives in action, which passes it on to showCrossServerReport.
    access(ServerPort::tournament, crossServerReportRequest(id, isAttack), TournamentRequest::GetReport);
}

void CrossServerWarQualifyingNode::action(client::ActionEvent& event) { showCrossServerReport(*this, event); }

void CrossServerWarQualifyingNode::change(Object*, int code)
{
    switch (code) {
    case CrossServerTournamentPort::eventPreliminariesReports:
    case CrossServerTournamentPort::eventMatchInfos: // it can be known now who has reached the finals
        return m_hasReports ? m_list->reload() : makeList();
    case CrossServerTournamentPort::eventReplaced:
    case LoginHandle::eventPlayerReplaced:
        // The fights and the fleets may both be different now, so nothing of the old list is kept.
        return makeList();
    }
}

void CrossServerWarQualifyingNode::changeI(Object*, int code, int)
{
    if (code == CrossServerTournamentHandler::eventFleets)
        makeList();
}
