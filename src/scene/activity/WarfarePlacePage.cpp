/*
 * Lists the rewards for the places of one ranking, under a head that tells the time left and opens
 * the ranking itself. The ranking isn't kept here: ranking() looks it up again at each use, so a
 * newer race object is picked up by itself. flush turns its reward steps into list items, and
 * createInfoNode turns an item into a row with the right sign or button. change refills the list
 * when a ranking comes in or a prize is taken.
 */
#include "scene/activity/WarfarePlacePage.h"

#include "game/activity/ActivityManager.h"
#include "game/activity/WarActivity.h"
#include "game/activity/WarfareHandler.h"
#include "scene/activity/ActivityRow.h"
#include "scene/activity/WarfareRankScene.h"
#include "scene/activity/WarfareScene.h"
#include "ui/ListPlace.h"
#include "ui/ListScroll.h"

using namespace engine;

bool WarfarePlacePage::init(MilitaryMatchRankList::Type type, Size size)
{
    constexpr float gap = 10;
    if (!GameScreen::init())
        return false;
    m_type = type;
    setContentSize(size);
    const float left = (size.width - listWidth) / 2;
    Ref<Node> head = WarfareScene::createHead(
        type == MilitaryMatchRankList::Players ? "wrfarePersonIntegralDescribe" : "warfareAllianceIntegralDescribe",
        { this, &WarfarePlacePage::openRanking });
    head->setPosition(left, size.height - head->getContentSize().height);
    addChild(head);
    // The list starts one gap above the bottom and ends one gap below the head. With the head at
    // 500, it is 480 high and reaches from 10 to 490.
    m_list = BuildScrollView::create({ listWidth, head->getPositionY() - 2 * gap }, {}, this, 6, {}, 4);
    m_list->setPosition(left, gap);
    addChild(m_list);
    flush();
    return true;
}

MilitaryMatchRankList* WarfarePlacePage::ranking() const
{
    const auto* race = ActivityManager::find<WarActivity>();
    return race ? race->getOneMilitaryMatchRankListWithType(m_type) : nullptr;
}

void WarfarePlacePage::flush()
{
    // Without a ranking the list is emptied, so no old rows remain.
    ListItems steps;
    if (const MilitaryMatchRankList* list = ranking())
        for (const auto& [number, step] : list->getTheRewardInfoDict())
            steps.emplace_back(step);
    m_list->reset(steps, this);
}

void WarfarePlacePage::change(Object*, int code)
{
    if (code == WarActivity::eventRankings || code == WarActivity::eventPlaceTaken)
        flush();
    // This comes after flush because showOwnPrize searches the rows that flush has put in the
    // list.
    if (code == WarActivity::eventRankings)
        showOwnPrize();
}

// Scrolls to the reward for the player's own place, once he can take it.
void WarfarePlacePage::showOwnPrize()
{
    const MilitaryMatchCompetitorInfo* self = ranking() ? ranking()->getSelfCompetitorInfo() : nullptr;
    if (!self || self->getStatus() != MilitaryMatchRewardInfo::Claimable)
        return;
    for (const Ref<Node>& row : m_list->getContainer()->getChildren()) {
        // createInfoNode ties each row to its step, which is how the row is found here.
        const auto* step = row->getUserObject<MilitaryMatchRewardInfo>();
        if (step && step->holds(self->getRank()))
            return scrollTo(*m_list, *row);
    }
}

void WarfarePlacePage::openRanking()
{
    if (ranking())
        WarfareRankScene::create(Ref<WarActivity>(ActivityManager::find<WarActivity>()), m_type)->slideIn();
}

Ref<Node> WarfarePlacePage::createInfoNode(Object* item)
{
    const auto& step = *static_cast<MilitaryMatchRewardInfo*>(item);
    const int first = step.getStartRank();
    const int last = step.getEndRank();
    auto row = ActivityRow::create(
        first == last ? Global::translate("rank_activity", first) : Global::translate("rank_activity_limit", first, last),
        step.getTheRewardObjArray());
    row->setUserObject(item);
    const MilitaryMatchCompetitorInfo* self = ranking()->getSelfCompetitorInfo();
    if (!self || !step.holds(self->getRank()))
        return row;
    // Claimed is tested first, on the player's entry and on the step, so that either one is enough
    // to withhold the button. The button's handler copies the type and doesn't need this page.
    if (self->getStatus() == MilitaryMatchRewardInfo::Claimed || step.getStatus() == MilitaryMatchRewardInfo::Claimed)
        row->tellTaken();
    else if (self->getStatus() == MilitaryMatchRewardInfo::Claimable)
        row->offerClaim([type = m_type](Object*) { make<WarfareHandler>()->sendGetWarActivityRankRewardRequestToServer(type); });
    else
        row->tell("wareface_place", { 255, 224, 138 });
    return row;
}
