/*
 * Shows a fixed head and the player's own row, with the scrollable ranking beneath. The page is
 * first built from what The_ship_of_war_player already holds, while new data is requested;
 * eventRanking then rebuilds it from scratch.
 */
#include "scene/giantship/The_ship_of_war_rank.h"

#include "game/giantship/The_ship_of_war_handler.h"
#include "scene/EmptySign.h"
#include "scene/social/RankRow.h"
#include "ui/ListPlace.h"

using namespace engine;

bool The_ship_of_war_rank::init(Size size)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    createRankScrollView();
    make<The_ship_of_war_handler>()->getRankData();
    return true;
}

void The_ship_of_war_rank::askAnew() { make<The_ship_of_war_handler>()->getRankData(); }

void The_ship_of_war_rank::change(Object*, int code)
{
    if (code == The_ship_of_war_player::eventRanking)
        createRankScrollView();
}

void The_ship_of_war_rank::createRankScrollView()
{
    constexpr float gap = 6;
    const auto& state = The_ship_of_war_player::instance();
    const float left = (getContentSize().width - listWidth) / 2;
    float top = getContentSize().height;
    // top is the lower edge of what has been placed so far, so the order of the calls is the order
    // on the page.
    auto stack = [&](const Ref<Node>& row) {
        top -= row->getContentSize().height + gap;
        row->setPosition(left, top);
        addChild(row);
    };
    removeAllChildren();
    stack(RankRow::createHead("kill_time", "kill_num"));
    // Without an own place the page ends after the head, with neither list nor empty sign.
    if (!state.getOwnPlace())
        return;
    stack(RankRow::create(state.getOwnPlace()));
    if (state.getRanking().empty()) {
        addEmptySign(*this, "empty_rank", { getContentSize().width / 2, top / 2 });
        return;
    }
    // A gap stays above and below the list: with top at 300 it is 288 high and reaches from 6 to
    // 294.
    auto rows = BuildScrollView::create({ listWidth, top - 2 * gap }, state.getRanking(), this, 3, {}, 0, true);
    rows->setPosition(left, gap);
    addChild(rows);
}

Ref<Node> The_ship_of_war_rank::createInfoNode(Object* item)
{
    return RankRow::create(Ref<RankInfoItem>(static_cast<RankInfoItem*>(item)));
}
