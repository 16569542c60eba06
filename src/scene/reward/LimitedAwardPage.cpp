/*
 * Lists the player's limited gifts with a countdown. A gift counts as active while secondsLeft is
 * above 0. Two refreshes work side by side: tick compares the number of active gifts once a second
 * and rebuilds the list when it has changed, while keepFresh updates the countdown inside a row.
 */
#include "scene/reward/LimitedAwardPage.h"

#include "client/ClientHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/role/LimitAward.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/activity/AwardIcons.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Ended gifts give 0 and not a negative number: an end at 1000 gives 60 at 940 and 0 at 1010.
int secondsLeft(const LimitAward& award) { return std::max(award.getTime() - client::currentTimeSeconds(), 0); }

} // namespace

bool LimitedAwardPage::init(Size size)
{
    if (!RewardPage::init(size))
        return false;
    flush();
    schedule(&LimitedAwardPage::tick, 1);
    return true;
}

int LimitedAwardPage::countActive()
{
    return static_cast<int>(
        std::ranges::count_if(Global::player->getLimitAward(), [](const Ref<LimitAward>& award) { return secondsLeft(*award) > 0; }));
}

void LimitedAwardPage::tick()
{
    if (m_active != countActive())
        flush();
}

// Lists the gifts: first the one that ends next, last those that have ended.
void LimitedAwardPage::flush()
{
    m_active = countActive();
    std::vector<Ref<LimitAward>> awards = Global::player->getLimitAward();
    // false sorts before true, so running gifts precede ended ones, and the end time orders each
    // group. Gifts ending in 50 and 10 seconds and one already ended come out as 10, 50, ended.
    // awards is a copy, so the player's own list keeps its order.
    std::ranges::stable_sort(
        awards, {}, [](const Ref<LimitAward>& award) { return std::pair(secondsLeft(*award) == 0, award->getTime()); });
    showList(awards, getContentSize().height);
}

Ref<Node> LimitedAwardPage::createInfoNode(Object* item)
{
    enum { Slot = 1, Name, Description, Buttons, Countdown, Caption }; // nodes of limit_award_info.ccbi
    // The reference keeps the gift alive for the lambda given to keepFresh, which outlives this
    // call.
    Ref<LimitAward> award(static_cast<LimitAward*>(item));
    const AwardObj content(AwardObj::Item, 1, award->getPropSid());
    const RewardLook look = RewardLook::of(content);
    Ref<Node> row = LayoutReader::read("limit_award_info.ccbi").root;
    look.picture({ row->getChildByPath<Sprite>({ Slot, AwardIcons::Icon }) }, 74);
    ShowTips::attach(*row->getChildByTag(Slot), content);
    setLabel(*row, Name, look.name);
    setLabel(*row, Description, look.description);
    row->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([index = award->getIndex()](Object*) {
        make<DailyRewardHandler>()->getLimitAward(index);
    });
    keepFresh(row, [award](Node& shown) {
        const int left = secondsLeft(*award);
        for (int part : { Buttons, Countdown, Caption })
            shown.getChildByTag(part)->setVisible(left > 0);
        setLabel(shown, Countdown, Global::translate("efficient_promotions_time") + str_kit::getTimeString(left));
    });
    return row;
}
