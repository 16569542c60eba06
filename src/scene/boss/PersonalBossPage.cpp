/*
 * Draws the player's current boss from the data manager and sends his orders about it to the
 * server. The page keeps no copy of the boss: boss() looks it up at each use, and init, a change
 * event or the end of a replay leads to flush, which redraws everything. A tick each second then
 * refreshes just what depends on the clock, namely the countdowns and the choice between the two
 * attack buttons. Presses go through handlers that first check that a boss exists, and end in
 * PersonalBossHandler requests that carry the boss's id.
 */
#include "scene/boss/PersonalBossPage.h"

#include "client/ClientHelpers.h"
#include "decor/GraySprite.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/battle/FightManager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/core/Tell.h"
#include "game/social/AskingFriends.h"
#include "kit/str_kit.h"
#include "scene/battle/FightScene.h"
#include "scene/building/SpeedUp.h"
#include "scene/campaign/ChestTip.h"
#include "scene/campaign/ModeInfo.h"
#include "ui/PressedPicture.h"
#include "ui/PulseLight.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of personalBossScene.ccbi
enum Part { Sea = 1, Boxes, Controls };

// Nodes of Sea in personalBossScene.ccbi
constexpr int levelLabel = 1, endLabel = 2, beast = 10, bloodPanel = 12, deadLabel = 13, rewardMenu = 14;
constexpr int claimButton = 2; // node of rewardMenu
constexpr int claimCaption = 9; // node of claimButton
constexpr int wreck = 9, bossMenu = 3; // nodes of beast
constexpr int bloodGround = 5, bloodLabel = 6; // nodes of bloodPanel

// Nodes of Boxes. The first chest has firstLight and firstThreshold; those of the other chests follow.
constexpr int boxMenu = 2, firstLight = 3, firstThreshold = 11, damageLabel = 7;

// Nodes of Controls
constexpr int buttons = 1, helpLabel = 4, attackLabel = 5, calmLabel = 6;
enum Button { Help = 1, Attack, SpeedUpAttack };

constexpr int redrawSoon = 10; // the bar blinks once the boss has no more than this percentage of its life
constexpr int blinking = 100; // tag of the action that lets the bar blink

// Goes negative once the time has passed, so callers either clamp the result or compare it with 0.
int secondsUntil(int time) { return time - client::currentRectifiedTimeSeconds(); }
// Formats a percentage so that a wounded boss never shows 100%, and a living one never 0%.
std::string percent(float value)
{
    // Only values strictly between 0 and 100 are clamped: 0.004 shows as 0.01% and 99.996 as
    // 99.99%, which "%.2f" alone would round to 0.00% and 100.00%. Exactly 0 and exactly 100 pass
    // unchanged.
    constexpr float least = 0.01f;
    bool isPart = value > 0 && value < 100;
    return formatText("%.2f%%", static_cast<double>(isPart ? std::clamp(value, least, 100 - least) : value));
}

// Repeats a motion to both sides and back, like a pendulum.
template <class Move> ActionRef swing(Move move)
{
    // The four steps add up to zero: out to one side, back, out to the other side, back. Therefore
    // the endless repetition doesn't drift. The motion slows down towards each far end and gathers
    // speed on the way back to the middle.
    return repeatForever(sequence(easeSineOut(move(1)), easeSineIn(move(-1)), easeSineOut(move(-1)), easeSineIn(move(1))));
}

void sway(Node* node)
{
    // One full swing takes 4 * 1.2 = 4.8 seconds here and 4 * 1.7 = 6.8 seconds for the rotation,
    // so the two fall out of step and the motion doesn't look mechanical.
    node->runAction(swing([](float way) { return moveBy(1.2f, { 0, 6 * way }); }));
    node->runAction(swing([](float way) { return rotateBy(1.7f, 1.4f * way, 1.4f * way); }));
}

} // namespace

// May be null. The pointer is fetched anew at each use instead of being kept, because the manager
// can replace or drop its boss between two events.
PersonalBossInfo* PersonalBossPage::boss() { return PersonalBossDataManager::instance().theBossInfo.get(); }

// The layout and the blood bar must exist before flush, which writes to both.
bool PersonalBossPage::init()
{
    constexpr float barScale = 500.f / 300;
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("personalBossScene.ccbi", this).root;
    addChild(m_root);
    Node* panel = m_root->getChildByPath({ Sea, bloodPanel });
    m_blood = ProgressBar::createWithSpriteFrameName("jindu_ty_2.png");
    m_blood->setScaleX(barScale);
    m_blood->setPosition(panel->getChildByTag(bloodGround)->getPosition());
    panel->addChild(m_blood, 1);
    for (int button : { Help, Attack, SpeedUpAttack })
        m_root->getChildByPath<MenuItemSprite>({ Controls, buttons, button })
            ->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_40.png"));
    m_root->getChildByPath<MenuItemSprite>({ Sea, rewardMenu, claimButton })
        ->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    // Counts from 0, since the lights are numbered from firstLight on. Elsewhere on this page a
    // box number counts from 1.
    for (int box = 0; box < PersonalBossInfo::boxes; ++box)
        pulseLight(*m_root->getChildByPath<Sprite>({ Boxes, firstLight + box }), 0);
    sway(m_root->getChildByPath({ Sea, beast }));
    // Fills the page at once; the scheduled tick alone would leave the countdowns empty for the
    // first second.
    flush();
    schedule(&PersonalBossPage::tick, 1);
    return true;
}

MenuItem::Handler PersonalBossPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The buttons do nothing while there is no boss.
    auto with = [](auto act) {
        // The check runs at the moment of the press, not when the layout is read. Thanks to it
        // choiceAttack, choiceSpeedUp, showAwardBox and clickBoss may use boss() without a check
        // of their own.
        return [act](Object* item) {
            if (boss())
                act(item);
        };
    };
    // The chests share one handler and are told apart by their tags, which are the box numbers
    // from 1 on. Only showInfo goes without the check, as its text needs no boss.
    return handlerNamed(name,
        { { "choiceHelp", with([](Object*) {
               if (canAskFriends())
                   make<PersonalBossHandler>(boss()->getBossID())->requestHelp();
           }) },
            { "choiceAttack", with([this](Object*) { choiceAttack(); }) }, { "choiceSpeedUp", with([this](Object*) { choiceSpeedUp(); }) },
            { "getAward", with([](Object*) { make<PersonalBossHandler>(boss()->getBossID())->getKillBossAward(); }) },
            { "showAwardBox", with([this](Object* item) { showAwardBox(as<Node>(item)->getTag()); }) },
            { "clickBoss", with([this](Object*) { clickBoss(); }) },
            { "showInfo", [](Object*) { ModeInfo::show("personalboss_tips1_tittle", "personalboss_tips1_des"); } } });
}

// Without a boss the page keeps what it showed last. This can be called any number of times, since
// each part sets its state outright instead of toggling it.
void PersonalBossPage::flush()
{
    if (!boss())
        return;
    flushBlood(*boss());
    flushBoxes(*boss());
    flushHelp(*boss());
    // A dead boss takes away the whole group of buttons, whatever tick decides about the single
    // ones inside it; the calm label stands in their place.
    for (int part : { buttons, helpLabel, attackLabel })
        m_root->getChildByPath({ Controls, part })->setVisible(!boss()->getBossIsDead());
    m_root->getChildByPath({ Controls, calmLabel })->setVisible(boss()->getBossIsDead());
    tick();
}

void PersonalBossPage::flushBlood(const PersonalBossInfo& boss) const
{
    Node* sea = m_root->getChildByTag(Sea);
    bool isDead = boss.getBossIsDead();
    setLabel(*sea, levelLabel, Global::translate("personalboss_lv", boss.getBossLv()));
    sea->getChildByPath({ beast, wreck })->setVisible(isDead);
    sea->getChildByPath({ beast, bossMenu })->setVisible(!isDead);
    sea->getChildByTag(bloodPanel)->setVisible(!isDead);
    setLabel(*sea, { bloodPanel, bloodLabel }, percent(boss.getRemainBlood()));
    m_blood->setPercentage(boss.getRemainBlood());
    // The old blinking has to stop first, or each redraw would add another one. Since it may stop
    // halfway through a fade, the opacity is set back to full as well.
    m_blood->stopActionByTag(blinking);
    m_blood->setOpacity(255);
    // The limit is included, so a boss with exactly 10% left blinks and one with 10.01% doesn't.
    if (boss.getRemainBlood() <= redrawSoon && !isDead) {
        auto blink = repeatForever(sequence(fadeTo(0.5f, 90), fadeTo(0.5f, 255)));
        blink->setTag(blinking);
        m_blood->runAction(blink);
    }
    auto* sunk = sea->getChildByTag<Label>(deadLabel);
    sunk->setVisible(isDead);
    sunk->setString(Global::translate("personalboss_sunk"));
    // The reward for the kill is offered only to the owner of the boss, not to friends who helped.
    // Once claimed, the button stays visible but is disabled and gets another caption.
    sea->getChildByTag(rewardMenu)->setVisible(isDead && boss.getIsMineBoss());
    sea->getChildByPath<MenuItem>({ rewardMenu, claimButton })->setEnabled(!boss.getIsGetKillReward());
    setLabel(
        *sea, { rewardMenu, claimButton, claimCaption }, Global::translate(boss.getIsGetKillReward() ? "dailyScene_Button" : "getAward"));
}

void PersonalBossPage::flushBoxes(const PersonalBossInfo& boss) const
{
    Node* panel = m_root->getChildByTag(Boxes);
    setLabel(*panel, damageLabel, Global::translate("personalboss_hurt", percent(boss.getHurtValue())));
    for (int box = 1; box <= PersonalBossInfo::boxes; ++box) {
        // Taken comes before open: a chest that has been emptied shows the "unvisible" picture
        // even though its threshold is reached. The light shines only for a chest that is open and
        // still full.
        bool isReady = !boss.isBoxTaken(box) && boss.isBoxOpen(box);
        std::string kind = boss.isBoxTaken(box) ? "chest_unvisible_" : isReady ? "chest_activity_" : "chest_lock_";
        // Pictures and nodes count from 0 and boxes from 1. Box 2, when ready, uses
        // chest_activity_1.png, the light 3 + 2 - 1 = 4 and the threshold label 11 + 2 - 1 = 12.
        const std::string picture = kind + std::to_string(box - 1) + ".png";
        auto* button = panel->getChildByPath<MenuItemSprite>({ boxMenu, box });
        button->setNormalImage(Sprite::createWithSpriteFrameName(picture));
        button->setSelectedImage(pressedPicture(picture, 166));
        panel->getChildByTag(firstLight + box - 1)->setVisible(isReady);
        setLabel(*panel, firstThreshold + box - 1, Global::translate("personalboss_hurt_award", boss.getBox(box).threshold));
    }
}

// Only the owner can call for help, and only until he has done so. For a friend's boss the button
// vanishes and the label tells the help count and its limit instead.
void PersonalBossPage::flushHelp(const PersonalBossInfo& boss) const
{
    const auto& manager = PersonalBossDataManager::instance();
    Node* controls = m_root->getChildByTag(Controls);
    auto* help = controls->getChildByPath<MenuItem>({ buttons, Help });
    help->setVisible(boss.getIsMineBoss());
    help->setEnabled(!boss.getIsRequestHelp());
    setLabel(*controls, helpLabel,
        !boss.getIsMineBoss()         ? Global::translate("personalboss_have_cnt", manager.getHelpCnt(), manager.getHelpCntLimit())
            : boss.getIsRequestHelp() ? Global::translate("personalboss_have_request")
                                      : Global::translate("personalboss_request"));
}

void PersonalBossPage::tick()
{
    PersonalBossInfo* shown = boss();
    if (!shown)
        return;
    // Clamped, so that a boss past its end time shows zero until it is replaced or the screen
    // closes.
    setLabel(*m_root, { Sea, endLabel },
        Global::translate(shown->getBossIsDead() ? "personalboss_wreckTime" : "personalboss_endTime",
            str_kit::getTimeString(std::max(secondsUntil(shown->getEndTime()), 0))));
    // Exactly one of the two attack buttons is visible: at 0 seconds or less the plain attack,
    // from 1 second on the one that skips the wait.
    int wait = secondsUntil(shown->getNextAttackTime());
    Node* controls = m_root->getChildByTag(Controls);
    controls->getChildByPath({ buttons, Attack })->setVisible(wait <= 0);
    controls->getChildByPath({ buttons, SpeedUpAttack })->setVisible(wait > 0);
    setLabel(*controls, attackLabel,
        wait > 0 ? Global::translate("personalboss_next_attack", str_kit::getTimeString(wait))
                 : Global::translate(shown->getFleetArray().empty() ? "personalboss_no_fleet" : "personalboss_please_attack"));
}

// Needs a boss. The strike uses the fleet saved for it, so without one the player gets a hint and
// nothing is sent.
void PersonalBossPage::choiceAttack() const
{
    if (boss()->getFleetArray().empty())
        return showDialog("challenge_scene_tip");
    make<PersonalBossHandler>(boss()->getBossID())->Attack();
}

void PersonalBossPage::choiceSpeedUp() const
{
    // Looks the boss up by its id at each call, because it may die or give way to another while
    // the dialog is open. In both cases the wait counts as 0.
    auto wait = [id = boss()->getBossID()] {
        const PersonalBossInfo* attacked = boss();
        return attacked && attacked->getBossID() == id && !attacked->getBossIsDead() ? secondsUntil(attacked->getNextAttackTime()) : 0;
    };
    // With no wait left there is nothing to skip, so this becomes a plain attack. An empty fleet
    // goes the same way to get the hint there.
    if (boss()->getFleetArray().empty() || wait() <= 0)
        return choiceAttack();
    SpeedUp::askToSkip(wait, "personalboss_speedUp_tips", "confirm", SpeedUp::NoKind,
        [id = boss()->getBossID()] { make<PersonalBossHandler>(id)->speedUpAttack(); });
}

// The box number counts from 1, as in flushBoxes. The id is captured by value, so a claim made
// from the tip names the boss for which the tip was opened.
void PersonalBossPage::showAwardBox(int box) const
{
    const PersonalBossInfo::Box& content = boss()->getBox(box);
    ChestTip tip { Global::translate("personalboss_chest_des", content.threshold), content.bag, boss()->isBoxTaken(box),
        boss()->isBoxOpen(box), "personalboss_chest" };
    tip.show([id = boss()->getBossID(), box] { make<PersonalBossHandler>(id)->getHurtBoxAward(box); });
}

// Passes no action to show, unlike showAwardBox: this tip only tells what the kill brings, and the
// claim has its own button.
void PersonalBossPage::clickBoss() const
{
    ChestTip { .text = Global::translate("personalboss_kill_des"), .bag = boss()->getKillBossAwardBagSid(), .title = "personalboss_title" }
        .show();
}

void PersonalBossPage::change(Object*, int code)
{
    // A change that arrives during the replay is skipped, not stored. Nothing is lost, because the
    // closing event calls flush, which reads the boss as it is by then.
    if (code == FightScene::eventClosed || (code == PersonalBossDataManager::eventChanged && !FightManager::isShowing()))
        flush(); // redraws the boss, but not before a strike's replay has ended
}
