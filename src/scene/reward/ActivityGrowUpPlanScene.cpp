/*
 * Runs the page where a player buys the growth plan and claims its rewards, with one tab for level
 * steps and one for steps in the number of buyers. The overloads of waits decide what can be
 * claimed; the rows, the marks on the tabs and isHaveGrowUpPlanAward ask them, so they agree.
 * State comes from the player's GrowUpActivity. Taps send requests through PlayerHandler, and
 * events of the plan reach change, which calls flush to redraw.
 */
#include "scene/reward/ActivityGrowUpPlanScene.h"

#include "common/OpeningLevels.h"
#include "dialogs/TipPanel.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "game/activity/GrowUpActivity.h"
#include "game/core/Tell.h"
#include "game/main/PlayerHandler.h"
#include "game/main/PlayerPushes.h"
#include "sample/Factories.h"
#include "sample/prop/AwardObjBag.h"
#include "sample/role/Player.h"
#include "scene/activity/ActivityRow.h"
#include "scene/building/SpeedUp.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Text = 1, Price, Buttons, Caption, GemIcon }; // nodes of growUpPlan_node.ccbi
enum Button { Buy = 1, Rules };

GrowUpActivity& plan() { return *Global::player->getGrowUpPlan(); }

// A level step needs a player who has joined, has reached the level and hasn't taken the award.
bool waits(const GrowUpActivtyLevelElement& step)
{
    return plan().getIsJoin() && !plan().getLevelAwardFlag(step.level) && Global::player->getLevel() >= step.level;
}

// Joining isn't needed here, but the player's level counts as well as the number of buyers. The
// award flags are looked up by buyerCount, so that number identifies the step.
bool waits(const GrowUpActivtyNumElement& step)
{
    return !plan().getNumAwardFlag(step.buyerCount) && plan().getCurrentNum() >= step.buyerCount
        && Global::player->getLevel() >= step.level;
}

template <class Step> bool waitsIn(const std::vector<Ref<Step>>& steps)
{
    return std::ranges::any_of(steps, [](const Ref<Step>& step) { return waits(*step); });
}

std::vector<AwardObj> awardsOf(int bag)
{
    // A bag without a sample gives a row without awards.
    auto* awards = PropFactory::instance()->getSample<AwardObjBag>(bag);
    return awards ? awards->getAwardArray() : std::vector<AwardObj> {};
}

} // namespace

bool ActivityGrowUpPlanScene::isHaveGrowUpPlanAward()
{
    return waitsIn(GrowUpActivity::growUpLevelArray) || waitsIn(GrowUpActivity::growUpNumArray);
}

bool ActivityGrowUpPlanScene::init(Size size)
{
    if (!RewardPage::init(size))
        return false;
    m_level = Global::player->getLevel();
    m_panel = LayoutReader::read("growUpPlan_node.ccbi").root;
    m_panel->setPosition(0, size.height - m_panel->getContentSize().height);
    setLabel(*m_panel, Price, std::to_string(GrowUpActivity::costGemToJoin));
    m_panel->getChildByPath<MenuItem>({ Buttons, Buy })->setHandler([](Object*) { buyGrowUpPlan(); });
    m_panel->getChildByPath<MenuItem>({ Buttons, Rules })->setHandler([](Object*) {
        createDescribeInfo("support_center_grow_up_tip3", "support_center_grow_up");
    });
    addChild(m_panel);
    // Gives a function that builds a tab's list when SubPages asks for it. It keeps its own copy
    // of the steps, as it outlives init, and stores the list in m_lists so that flush can refill
    // it.
    auto page = [this](Tab tab, const ListItems& steps) {
        return [this, tab, steps](Size place) -> Ref<Node> {
            m_lists[tab] = BuildScrollView::create(place, steps, this, 6, {}, 4);
            ActivityRow::scrollToClaim(*m_lists[tab]);
            return m_lists[tab];
        };
    };
    m_pages = SubPages::create({ size.width, m_panel->getPositionY() - gap },
        { { "support_center_grow_up_funds", page(Levels, GrowUpActivity::growUpLevelArray) },
            { "support_center_all_award", page(Everybody, GrowUpActivity::growUpNumArray) } });
    addChild(m_pages);
    flushBuyPlanMenu();
    flushTheExclamationIcon();
    return true;
}

void ActivityGrowUpPlanScene::flush()
{
    // The level is stored before the lists are reset, because makeLevelStep shows m_level.
    m_level = Global::player->getLevel();
    if (m_lists[Levels])
        m_lists[Levels]->reset(GrowUpActivity::growUpLevelArray, this);
    if (m_lists[Everybody])
        m_lists[Everybody]->reset(GrowUpActivity::growUpNumArray, this);
    flushBuyPlanMenu();
    flushTheExclamationIcon();
}

void ActivityGrowUpPlanScene::change(Object* source, int code)
{
    const bool isOfPlan = code == PlayerPushes::eventGrowthPlan || code == PlayerHandler::eventPlanLevelTaken
        || code == PlayerHandler::eventPlanNumberTaken;
    // A change of the player matters here when it moved the level: with rows showing 24 and a
    // player now at 25 the page is redrawn; at an unchanged level the event goes to RewardPage.
    const bool hasRisen = code == Player::eventChanged && Global::player->getLevel() != m_level;
    if (isOfPlan || hasRisen)
        flush();
    else
        RewardPage::change(source, code);
}

void ActivityGrowUpPlanScene::flushBuyPlanMenu()
{
    const bool hasJoined = plan().getIsJoin();
    m_panel->getChildByPath<MenuItem>({ Buttons, Buy })->setEnabled(!hasJoined);
    m_panel->getChildByTag(Price)->setVisible(!hasJoined);
    m_panel->getChildByTag(GemIcon)->setVisible(!hasJoined);
    setLabel(*m_panel, Caption, Global::translate(hasJoined ? "activity_recruit_have_buy" : "player_info_shopping"));
}

void ActivityGrowUpPlanScene::flushTheExclamationIcon()
{
    m_pages->showMark(Levels, waitsIn(GrowUpActivity::growUpLevelArray));
    m_pages->showMark(Everybody, waitsIn(GrowUpActivity::growUpNumArray));
}

void ActivityGrowUpPlanScene::buyGrowUpPlan()
{
    // The last level itself still allows the purchase; one level above it the player gets the
    // dialog and isn't asked for gems.
    if (Global::player->getLevel() > OpeningLevels::lastForGrowthPlan)
        return showDialog("support_center_grow_up_buy_tip2", OpeningLevels::lastForGrowthPlan);
    SpeedUp::askForGems(GrowUpActivity::costGemToJoin, "support_center_grow_up_buy_tip", "confirm", SpeedUp::NoKind,
        [] { make<PlayerHandler>()->joinGrowUp(); });
}

Ref<Node> ActivityGrowUpPlanScene::createInfoNode(Object* item)
{
    // Whatever isn't a level step is taken for a number step, so a third kind of step needs its
    // own test before the cast.
    if (auto* step = as<GrowUpActivtyLevelElement>(item))
        return makeLevelStep(*step);
    return makeNumberStep(*static_cast<GrowUpActivtyNumElement*>(item));
}

Ref<Node> ActivityGrowUpPlanScene::makeLevelStep(const GrowUpActivtyLevelElement& step) const
{
    auto row = ActivityRow::create(Global::translate("support_center_Lv_limit", step.level), awardsOf(step.awardSid));
    row->setProgress(m_level, step.level);
    if (plan().getLevelAwardFlag(step.level))
        row->tellTaken();
    else
        row->offerClaim([level = step.level](Object*) { make<PlayerHandler>()->getGrowUpLevelAward(level); }, waits(step));
    return row;
}

Ref<Node> ActivityGrowUpPlanScene::makeNumberStep(const GrowUpActivtyNumElement& step) const
{
    auto row = ActivityRow::create(Global::translate("support_center_Num_limit1", step.buyerCount, step.level), awardsOf(step.awardSid));
    // The progress counts buyers alone. With 500 of 500 buyers it is complete, yet the claim still
    // waits for the player to reach step.level.
    row->setProgress(plan().getCurrentNum(), step.buyerCount);
    if (plan().getNumAwardFlag(step.buyerCount))
        row->tellTaken();
    else
        row->offerClaim([count = step.buyerCount](Object*) { make<PlayerHandler>()->getGrowUpNumAward(count); }, waits(step));
    return row;
}
