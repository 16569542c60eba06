/*
 * Lists prizes by place, one row for each range of ranks. Both ways of creating the screen end in
 * init() with a vector of prizes, which createInfoNode() turns into rows.
 */
#include "scene/activity/WarfareAwardScene.h"

#include "game/core/Global.h"
#include "scene/activity/ActivityRow.h"

#include <ranges>

using namespace engine;

Ref<WarfareAwardScene> WarfareAwardScene::create(const MilitaryMatchRankList& list)
{
    // The dictionary's keys aren't needed, as each prize knows its own ranks.
    auto steps = std::views::values(list.getTheRewardInfoDict());
    return create(std::vector(steps.begin(), steps.end()));
}

bool WarfareAwardScene::init(const std::vector<Ref<MilitaryMatchRewardInfo>>& prizes)
{
    if (!PagedScreen::init("showAwardList"))
        return false;
    addList(prizes, this);
    return true;
}

Ref<Node> WarfareAwardScene::createInfoNode(Object* item)
{
    auto* prize = static_cast<MilitaryMatchRewardInfo*>(item);
    int first = prize->getStartRank();
    int last = prize->getEndRank();
    // Ranks 1 to 1 name a single place, while 4 to 10 need the text with two numbers.
    return ActivityRow::create(
        first == last ? Global::translate("rank_activity", first) : Global::translate("rank_activity_limit", first, last),
        prize->getTheRewardObjArray());
}
