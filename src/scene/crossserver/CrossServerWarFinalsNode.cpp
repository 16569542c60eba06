/*
 * Shows the finals as four pages of lists, one for each of the first three rounds and a last one
 * for the final eight. Data flows from CrossServerTournament: a PagedList asks showPage for a
 * page, showPage hands it items, and createInfoNode turns each item into a row that m_bracket
 * fills. Events mark the pages in m_hasNews, and the scheduled drawNews later reloads the list of
 * the chosen page. Taps in the bracket come back to showBet and showReport, which open a popup or
 * explain in a toast why not.
 */
#include "scene/crossserver/CrossServerWarFinalsNode.h"

#include "client/ClientHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/crossserver/CrossServerTournamentHandler.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/crossserver/CrossServerBetPopup.h"
#include "scene/crossserver/CrossServerPairingPopup.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

using Match = CrossServerMatchInfo;

// A group in the bracket, as a row of the list shows it
struct Group {
    int match;
    CrossServerBattleGroupInfo info;
};
using GroupItem = Shared<Group>;

enum FinalPart { BlockA = 1, BlockB, FinalPlaces = 4, FinalLines, SemiFinalA = 11, SemiFinalB, Final }; // CrossServerWarFinals.ccbi
constexpr int nextRound = 6, nextRoundText = 1; // tags of the plate that names the next round, and of its label
constexpr int crownTag = 30;
enum HeadPart { PhaseText = 1, RewardMark = 3 }; // nodes of crossServerWarPhase.ccbi

const CrossServerTournament& tournament() { return CrossServerTournament::instance(); }
std::string captionOf(int match) { return "crossServerWar_top_" + std::to_string(match); }

// The captain who has won this block's semi-final; null if it isn't fought yet
const CrossServerChallenger* finalistOf(const CrossServerBattleGroupInfo& block)
{
    constexpr int wonSemiFinal = 5;
    // The comparison is >= because a captain who also wins the final goes beyond 5 and must still
    // count as this block's finalist.
    auto found = std::ranges::find_if(
        block.challengers, [](const CrossServerChallenger& challenger) { return challenger.wonBattleNumber >= wonSemiFinal; });
    return found == block.challengers.end() ? nullptr : &*found;
}

void crown(Node& place, const CrossServerChallenger& finalist)
{
    bool isChampion = finalist.wonBattleNumber == CrossServerTournament::lastStage;
    auto crown = Sprite::createWithSpriteFrameName(isChampion ? "top1.png" : "top2.png");
    crown->setPosition(40, 104); // beside the name
    place.addChild(crown, 2, crownTag);
}

} // namespace

bool CrossServerWarFinalsNode::init(Size size)
{
    constexpr float headHeight = 60;
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    // Set before the lists are made, since their rows are filled and made tappable through it.
    m_bracket = { [this](const CrossServerChallenger& challenger) { showBet(challenger); },
        [this](const CrossServerFightReport* report) { showReport(report); } };
    m_head = LayoutReader::read("crossServerWarPhase.ccbi", this).root;
    m_head->setPosition((size.width - m_head->getContentSize().width) / 2, size.height - headHeight);
    addChild(m_head);
    std::vector<SubPages::Page> pages;
    for (int match = Match::Last64; match <= Match::FinalEight; ++match) {
        // Static, so the pointers from c_str stay valid after init has returned.
        static const std::string captions[] { captionOf(1), captionOf(2), captionOf(3), captionOf(4) };
        pages.push_back({ captions[match - 1].c_str(), [this, match](Size page) { return makeList(match, page); } });
    }
    m_pages = SubPages::create({ size.width, size.height - headHeight }, std::move(pages));
    addChild(m_pages);
    showCurrentRound();
    tellPhase();
    return true;
}

void CrossServerWarFinalsNode::onEnter()
{
    GameScreen::onEnter();
    schedule(&CrossServerWarFinalsNode::tellPhase, 1);
    schedule(&CrossServerWarFinalsNode::drawNews);
}

void CrossServerWarFinalsNode::showCurrentRound()
{
    // Before the first round the clamp gives the page of Last64, and in the semi-final and final
    // the page of FinalEight. The unary plus turns the enumerators into int, as clamp needs one
    // type for its three arguments.
    m_pages->choose(std::clamp(tournament().getFinalsStage(), +Match::Last64, +Match::FinalEight) - 1);
}

Ref<Node> CrossServerWarFinalsNode::makeList(int match, Size size)
{
    Ref<PagedList>& list = m_lists[match - 1];
    // Stored in m_lists before load, because showPage finds the list there when it delivers a
    // page.
    list = PagedList::create(
        { listWidth, size.height }, this, "crossServerWar_no_playerInfo", [this, match](int page) { showPage(match, page); });
    list->setKeepsPages(false);
    if (match >= Match::Last16)
        list->setSinglePage();
    list->setPosition((size.width - listWidth) / 2, 0);
    list->load();
    return list;
}

void CrossServerWarFinalsNode::showPage(int match, int page)
{
    PagedList* list = m_lists[match - 1].get();
    if (!list)
        return;
    ListItems items;
    // The list counts its pages from 1, the tournament from 0.
    std::vector<CrossServerBattleGroupInfo> groups = tournament().getBattleGroups(match, page - 1);
    if (match == Match::FinalEight && !groups.empty())
        items.push_back(make<Integer>(match)); // the last three rounds share one row
    else
        for (CrossServerBattleGroupInfo& group : groups)
            items.push_back(make<GroupItem>(Group { match, std::move(group) }));
    list->takePage(page, tournament().getMaxPageNumberWithMatchType(match), items);
}

Ref<Node> CrossServerWarFinalsNode::createInfoNode(Object* item)
{
    // The item's type chooses the row: showPage wraps a group in a GroupItem, while the Integer
    // for the final eight fails this cast and leads to createFinal.
    auto* group = as<GroupItem>(item);
    if (!group)
        return createFinal();
    Ref<Node> cell = LayoutReader::read("CrossServerWarFinalsNode.ccbi").root;
    m_bracket.fillGroup(*cell, group->value.info, group->value.match);
    // The plate names the round that the winners go on to: a group of match 2 gets
    // crossServerWar_top_3.
    setLabel(*cell, { nextRound, nextRoundText }, Global::translate(captionOf(group->value.match + 1)));
    return cell;
}

Ref<Node> CrossServerWarFinalsNode::createFinal() const
{
    constexpr std::size_t semiFinals = 2, final = 3; // indexes of the groups that hold only reports
    Ref<Node> cell = LayoutReader::read("CrossServerWarFinals.ccbi").root;
    // These records must live until the row is complete, since report and finalistOf return
    // pointers into them.
    std::vector<CrossServerBattleGroupInfo> groups = tournament().getBattleGroups(Match::FinalEight, 0);
    // Null if the tournament has no such report yet; fillFight then shows the pairing as open.
    auto report = [&groups](std::size_t group, std::size_t number) {
        return group < groups.size() && number < groups[group].fightReports.size() ? &groups[group].fightReports[number] : nullptr;
    };
    for (int block : { 0, 1 }) {
        const CrossServerBattleGroupInfo& info = groups[static_cast<std::size_t>(block)];
        Node* node = cell->getChildByTag(BlockA + block);
        m_bracket.fillGroup(*node, info, Match::FinalEight);
        // The row itself shows the rounds that follow, so no plate has to name the next one.
        node->getChildByTag(nextRound)->setVisible(false);
        m_bracket.fillFight(*cell->getChildByTag(SemiFinalA + block), report(semiFinals, static_cast<std::size_t>(block)));
        const CrossServerChallenger* finalist = finalistOf(info);
        Bracket::light(*cell->getChildByPath({ FinalLines, block + 1 }), finalist != nullptr);
        Node* place = cell->getChildByPath({ FinalPlaces, block + 1 });
        m_bracket.fillPlace(*place, finalist);
        // The crown waits for the final: before it neither finalist has the last win, and crown
        // would give both the picture of the second place.
        if (finalist && report(final, 0) && report(final, 0)->fightResult != CrossServerFightReport::NotFought)
            crown(*place, *finalist);
    }
    m_bracket.fillFight(*cell->getChildByTag(Final), report(final, 0));
    return cell;
}

void CrossServerWarFinalsNode::showBet(const CrossServerChallenger& challenger) const
{
    // Bets are taken only from the first page, and only while the tournament still allows them.
    if (m_pages->getPage() != Match::Last64 - 1 || !tournament().canBet())
        return queueToast("crossServerWar_noBet");
    CrossServerBetPopup::create(challenger)->show();
}

void CrossServerWarFinalsNode::showReport(const CrossServerFightReport* report) const
{
    if (!report)
        return queueToast("crossServerWar_no_attack");
    CrossServerPairingPopup::create(*report, captionOf(m_pages->getPage() + 1))->show();
}

void CrossServerWarFinalsNode::tellPhase()
{
    CrossServerTournament::Phase phase = tournament().getPhase();
    std::string time = phase.until ? str_kit::getTimeString(phase.until - client::currentRectifiedTimeSeconds()) : "";
    setLabel(*m_head, PhaseText, phase.text + time);
    m_head->getChildByTag(RewardMark)->setVisible(tournament().isRewardWaiting());
}

void CrossServerWarFinalsNode::refresh()
{
    // Marks all pages, not just the chosen one, so the others are drawn anew when the player turns
    // to them.
    std::ranges::fill(m_hasNews, true);
    tellPhase();
}

// Draws the bracket anew, but only once if several pushes come together, and only while the player looks at it.
void CrossServerWarFinalsNode::drawNews()
{
    int page = m_pages->getPage();
    // A hidden bracket short-circuits the test and keeps its mark, so the news is drawn once it's
    // visible again.
    if (isVisible() && std::exchange(m_hasNews[page], false))
        m_lists[page]->reload();
}

MenuItem::Handler CrossServerWarFinalsNode::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "rankPopular", [](Object*) { openScreen("CrossServerWarPopularityRankScene"); } },
            { "showAwardScene", [](Object*) { openScreen("CrossServerAwardScene"); } } });
}

void CrossServerWarFinalsNode::change(Object*, int code)
{
    switch (code) {
    case CrossServerTournamentPort::eventReplaced:
        // Another tournament can be in another round, so the page follows; the other events leave
        // the player's page alone.
        showCurrentRound();
        return refresh();
    case LoginHandle::eventPlayerReplaced:
    case CrossServerTournamentPort::eventBriefInfo:
    case CrossServerTournamentPort::eventMatchInfos:
    case CrossServerTournamentHandler::eventBets:
        refresh();
    }
}
