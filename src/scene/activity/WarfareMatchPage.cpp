/*
 * Shows the kinds of fights with the player's scores, and below the opened one its rewards.
 * Matches and rewards form one flat list, made by items() from the activity's current data and
 * from m_open. Each change, be it a tap, a new score or a login, goes through flush(), which
 * builds the rows again. Row pointers therefore don't outlast it, and toggle() has to look for its
 * row anew.
 */
#include "scene/activity/WarfareMatchPage.h"

#include "client/ClientHelpers.h"
#include "dialogs/TipPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/WarActivity.h"
#include "game/activity/WarfareHandler.h"
#include "game/login/LoginHandle.h"
#include "scene/activity/ActivityRow.h"
#include "scene/activity/WarfareScene.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace {

// Pictures of the kinds of fights, by match type
const char* const icons[] { "", "warfare_boss.png", "alliance_boss.png", "activity_challenge.png", "warfare_equipment.png" };
// This is 5, with the empty entry for type 0 included. Loops start at 1 and thus cover the types 1
// to 4.
constexpr int types = static_cast<int>(std::size(icons));

// Null if the activity is gone or doesn't have a match of this type, so callers have to check.
MilitaryMatchInfo* matchOf(int type)
{
    const auto* race = ActivityManager::find<WarActivity>();
    return race ? race->getOneMatchInfoWithMatchType(type) : nullptr;
}

} // namespace

bool WarfareMatchPage::init(Size size)
{
    constexpr float gap = 10;
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    const float left = (size.width - listWidth) / 2;
    Ref<Node> head = WarfareScene::createHead("warfareHomeDescribe");
    head->setPosition(left, size.height - head->getContentSize().height);
    addChild(head);
    // With the head at 500 the list is 480 high and stands at 10, which leaves a gap of 10 above
    // and below.
    m_list
        = BuildScrollView::create({ listWidth, head->getPositionY() - 2 * gap }, items(), this, 6, { this, &WarfareMatchPage::toggle }, 4);
    m_list->setPosition(left, gap);
    addChild(m_list);
    return true;
}

ListItems WarfareMatchPage::items() const
{
    ListItems items;
    for (int type = 1; type < types; ++type) {
        MilitaryMatchInfo* match = matchOf(type);
        if (!match)
            continue;
        items.emplace_back(match);
        // The rewards follow directly after their match. If m_open is 0 no match is open, since
        // types begin at 1.
        if (type == m_open)
            for (const auto& [number, step] : match->getTheRewardInfoDict())
                items.emplace_back(step);
    }
    return items;
}

void WarfareMatchPage::flush() { m_list->reset(items(), this, { this, &WarfareMatchPage::toggle }); }

// Shows or hides a match's rewards. The tapped row stays under the finger, even if rows above it vanish.
void WarfareMatchPage::toggle(Object* tapped)
{
    // The tapped item lies two levels below the row, and it is the row that carries the match.
    const Node* row = as<Node>(tapped)->getParent()->getParent();
    // Holds the match while the rows, and perhaps the activity's data, are replaced.
    const Ref<MilitaryMatchInfo> match(row->getUserObject<MilitaryMatchInfo>());
    ScrollView& view = *m_list->getScrollView();
    // The row's height within the visible part, taken before flush() replaces the row.
    const float height = view.getContentOffset().y + row->getPositionY();
    m_open = m_open == match->getMatchType() ? 0 : match->getMatchType();
    flush();
    // Looks for the same match among the new rows and scrolls it back to its height. A row at 400
    // with an offset of -300 was seen at 100; if it now lies at 250, the offset becomes -150. The
    // clamp keeps the list from being scrolled past its ends.
    for (const Ref<Node>& now : m_list->getContainer()->getChildren())
        if (now->getUserObject<MilitaryMatchInfo>() == match.get())
            view.setContentOffset({ 0, std::clamp(height - now->getPositionY(), view.getMinContainerOffset().y, 0.f) });
}

void WarfareMatchPage::change(Object*, int code)
{
    if (code == WarActivity::eventScores || code == WarActivity::eventStepTaken || code == LoginHandle::eventPlayerReplaced)
        flush();
}

Ref<Node> WarfareMatchPage::createInfoNode(Object* item)
{
    // Both types come from the one list, so matches are picked out first and the rest are rewards.
    if (auto* match = as<MilitaryMatchInfo>(item))
        return makeMatch(*match);
    return makeStep(*static_cast<MilitaryMatchRewardInfo*>(item));
}

Ref<Node> WarfareMatchPage::makeMatch(MilitaryMatchInfo& match) const
{
    enum { Icon = 1, Name, Score, Arrow, Mark, Target, Buttons = 9 }; // nodes of warefaceItemNode.ccbi
    const int type = match.getMatchType();
    const int score = match.getCurrentScore();
    Ref<Node> row = LayoutReader::read("warefaceItemNode.ccbi").root;
    row->getChildByTag<Sprite>(Icon)->setSpriteFrame(icons[type]);
    const std::string name = Global::translate("warefaceType_" + std::to_string(type));
    setLabel(*row, Name, name);
    setLabel(*row, Score, Global::translate("warefaceMyScore", score));
    row->getChildByTag(Arrow)->setRotation(type == m_open ? 90 : 0);
    const auto steps = std::views::values(match.getTheRewardInfoDict());
    // The mark tells the player that a reward is waiting even while the match is closed.
    row->getChildByTag(Mark)->setVisible(
        std::ranges::any_of(steps, [](const auto& step) { return step->getStatus() == ClaimState::Claimable; }));
    // Finds the first step still out of reach, which takes the steps to be in rising order. With
    // steps at 100, 300 and 600 and a score of 300, this is 600, as an equal score has reached its
    // step.
    auto next = std::ranges::find_if(steps, [score](const auto& step) { return step->getScoreRequired() > score; });
    auto* target = row->getChildByTag<Label>(Target);
    // Tested before the end of the activity, so a player who has reached every step sees that even
    // after time has run out.
    if (next == steps.end()) {
        target->setString(Global::translate("wareface_curtarget2"));
        target->setColor(Global::globalGreen);
    } else if (ActivityManager::find<WarActivity>()->getEndTime() <= client::currentRectifiedTimeSeconds())
        target->setString(Global::translate("Promotions_End"));
    else
        target->setString(Global::translate("wareface_curtarget1", (*next)->getScoreRequired(), score));
    // Name and text are copied, since the handler runs after this method has returned.
    row->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([name, text = match.getIntroduction()](Object*) {
        createDescribeInfo(text, name);
    });
    // toggle() reads the match back from here, both to know what was tapped and to find the row
    // again.
    row->setUserObject(&match);
    BuildScrollView::createMenuItem(row.get());
    return row;
}

Ref<Node> WarfareMatchPage::makeStep(const MilitaryMatchRewardInfo& step) const
{
    auto row
        = ActivityRow::create(Global::translate("warefaceStage_1", step.getStartRank(), step.getEndRank()), step.getTheRewardObjArray());
    // Rewards are listed only below the opened match, so m_open tells whose score counts here.
    const MilitaryMatchInfo* match = matchOf(m_open);
    row->setProgress(match ? match->getCurrentScore() : 0, step.getScoreRequired());
    if (step.getStatus() == MilitaryMatchRewardInfo::Claimed)
        row->tellTaken();
    // The button is shown but can't be tapped, so it needs no handler.
    if (step.getStatus() == MilitaryMatchRewardInfo::NotClaimable)
        row->offerClaim({}, false);
    // The type is copied because the player may have opened another match before an old handler
    // runs.
    if (step.getStatus() == MilitaryMatchRewardInfo::Claimable)
        row->offerClaim([match = m_open, type = step.getRewardType()](Object*) {
            make<WarfareHandler>()->sendGetMilitaryMatchRewardRequestToServerWithMatchType_RewardType(match, type);
        });
    return row;
}
