/*
 * Lets the player sweep one point again and again and collects the rewards in a list on the same
 * screen. The kind of point, found by which sample type its sid has, decides the title, the rules,
 * the limits and what the second button does. Orders go out through Sweep or, for a reset, through
 * CampaignHandler. Results come back in changeO(), which fills the list, while change() and
 * changeI() redraw the counts when tickets, energy or other limits move.
 */
#include "scene/campaign/WipeOutScene.h"

#include "common/CampaignRules.h"
#include "common/ItemSid.h"
#include "decor/GraySprite.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerSystem.h"
#include "game/reward/DoubledRewards.h"
#include "sample/Factories.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/OfficerChallengePoint.h"
#include "sample/campaign/RuinsPoint.h"
#include "sample/campaign/TearPoint.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/building/SpeedUp.h"
#include "scene/campaign/EnergyLine.h"
#include "scene/campaign/Sweep.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of wipt_out_content.ccbi
constexpr int titleLabel = 1;
constexpr int buttonMenu = 2;
constexpr int single = 1;
constexpr int several = 2;
constexpr int singleLabel = 3;
constexpr int severalLabel = 4;
constexpr int doubledLabel = 5;
constexpr int rulesLabel = 6; // shown until there are rewards
constexpr int ticketLabel = 12;
constexpr int stateLabel = 13;
constexpr float below = 190;
constexpr float above = 84;

// Null if the sid belongs to another kind of point, so the result also serves as a test of the
// kind.
template <class Point> const Point* pointOf(int sid) { return CheckPointFactory::instance()->getSample<Point>(sid); }

const char* titleOf(int point)
{
    return pointOf<EQChallengePoint>(point)     ? "eqchapter_wipeOut_title"
        : pointOf<OfficerChallengePoint>(point) ? "officer_wipeOut_title"
                                                : "chapter_wipeOut_title";
}

// Never negative, even if the count has passed the limit.
int duelsLeft() { return std::max(OfficerSystem::challengeLimitCount - OfficerSystem::instance().getOfficerChallengeCurrentCount(), 0); }

} // namespace

void WipeOutScene::open(int point)
{
    // These points are swept once, without a screen of their own.
    if (pointOf<TearPoint>(point) || pointOf<RuinsPoint>(point))
        return Sweep::ask(point, 1);
    createNode<WipeOutScene>(point)->slideIn();
}

bool WipeOutScene::init(int point)
{
    if (!SlidingScreen::init("wipt_out_content.ccbi"))
        return false;
    // Set before flashScene() below, which chooses what to show by the kind of this point.
    m_point = point;
    setLabel(*m_root, titleLabel, Global::translate(titleOf(point)));
    setLabel(*m_root, singleLabel, Global::translate("wipeOut"));
    for (int button : { single, several })
        m_root->getChildByPath<MenuItemSprite>({ buttonMenu, button })
            ->setDisabledImage(GraySprite::createWithSpriteFrameName(button == single ? "ty_40.png" : "ty_38.png"));
    // Fills what the margins leave: a screen 960 high gives 960 - 190 - 84 = 686. The list must
    // exist before flashScene(), which asks whether it is empty.
    m_list = SweepList::create({ 590, getContentSize().height - below - above });
    m_list->setPosition(25, below);
    m_root->addChild(m_list);
    flashScene();
    return true;
}

MenuItem::Handler WipeOutScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &WipeOutScene::close } }, { "wipeOut", [this](Object*) { Sweep::ask(m_point, 1); } },
            { "mulWipeOut", { this, &WipeOutScene::mulWipeOut } }, { "showInfo", [this](Object*) { PromptDialogLayer::tell(rules()); } } });
}

int WipeOutScene::mostTimes() const
{
    if (pointOf<OfficerChallengePoint>(m_point))
        return duelsLeft();
    int energy = Global::player->getEnergy();
    // Without energy the full number is offered rather than 0, so that for a point that costs
    // energy Sweep::ask() finds too little and offers to buy some.
    return energy > 0 ? std::min(energy, CampaignRules::mostSweeps) : CampaignRules::mostSweeps;
}

void WipeOutScene::flashScene()
{
    auto* one = m_root->getChildByPath<MenuItem>({ buttonMenu, single });
    auto* more = m_root->getChildByPath<MenuItem>({ buttonMenu, several });
    auto* moreText = m_root->getChildByTag<Label>(severalLabel);
    auto* state = m_root->getChildByTag<Label>(stateLabel);
    setLabel(*m_root, rulesLabel, m_list->isEmpty() ? rules() : "");
    // Officer points show no doublings, whatever number is left.
    int doubled = pointOf<OfficerChallengePoint>(m_point) ? 0 : doubledBattles();
    setLabel(*m_root, doubledLabel, doubled > 0 ? Global::translate("spy_wipeout_times_fight", doubled) : "");
    setLabel(*m_root, ticketLabel, Global::translate("wipe_out_prop_count", Global::player->getPropNum(ItemSid::sweepOrder)));
    if (pointOf<OfficerChallengePoint>(m_point)) {
        one->setEnabled(duelsLeft() > 0);
        more->setEnabled(duelsLeft() > 0);
        // With no duels left the label still says 1, as the button is disabled anyway.
        moreText->setString(Global::translate("mul_wipe_out", std::max(duelsLeft(), 1)));
        state->setString(Global::translate("alliance_challenge_fight_num", OfficerSystem::instance().getOfficerChallengeCurrentCount(),
            OfficerSystem::challengeLimitCount));
        return;
    }
    if (!pointOf<EQChallengePoint>(m_point)) {
        moreText->setString(Global::translate("mul_wipe_out", mostTimes()));
        return showEnergy(*state);
    }
    const EQChallengePoint& record = *Global::player->getEQChapterPoint(m_point);
    // Here the second button buys new attempts, so the two are never enabled together. At 2 of 3
    // attempts only the sweep works; at 3 of 3 with 1 of 2 resets used, only the reset does; once
    // both are used up, neither.
    bool isUsedUp = record.getChallengeCount() >= record.getLimitCount();
    one->setEnabled(!isUsedUp);
    more->setEnabled(isUsedUp && record.getResetCount() < record.getResetLimitCount());
    moreText->setString(Global::translate("player_info_clear_skill"));
    state->setString(Global::translate("alliance_challenge_fight_num", record.getChallengeCount(), record.getLimitCount()));
}

void WipeOutScene::mulWipeOut()
{
    // Follows the label set in flashScene(): a reset for an EQChallengePoint, several sweeps for
    // the other kinds.
    if (!pointOf<EQChallengePoint>(m_point))
        return Sweep::ask(m_point, mostTimes());
    EQChallengePoint& record = *Global::player->getEQChapterPoint(m_point);
    // The number of resets so far picks the price, so the first reset takes the entry at index 0.
    int price = Global::costAtIndex(record.getGemCost(), record.getResetCount());
    // The point is copied into the callback, which therefore doesn't need this screen when the
    // player agrees.
    SpeedUp::askForGems(price, "equipmentChapter_reset_prompt", "player_info_clear_skill", SpeedUp::NoKind,
        [point = m_point] { make<CampaignHandler>()->resetPoint(point); });
}

std::string WipeOutScene::rules() const
{
    return Global::translate(pointOf<EQChallengePoint>(m_point) ? "wipe_out_rule2_des"
            : pointOf<OfficerChallengePoint>(m_point)           ? "officer_wipeOut_rule"
                                                                : "wipe_out_rule_des");
}

void WipeOutScene::change(Object*, int code)
{
    if (code == CampaignHandler::eventSwept || code == PlayerPushes::eventBag || code == PlayerPushes::eventEnergy
        || code == Player::eventServices || code == OfficerSystem::eventState || code == LoginHandle::eventPlayerReplaced)
        flashScene();
}

void WipeOutScene::changeI(Object*, int code, int)
{
    // This energy event comes with a value and so arrives here, apart from
    // PlayerPushes::eventEnergy in change(). The value isn't needed, as flashScene() reads the
    // energy from the player.
    if (code == Player::eventEnergy)
        flashScene();
}

void WipeOutScene::changeO(Object*, int code, Object* object)
{
    auto* result = as<SweepResult>(object);
    // Sweeps of other points are announced here too, and their rewards must not enter this list.
    if (code != CampaignHandler::eventSwept || !result || result->point != m_point)
        return;
    m_list->add(*result);
    // Drawn again after the list has grown, since the rules text goes away once there are rewards.
    flashScene();
}
