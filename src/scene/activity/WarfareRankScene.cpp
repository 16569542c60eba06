/*
 * Shows the rankings of players and alliances as two pages of one screen. Choosing a page sends a
 * request, and the answer arrives as an event in change, which takes the current race object and
 * fills the page in view again. Until then a page shows what m_race already holds. A check each
 * second closes the screen when its time is over.
 */
#include "scene/activity/WarfareRankScene.h"

#include "game/activity/ActivityManager.h"
#include "game/activity/WarfareHandler.h"
#include "game/login/LoginHandle.h"
#include "scene/EmptySign.h"
#include "scene/activity/WarfareScene.h"
#include "scene/social/RankRow.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

MilitaryMatchRankList::Type typeOf(int page) { return page == 0 ? MilitaryMatchRankList::Players : MilitaryMatchRankList::Alliances; }

} // namespace

bool WarfareRankScene::init(const Ref<WarActivity>& race, MilitaryMatchRankList::Type first)
{
    if (!PagedScreen::init("wareface_ranklist", { "wrfarePersonIntegral", "warfareAllianceIntegral" }))
        return false;
    // This has to be set before the first page is chosen, because fill reads it without a test.
    m_race = race;
    // Kept as it was at opening. If it were worked out anew in watch, it would turn false when the
    // fights end, and a screen opened during them would stay until the claim time ends.
    m_isRace = WarfareScene::isFought();
    choose(first == MilitaryMatchRankList::Players ? FirstPage : SecondPage);
    schedule(&WarfareRankScene::watch, 1);
    return true;
}

// Closes the ranking when the fights end or, if it was opened after them, when the time to claim rewards ends.
void WarfareRankScene::watch()
{
    if (WarfareScene::isOver(m_isRace))
        close();
}

// Asks for the ranking each time that its page is chosen, since places change all the time.
void WarfareRankScene::choose(Page page)
{
    PagedScreen::choose(page);
    make<WarfareHandler>()->sendGetWarActivityRankListRequestToServer(typeOf(page));
}

Ref<Node> WarfareRankScene::makePage(Page page)
{
    // The node is stored first, since fill looks it up in m_contents.
    m_contents[page] = Node::create();
    fill(page);
    return m_contents[page];
}

void WarfareRankScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        return choose(getPage()); // a new login drops the rankings, so this asks again
    if (code != WarActivity::eventRankings)
        return;
    m_race = ActivityManager::find<WarActivity>();
    fill(getPage());
}

// Rebuilds the page from the top down, with `top` as the lower edge of what is used so far, less a
// gap. On a page 600 high, a head of 40 brings it to 554 and an own row of 60 to 488. The list is
// then 476 high and reaches from 6 to 482.
void WarfareRankScene::fill(Page page)
{
    constexpr float gap = 6;
    const auto type = typeOf(page);
    const Ref<Node>& content = m_contents[page];
    content->removeAllChildren();
    float top = pageSizeWithMargins().height;
    auto stack = [&](const Ref<Node>& row) {
        top -= row->getContentSize().height + gap;
        row->setPosition(listLeft, top);
        content->addChild(row);
    };
    stack(type == MilitaryMatchRankList::Players
            ? RankRow::createHead("RankScene_playerlevel", "wrfarePersonIntegral")
            : RankRow::createHead("RankScene_Alliancelevel", "warfareAllianceIntegral", "RankScene_Alliancename"));
    const MilitaryMatchRankList* list = m_race->getOneMilitaryMatchRankListWithType(type);
    // Until the ranking is there, the page has only its column heads.
    if (!list)
        return;
    if (MilitaryMatchCompetitorInfo* self = list->getSelfCompetitorInfo())
        stack(makeRow(*self, true));
    if (list->getTheCompetitorsInfoArray().empty()) {
        addEmptySign(*content, "race_nobody", { listLeft + pageSize().width / 2, top / 2 });
        return;
    }
    auto rows = BuildScrollView::create({ pageSize().width, top - 2 * gap }, list->getTheCompetitorsInfoArray(), this, 3, {}, 0, true);
    rows->setPosition(listLeft, gap);
    content->addChild(rows);
}

Ref<Node> WarfareRankScene::createInfoNode(Object* item) { return makeRow(*static_cast<MilitaryMatchCompetitorInfo*>(item), false); }

// Only the row above the list is marked as the player's own. His entry within the list is made
// like the others.
Ref<Node> WarfareRankScene::makeRow(const MilitaryMatchCompetitorInfo& competitor, bool isSelf)
{
    auto place = RankInfoItem::create(competitor.getRank(), competitor.getName(), competitor.getLevel(), competitor.getScore());
    place->isSelf = isSelf;
    place->hasCard = competitor.getType() == MilitaryMatchRankList::Players;
    return RankRow::create(place);
}
