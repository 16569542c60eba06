/*
 * Shows the ranking and the prizes of the treasure island on two pages that share one source of
 * rows. getRankData() asks the server, action() stores the reply in the manager and fires
 * eventRanking, and change() refills the pages made so far. A page is made when it is first looked
 * at, and its node is kept in m_contents for later refills. The prizes are rebuilt completely,
 * while the ranking keeps its list.
 */
#include "scene/activity/TreasurIsland_Rank.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/TreasurIslandManager.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "scene/ColoredText.h"
#include "scene/EmptySign.h"
#include "scene/EndScreen.h"
#include "scene/activity/ActivityRow.h"
#include "scene/social/RankRow.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

constexpr float gap = 6;

TreasurIslandManager* island() { return ActivityManager::find<TreasurIslandManager>(); }

} // namespace

bool TreasurIsland_Rank::init()
{
    if (!PagedScreen::init("treasureisland", { "mainRank", "ti_rank_awards" }))
        return false;
    // The page is chosen before the data is there. It shows what the manager has so far and is
    // filled again when the reply comes.
    choose(FirstPage);
    getRankData();
    return true;
}

void TreasurIsland_Rank::getRankData() { access(ServerPort::activity, command(ActivityRequest::GetTreasureRanking)); }

void TreasurIsland_Rank::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    if (!island())
        return close();
    island()->bytesRankRead(event.reply());
    // The pages aren't filled directly but through the event, which also lets the island's screen
    // show the new place.
    fire(TreasurIslandManager::eventRanking);
}

void TreasurIsland_Rank::change(Object*, int code)
{
    if (code == TreasurIslandManager::eventOver)
        endScreen(*this);
    if (code == LoginHandle::eventPlayerReplaced)
        island() ? getRankData() : close();
    // The calls above may have begun to close the screen, and then its pages must not be filled
    // any more.
    if (code != TreasurIslandManager::eventRanking || isClosing())
        return;
    // A page not yet looked at has no node. makePage() fills it with the newest data later.
    for (Page page : { FirstPage, SecondPage })
        if (m_contents[page])
            fill(page);
}

Ref<Node> TreasurIsland_Rank::makePage(Page page)
{
    m_contents[page] = Node::create();
    fill(page);
    return m_contents[page];
}

void TreasurIsland_Rank::fill(Page page)
{
    Node& content = *m_contents[page];
    if (page == FirstPage)
        return showRanking(content);
    content.removeAllChildren();
    showAwards(content);
}

// Shows the ranking. News leave the list where the player has scrolled to.
void TreasurIsland_Rank::showRanking(Node& content)
{
    constexpr int head = 1;
    // Only the head and the player's own row go. The list is a separate child of the content and
    // survives with its scroll position.
    content.removeChildByTag(head);
    auto above = Node::create();
    content.addChild(above, 0, head);
    float top = pageSizeWithMargins().height;
    // Puts each row below the one before. With a page 500 high and rows of 54, the first lies at
    // 440 and the second at 380.
    auto stack = [&](const Ref<Node>& row) {
        top -= row->getContentSize().height + gap;
        row->setPosition(listLeft, top);
        above->addChild(row);
    };
    stack(RankRow::createHead("ti_rank_finishtime", "ti_rank_target"));
    const TreasurIslandManager* state = island();
    // Before the first reply there is no data about the player, and the heading stands alone.
    if (!state || !state->getMyRankData())
        return;
    stack(RankRow::create(state->getMyRankData()));
    // One gap stays free below the list and one above it: with top at 380 the list is 368 high and
    // reaches from 6 to 374.
    const Size room { pageSize().width, top - 2 * gap };
    // The sign hangs on the part that is removed at each refill, so it vanishes as soon as there
    // are places.
    if (state->getRankDataArray().empty())
        addEmptySign(*above, "ti_empty_rank_new", { listLeft + room.width / 2, gap + room.height / 2 });
    if (m_places)
        return m_places->reset(state->getRankDataArray(), this);
    m_places = BuildScrollView::create(room, state->getRankDataArray(), this, 3, {}, 0, true);
    m_places->setPosition(listLeft, gap);
    content.addChild(m_places);
}

void TreasurIsland_Rank::showAwards(Node& content)
{
    constexpr int winners = 20;
    const Size page = pageSizeWithMargins();
    constexpr Color3 usual { 188, 214, 230 };
    auto text = Node::create();
    text->setContentSize(pageSize().width - 20, 0);
    text->setAnchorPoint(0, 1);
    setColoredText(*text, 21,
        { { Global::translate("ti_des1_myrankingawards"), usual },
            { Global::translate("ti_des2_myrankingawards", winners), Global::globalOrange },
            { Global::translate("ti_des3_myrankingawards"), usual } });
    text->setPosition(listLeft + 10, page.height - 2 * gap);
    content.addChild(text);
    ListItems steps;
    if (island())
        steps = island()->getAwardRankSpArray();
    // The text node was given a height of 0, so its first child is measured. With the text at 488
    // and 50 high, the list gets 420 and ends 12 below the text.
    const float textHeight = text->getChildren().front()->getContentSize().height;
    auto rows = BuildScrollView::create({ pageSize().width, text->getPositionY() - textHeight - 3 * gap }, steps, this, 6, {}, 4);
    rows->setPosition(listLeft, gap);
    content.addChild(rows);
}

Ref<Node> TreasurIsland_Rank::createInfoNode(Object* item)
{
    // Both lists call this method. Places are recognized by their type, and whatever else comes is
    // a step of prizes.
    if (auto* place = as<RankInfoItem>(item))
        return RankRow::create(Ref<RankInfoItem>(place));
    const auto& step = *static_cast<AwardRank_New*>(item);
    return ActivityRow::create(step.rankTop == step.rankBottom ? Global::translate("rank_activity", step.rankTop)
                                                               : Global::translate("rank_activity_new", step.rankTop, step.rankBottom),
        step.awards);
}
