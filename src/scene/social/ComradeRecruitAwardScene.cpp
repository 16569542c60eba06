/*
 * Shows recruitment rewards on three pages, one for each group in the table below. init opens the
 * first page that has something to claim, makePage builds a list from its group's rewards, and
 * createInfoNode turns a reward into a row that can send the claim through ComradeHandler. Later
 * events reach change, which refills the lists built so far and renews the marks.
 */
#include "scene/social/ComradeRecruitAwardScene.h"

#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/social/ComradeHandler.h"
#include "game/social/ComradeRecruitment.h"
#include "scene/activity/ActivityRow.h"
#include "ui/ListPlace.h"

#include <algorithm>

using namespace engine;

namespace {

// Indexed by Page, so the order here must stay that of FirstPage, SecondPage and ThirdPage.
constexpr struct {
    int group;
    const char* caption;
    const char* description;
} pages[] { { ComradeRecruitment::Recharge, "recharge_welfare", "comrades_award_des_recharge" },
    { ComradeRecruitment::Level, "level_welfare", "comrades_award_des_level" },
    { ComradeRecruitment::Combat, "combat_welfare", "comrades_award_des_combat" } };

bool hasAward(int page) { return ComradeRecruitment::instance().isClaimable(pages[page].group); }

} // namespace

bool ComradeRecruitAwardScene::isHaveComradesRecruitAward() { return hasAward(FirstPage) || hasAward(SecondPage) || hasAward(ThirdPage); }

bool ComradeRecruitAwardScene::init()
{
    if (!PagedScreen::init("comrades_welfare", { pages[FirstPage].caption, pages[SecondPage].caption, pages[ThirdPage].caption }))
        return false;
    flushMarks();
    // With awards on the second and third pages, the second opens; with none at all, the first.
    choose(hasAward(FirstPage) ? FirstPage : hasAward(SecondPage) ? SecondPage : hasAward(ThirdPage) ? ThirdPage : FirstPage);
    return true;
}

void ComradeRecruitAwardScene::flushMarks()
{
    for (Page page : { FirstPage, SecondPage, ThirdPage })
        showMark(page, hasAward(page));
}

Ref<Node> ComradeRecruitAwardScene::makePage(Page page)
{
    m_lists[page] = BuildScrollView::create(pageSize(), ComradeRecruitment::instance().getRewards(pages[page].group), this, 6);
    m_lists[page]->setPosition(listLeft, 10);
    ActivityRow::scrollToClaim(*m_lists[page]);
    return m_lists[page];
}

Ref<Node> ComradeRecruitAwardScene::createInfoNode(Object* item)
{
    const auto& reward = *as<ComradeRecruitmentRewardInfo>(item);
    // createInfoNode is not told which page it works for, so the description is found by the
    // reward's own group. A group that is not in the table gives an empty text.
    const auto* page = std::ranges::find(pages, reward.getType(), [](const auto& one) { return one.group; });
    auto row = ActivityRow::create(
        page == std::end(pages) ? "" : Global::translate(page->description, reward.getRequirement()), reward.getTheRewardObjArray());
    row->setProgress(reward.getEarnedRewardCount(), reward.getMaxEarnedRewardCount());
    // A reward that can be earned several times counts as taken only at its maximum: at 2 of 5 the
    // row still offers a claim, whatever the status. The claim's handler copies the id and so does
    // not depend on the reward object.
    if (reward.getStatus() > ComradeRecruitmentRewardInfo::Claimable && reward.getEarnedRewardCount() >= reward.getMaxEarnedRewardCount())
        row->tellTaken();
    else
        row->offerClaim([id = reward.getId()](Object*) { make<ComradeHandler>()->getReward(id); },
            reward.getStatus() != ComradeRecruitmentRewardInfo::NotClaimable);
    return row;
}

void ComradeRecruitAwardScene::change(Object*, int code)
{
    if (code != ComradeRecruitment::eventClaimed && code != ComradeRecruitment::eventAll && code != LoginHandle::eventPlayerReplaced)
        return;
    if (code == ComradeRecruitment::eventClaimed)
        queueToast("get_welfare_success_tip");
    // A list is null until makePage has built its page, and makePage reads the current rewards
    // itself.
    for (Page page : { FirstPage, SecondPage, ThirdPage })
        if (m_lists[page])
            m_lists[page]->reset(ComradeRecruitment::instance().getRewards(pages[page].group), this);
    flushMarks();
}
