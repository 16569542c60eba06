/*
 * Lists the rewards of the tournament under a box with an explanation and the player's state. init
 * builds the box and the empty list, then flashAwardPage sets the state and fills the list with
 * reward types from rewardTypes. createInfoNode turns each type into a row, with a claim button if
 * statusOf allows it. A claim goes to the server; its answer arrives in changeI, which shows the
 * rewards and fills the page again.
 */
#include "scene/crossserver/TournamentRewards.h"

#include "dialogs/AwardPane.h"
#include "engine/draw/NineSlice.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/crossserver/CrossServerTournamentHandler.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "game/login/LoginHandle.h"
#include "scene/activity/ActivityRow.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

using Tournament = CrossServerTournament;

const Tournament& tournament() { return Tournament::instance(); }

int statusOf(int type)
{
    if (type == Tournament::BetReward)
        return tournament().getBetRewardStatus();
    // Just one rank type can belong to the player. The rows of the other ranks are there to be
    // read, whatever the status of his own reward.
    return type == tournament().getTheRankRewardTypeAvailable() ? tournament().getRankRewardStatus() : Tournament::NotClaimable;
}

// The types of rewards in the order of the list: the player's own come first, then those for other ranks.
ListItems rewardTypes()
{
    std::vector<int> types;
    if (tournament().getBetRewardStatus() != Tournament::NotClaimable)
        types.push_back(Tournament::BetReward);
    int own = tournament().getTheRankRewardTypeAvailable();
    // A value below ChampionReward is no rank type. Nothing is put first then, and the loop lists
    // the rank types in their plain order.
    if (own >= Tournament::ChampionReward)
        types.push_back(own);
    // Skips the player's own type, which is already in the list. The loop counts on the rank types
    // being consecutive numbers.
    for (int type = Tournament::ChampionReward; type <= Tournament::QualifyingReward; ++type)
        if (type != own)
            types.push_back(type);
    ListItems items;
    // Types without rewards must be left out here, because createInfoNode dereferences the result
    // of getRewards without a check.
    for (int type : types)
        if (tournament().getRewards(type))
            items.push_back(make<Integer>(type));
    return items;
}

} // namespace

bool TournamentRewards::init(Size size)
{
    constexpr float margin = 12, textMargin = 16, gap = 8;
    if (!GameScreen::init())
        return false;
    auto text = Label::create(
        Global::translate("crossServer_award_des"), "Helvetica", 20, { listWidth - 2 * textMargin, 0 }, HorizontalAlignment::Left);
    m_state = Label::create("", "Helvetica-Bold", 21);
    float stateHeight = 36;
    // The box grows with the wrapped text: a text 100 high gives 100 + 36 + 16 = 152.
    float height = text->getContentSize().height + stateHeight + 2 * gap;
    auto box = NineSlice::createWithSpriteFrameName("ty_82.png");
    box->setContentSize(listWidth, height);
    box->setAnchorPoint(0, 0);
    box->setPosition(listLeft, size.height - height - gap);
    addChild(box);
    text->setAnchorPoint(0, 1);
    text->setPosition(textMargin, height - gap);
    box->addChild(text);
    m_state->setAnchorPoint(0, 0.5f);
    m_state->setPosition(textMargin, gap + stateHeight / 2);
    box->addChild(m_state);
    // With a size of 800 and a box of 152, the list is 800 - 152 - 16 - 12 = 620 high. It ends at
    // 632, and the box begins 8 above it at 640.
    m_list = BuildScrollView::create({ listWidth, size.height - height - 2 * gap - margin }, {}, this, 6, {}, 4);
    m_list->setPosition(listLeft, margin);
    addChild(m_list);
    flashAwardPage();
    return true;
}

void TournamentRewards::flashAwardPage()
{
    bool takesPart = tournament().getSelfChallengerId() != 0;
    bool isFinished = tournament().checkIfTheTournamentFinalMatchIsFinished();
    // There are three cases: a player who doesn't take part is told so in red, one who does sees
    // that matches are going on, and after the final the line is empty.
    m_state->setString(takesPart && isFinished ? "" : Global::translate(takesPart ? "matching" : "not_join_match"));
    m_state->setColor(takesPart ? Color3 { 255, 255, 255 } : Global::globalRed);
    m_list->reset(rewardTypes(), this);
}

Ref<Node> TournamentRewards::createInfoNode(Object* item)
{
    int type = static_cast<int>(as<Integer>(item)->value);
    auto row = ActivityRow::create(Global::translate("crossServer_award_name_" + std::to_string(type)), *tournament().getRewards(type));
    int status = statusOf(type);
    // The handler tells the server which of the two kinds to claim: true for the rank reward,
    // false for the bet reward.
    if (status == Tournament::Claimable)
        row->offerClaim([type](Object*) { make<CrossServerTournamentHandler>()->claimReward(type != Tournament::BetReward); });
    else if (status == Tournament::Claimed)
        row->tellTaken();
    return row;
}

void TournamentRewards::change(Object*, int code)
{
    switch (code) {
    case CrossServerTournamentPort::eventRewardStatuses:
    case CrossServerTournamentPort::eventRewards:
    case CrossServerTournamentPort::eventMatchInfos: // the final may be over now
    case CrossServerTournamentPort::eventReplaced:
    case LoginHandle::eventPlayerReplaced:
        flashAwardPage();
    }
}

void TournamentRewards::changeI(Object*, int code, int isForRank)
{
    if (code != CrossServerTournamentHandler::eventRewardClaimed)
        return;
    // Only the kind of reward comes with the event, so the rank type is looked up again.
    int type = isForRank ? tournament().getTheRankRewardTypeAvailable() : Tournament::BetReward;
    if (const std::vector<AwardObj>* rewards = tournament().getRewards(type))
        AwardPane::showPictures(*rewards);
    // Runs even if there were no pictures to show, so that the row's button follows the new
    // status.
    flashAwardPage();
}
