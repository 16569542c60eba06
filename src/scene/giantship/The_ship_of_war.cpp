/*
 * Runs the screen on which the player taps at a ship to sink it within a limited time. A challenge
 * starts with eventBegun: countDown creates m_challenge, and beginChallenge opens it when the
 * animation calls back. Then blows come from update and from ccTouchBegan, and both go through
 * show. At the end showFightResult reports and shows the result, and closeWinNode returns to the
 * lobby. m_isFighting covers this whole span, while a false m_isReported marks the part in which
 * blows count; m_challenge must exist then.
 */
#include "scene/giantship/The_ship_of_war.h"

#include "client/ClientHelpers.h"
#include "decor/GraySprite.h"
#include "dialogs/TipPanel.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"
#include "engine/touch/PressTime.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/The_ship_of_activity.h"
#include "game/giantship/The_ship_of_war_handler.h"
#include "game/login/LoginHandle.h"
#include "kit/random_kit.h"
#include "kit/str_kit.h"
#include "scene/ColoredText.h"
#include "scene/activity/PromotionPage.h"
#include "scene/giantship/The_ship_of_war_anima.h"
#include "scene/giantship/The_ship_of_war_begin.h"
#include "scene/giantship/The_ship_of_war_other.h"
#include "scene/giantship/The_ship_of_war_win.h"
#include "ui/BobbingMark.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr const char* battleSheet = "fight_effect1.plist"; // has the digits that show damage; too large to stay in memory

// Fleet stands for two nodes, with the tags 6 and 7, so 7 must not be given to another part.
enum Part { Status = 2, Lobby, Clock, Ship, Fleet, Clearance = 9, AwardMark, Surf }; // nodes of The_ship_of_war.ccbi
enum StatusPart { Hint = 1, EndTime, SideMenu, Gold = 6, Life = 8, Level, LifeText, LifeGround };
constexpr int lobbyMenu = 1, countLabel = 4, refillLabel = 5; // the lobby's menu and its two labels
constexpr int clockBar = 2, clockLabel = 3;
constexpr int clearanceText = 2;
constexpr int shakingTag = 1;

The_ship_of_war_player& player() { return The_ship_of_war_player::instance(); }

// Whether the fights against the ships are still on in `wait` seconds
bool canFight(int wait = 0)
{
    const auto* activity = ActivityManager::find<The_ship_of_activity>();
    return activity && activity->getEndTime() > client::currentRectifiedTimeSeconds() + wait;
}

std::string clockText(int seconds) { return formatText("%d/%d s", seconds, The_ship_of_war_data::length); }

// The ship's picture, which depends on the share of life that the ship has lost
const char* pictureOf(int damage, int mostLife)
{
    // Widened because damage * 100 would overflow 32 bits from 21,474,837 on. The division rounds
    // down: 309 of 1000 gives 30 and keeps the first picture, 310 gives 31 and takes the second.
    // mostLife must not be 0.
    const std::int64_t lost = std::int64_t { damage } * 100 / mostLife;
    return lost > 70 ? "big_ship_3.png" : lost > 30 ? "big_ship_2.png" : "big_ship_1.png";
}

// Sets the digits side by side with an overlap of 5: with pictures 30 wide they start at 0, 25 and
// 50. There are pictures for digits in mind only, so the number must not be negative.
Ref<Node> createNumber(int number)
{
    constexpr float overlap = 5;
    auto digits = Sprite::create();
    // Lets the digits fade together with their parent, on which playDamageTTF runs the fade.
    digits->setOpacityCascading(true);
    Size size;
    for (char digit : std::to_string(number)) {
        auto picture = Sprite::createWithSpriteFrameName(formatText("fight_number_%c.png", digit));
        picture->setAnchorPoint(0, 0.5f);
        picture->setPosition(size.width, 0);
        digits->addChild(picture);
        size = { size.width + picture->getContentSize().width - overlap, picture->getContentSize().height };
    }
    digits->setContentSize(size);
    return digits;
}

// Lets a node rise and sink with the swell. A whole wave takes four times `seconds`.
void sway(Node& node, float height, float seconds)
{
    // The four moves add up to zero, so the node doesn't drift: with a height of 5 it stands at 5,
    // 0, -5 and 0 again.
    node.runAction(repeatForever(sequence(easeSineOut(moveBy(seconds, { 0, height })), easeSineIn(moveBy(seconds, { 0, -height })),
        easeSineOut(moveBy(seconds, { 0, -height })), easeSineIn(moveBy(seconds, { 0, height })))));
}

} // namespace

bool The_ship_of_war::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("The_ship_of_war.ccbi", this).root;
    addChild(m_root);
    // Puts a bar where its ground lies in the layout, one level above it, so m_root must be read
    // before.
    auto addBar = [this](const char* picture, int panel, int ground) {
        auto bar = ProgressBar::createWithSpriteFrameName(picture);
        bar->setPosition(part({ panel, ground })->getPosition());
        part({ panel })->addChild(bar, 1);
        return bar;
    };
    m_life = addBar("big_ship_war_progress_hp.png", Status, Life);
    m_time = addBar("big_ship_war_progress_time.png", Clock, clockBar);
    m_coins = Node::create();
    m_root->addChild(m_coins, 5);
    // The layout's button gets its grey picture here; tick disables the button when no challenge
    // can be started.
    part<MenuItemSprite>({ Lobby, lobbyMenu, 1 })->setDisabledImage(GraySprite::createWithSpriteFrameName("menu_golden.png"));
    bobMark(part({ AwardMark }));
    sway(*part({ Ship }), 5, 1.6f);
    sway(*part({ Surf }), 3, 1.1f);
    for (int i = 0; i < 2; ++i)
        sway(*part({ Fleet + i }), 4, 1.2f + 0.3f * static_cast<float>(i));
    part({ Clock })->setVisible(false);
    flush();
    // tick renews the texts that depend on the time of day once a second, while update runs the
    // fight in every frame.
    schedule(&The_ship_of_war::tick, 1);
    scheduleUpdate();
    constexpr int beforeMenus = -130;
    // Gets touches ahead of the menus but doesn't swallow them, so the buttons still work.
    takeTouches(beforeMenus);
    setTouchSwallowing(false);
    return true;
}

MenuItem::Handler The_ship_of_war::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    auto open
        = [this](The_ship_of_war_other::Page page) { return [this, page](Object*) { The_ship_of_war_other::create(page)->slideIn(); }; };
    return handlerNamed(name,
        { { "challenge", [this](Object*) { createNode<The_ship_of_war_begin>()->show(*this); } },
            { "showInfo", [](Object*) { createDescribeInfo("bigshipwar_info1_text", "bigshipwar_info1_tittle"); } },
            { "showAward", open(The_ship_of_war_other::Rewards) }, { "showAbility", open(The_ship_of_war_other::Upgrades) } });
}

void The_ship_of_war::change(Object*, int code)
{
    switch (code) {
    case The_ship_of_war_player::eventBegun:
        return countDown();
    case The_ship_of_war_player::eventChanged:
        return flush();
    case The_ship_of_war_player::eventRefused:
        // Without a result on show there is nothing to take back.
        if (!m_result)
            return;
        m_result->leave();
        // The server has refused the result of the challenge, so the page asks for the progress that counts.
        return make<The_ship_of_war_handler>()->refresh();
    case LoginHandle::eventPlayerReplaced:
        make<The_ship_of_war_handler>()->refresh();
    }
}

void The_ship_of_war::countDown()
{
    // Set together with m_challenge before the flush, which then hides the lobby and takes level
    // and damage from the challenge. The challenge isn't begun yet: m_isReported stays true during
    // the animation, so neither taps nor update reach it.
    m_isFighting = true;
    m_challenge.emplace(player(), The_ship_of_war_skill::instance().chosen);
    m_time->setPercentage(100);
    setLabel(*m_root, { Clock, clockLabel }, clockText(The_ship_of_war_data::length));
    flush();
    addChild(The_ship_of_war_anima::create({ this, &The_ship_of_war::beginChallenge }), 100);
}

void The_ship_of_war::beginChallenge()
{
    m_challenge->begin();
    // Lets update and ccTouchBegan through, so it comes after begin().
    m_isReported = false;
    flush();
}

void The_ship_of_war::onEnter()
{
    // Loaded at each entry, since onExit removes the sheet; createNumber takes its digits from it.
    SpriteFrameCache::instance().addSheet(battleSheet);
    GameScreen::onEnter();
}

// A challenge that the player leaves is spent, so its result counts.
void The_ship_of_war::onExit()
{
    report();
    GameScreen::onExit();
    SpriteFrameCache::instance().removeSheet(battleSheet);
}

// Sends the result at most once for each challenge, whether the time runs out or the player leaves
// first. During the opening animation the flag is still set, so leaving then sends nothing. It is
// also set when nobody is logged in, and that result is dropped.
void The_ship_of_war::report()
{
    const bool isLoggedOut = LoginHandle::instance().getLoginAccount().empty(); // nobody would answer on the login screen
    if (!std::exchange(m_isReported, true) && !isLoggedOut)
        make<The_ship_of_war_handler>()->upChallengeData(*m_challenge);
}

void The_ship_of_war::update(float)
{
    if (m_isReported)
        return;
    // The automatic blows come first, so that the clock and the check for the end already include
    // this frame.
    show(m_challenge->autoClick());
    m_time->setPercentage(m_challenge->getTimeShare());
    setLabel(*m_root, { Clock, clockLabel }, clockText(m_challenge->getChallengeTime()));
    if (m_challenge->isOver())
        showFightResult();
}

void The_ship_of_war::showFightResult()
{
    // Comes first because it also sets m_isReported: from then on no tap and no frame can change
    // the challenge whose result is shown.
    report();
    m_result = The_ship_of_war_win::create(*m_challenge, { this, &The_ship_of_war::closeWinNode });
    m_result->show(*this);
}

void The_ship_of_war::closeWinNode()
{
    m_result = nullptr;
    // Must go before the flush, which otherwise would still show the ship of the challenge and not
    // that of the player's progress.
    m_challenge.reset();
    m_isFighting = false;
    // show compares the number of coins here with those of the challenge, so the next one must
    // start with none.
    m_coins->removeAllChildren();
    flush();
}

// The first tap always counts. 150 milliseconds after the last one, a tap counts if no finger is
// down, but not while another still is. The unsigned difference stays right when the clock wraps:
// from 4294967286 to 20 it is 30.
bool The_ship_of_war::isTooFast(std::uint32_t now) const
{
    constexpr std::uint32_t shortest = 70, withTwoFingers = 200; // shortest time between two taps that both count, in milliseconds
    return m_lastTap && now - *m_lastTap < (m_isFingerDown ? withTwoFingers : shortest);
}

bool The_ship_of_war::ccTouchBegan(Touch& touch)
{
    const Point place = m_root->toNode(touch.getLocation());
    // Taps above the position of the status panel are no shots.
    if (m_isReported || !isVisibleWithAncestors() || place.y > part({ Status })->getPositionY())
        return false;
    const std::uint32_t now = getPressTime();
    if (isTooFast(now))
        return false;
    // Only taps that count are remembered. With no finger down, after a tap at 0 ms one at 50 is
    // dropped, but one at 100 counts, as it is measured from 0.
    m_lastTap = now;
    m_isFingerDown = true;
    playHit(place);
    show(m_challenge->click());
    return true;
}

// Sets every part from the player's state and m_isFighting, so it can follow any change of either
// without knowing what has changed.
void The_ship_of_war::flush()
{
    const auto& state = player();
    setLabel(*m_root, { Status, Gold }, std::to_string(state.getGold()));
    part({ Lobby })->setVisible(!m_isFighting && !state.getClearance());
    part({ Clock })->setVisible(m_isFighting);
    part({ Status, SideMenu })->setVisible(!m_isFighting);
    part({ Status, Hint })->setVisible(m_isFighting);
    part({ AwardMark })->setVisible(!m_isFighting && state.hasClaimable());
    flushUI();
    flushClearance();
    // Writes the times and the count of fights now instead of up to a second later.
    tick();
}

void The_ship_of_war::flushUI()
{
    // During a challenge its own level and damage count, since the player's stored progress
    // doesn't show the blows of this fight.
    const int level = m_challenge ? m_challenge->getBossLv() : player().getBossLv();
    const int damage = m_challenge ? m_challenge->getBossNowDamage() : player().getBossNowDamage();
    const int most = The_ship_of_war_player::getBossMaxHP(level);
    // A level above the highest open one means that no ship is left. With 10 open and a level of
    // 11, the label shows 10, the life is 0 and the ship is hidden.
    const bool isLastSunk = level > player().getOpenMaxLv();
    // The last blow can do more damage than there is life, hence the lower bound.
    const int left = isLastSunk ? 0 : std::max(most - damage, 0);
    setLabel(*m_root, { Status, Level }, Global::translate("bigShipWar_level", std::min(level, player().getOpenMaxLv())));
    setLabel(*m_root, { Status, LifeText }, formatText("%d/%d", left, most));
    // Divides as float, since whole numbers would give 0 for any damaged ship: 600 of 800 gives
    // 75.
    m_life->setPercentage(static_cast<float>(left) / static_cast<float>(most) * 100);
    part<Sprite>({ Ship })->setSpriteFrame(pictureOf(damage, most));
    part({ Ship })->setVisible(!isLastSunk);
}

// Shows the empty sea when the player has sunk all ships.
void The_ship_of_war::flushClearance()
{
    // Waits for the end of the fight, so that the clearance text doesn't appear behind the clock
    // and the result.
    const bool isCleared = player().getClearance() && !m_isFighting;
    part({ Clearance })->setVisible(isCleared);
    for (int tag : { LifeGround, LifeText, Level })
        part({ Status, tag })->setVisible(!isCleared);
    // This bar was added in init and has no tag of its own, so the loop above doesn't reach it.
    m_life->setVisible(!isCleared);
    if (!isCleared)
        return;
    constexpr Color3 golden { 255, 203, 29 };
    setColoredText(*part({ Clearance, clearanceText }), 25,
        { { Global::translate("BigShipWar_clearAnce_1"), golden }, { std::to_string(player().getClearanceRank()), Global::globalGreen },
            { Global::translate("BigShipWar_clearAnce_2"), golden } });
}

std::string The_ship_of_war::timeText()
{
    const auto* promotion = EfficientPromotionsHandler::find(The_ship_of_activity::type);
    return promotion ? PromotionPage::timeText(*promotion, client::currentRectifiedTimeSeconds()) : Global::translate("Promotions_End");
}

void The_ship_of_war::tick()
{
    setLabel(*m_root, { Status, EndTime }, timeText());
    const auto& state = player();
    const int available = state.getAvailableChallengeTimes(), most = state.getMaxChallengeTimes();
    setLabel(*m_root, { Lobby, countLabel }, Global::translate("the_ship_of_war_fights_left", available, most));
    const int wait = state.getNextChallengeTimesTime();
    // Announces the next fight only if it comes before the activity ends: with 500 seconds left, a
    // wait of 600 isn't shown. The label with the count then moves up to make room.
    const bool refills = available < most && canFight(wait);
    part({ Lobby, refillLabel })->setVisible(refills);
    part({ Lobby, countLabel })->setPositionY(refills ? 64 : 50);
    setLabel(*m_root, { Lobby, refillLabel }, Global::translate("updating_next_challenge_times", str_kit::getTimeString(wait)));
    part<MenuItem>({ Lobby, lobbyMenu, 1 })->setEnabled(available > 0 && canFight());
}

void The_ship_of_war::show(const The_ship_of_war_data::Blows& blows)
{
    for (const auto& blow : blows) {
        playDamageTTF(blow);
        if (blow.sinks)
            playBossDeadEffect();
    }
    // update comes here in every frame, mostly without need for a redraw if no blow has fallen.
    if (blows.empty())
        return;
    flushUI();
    // Drops as many coins as are missing, so several earned at once all appear and none appears
    // twice. goldDropShow must add exactly one child on each call, or this loop wouldn't end.
    while (static_cast<int>(m_coins->getChildrenCount()) < m_challenge->getCoins())
        goldDropShow();
}

Point The_ship_of_war::shipsPlace() const { return part({ Ship })->getPosition(); }

void The_ship_of_war::playDamageTTF(const The_ship_of_war_data::Blow& blow)
{
    constexpr float rise = 160, spread = 150;
    Ref<Node> number = createNumber(blow.damage);
    number->setAnchorPoint(0.5f, 0.5f);
    // Scatters the numbers so that quick blows stay readable: a random 0 gives -75, and 99 gives
    // 73.5.
    const float side = (static_cast<float>(randomBelow(100)) / 100 - 0.5f) * spread;
    number->setPosition(shipsPlace() + Point { side, 40 });
    const float size = blow.isCritical ? 1.6f : blow.isExtra ? 0.85f : 1.1f;
    number->setScale(size * 0.5f);
    number->runAction(easeSineOut(moveBy(0.8f, { 0, rise })));
    // Springs from half size to a fifth above its final size and settles, then fades and removes
    // itself after 0.86 seconds, just after the rise has ended.
    number->runAction(sequence(scaleTo(0.08f, size * 1.2f), scaleTo(0.08f, size), delay(0.3f), fadeTo(0.4f, 0), removeSelf()));
    m_root->addChild(number, 20);
}

void The_ship_of_war::playHit(Point place)
{
    auto hit = Sprite::createWithSpriteFrameName("big_ship_hit.png");
    hit->setPosition(place);
    hit->setScale(0.3f);
    hit->setRotation(static_cast<float>(randomBelow(360)));
    hit->runAction(scaleTo(0.15f, 1));
    hit->runAction(sequence(delay(0.08f), fadeTo(0.15f, 0), removeSelf()));
    m_root->addChild(hit, 15);
    Node* ship = part({ Ship });
    // Ends only the last shake; the sway goes on. Since each shake ends at the absolute scale 1,
    // one that was cut short leaves the ship no smaller.
    ship->stopActionByTag(shakingTag);
    auto shake = sequence(scaleTo(0.03f, 0.95f), scaleTo(0.06f, 1));
    shake->setTag(shakingTag);
    ship->runAction(shake);
}

// Lets the sunk ship go down by the stern, while the next ship is already there.
void The_ship_of_war::playBossDeadEffect()
{
    const Point place = shipsPlace();
    auto wreck = Sprite::createWithSpriteFrameName("big_ship_3.png");
    wreck->setPosition(place);
    wreck->runAction(rotateBy(0.9f, -16));
    wreck->runAction(easeSineIn(moveBy(0.9f, { -30, -130 })));
    wreck->runAction(sequence(delay(0.4f), fadeTo(0.5f, 0), removeSelf()));
    // Lies on the level of the ship, so that it sinks among the same neighbours in the picture.
    m_root->addChild(wreck, part({ Ship })->getZOrder());
    for (int i = 0; i < 5; ++i) {
        auto burst = Sprite::createWithSpriteFrameName("big_ship_burst.png");
        burst->setPosition(
            place + Point { static_cast<float>(120 * (i - 2) + randomBelow(40)), static_cast<float>(randomBelow(110) - 50) });
        burst->setScale(0);
        burst->runAction(sequence(delay(0.08f * static_cast<float>(i)), easeSineOut(scaleTo(0.2f, 1.2f)), fadeTo(0.25f, 0), removeSelf()));
        m_root->addChild(burst, 16);
    }
    // The same node serves for every ship. It turns invisible at once and fades in after 0.35
    // seconds, while flushUI, which show calls afterwards, gives it the picture for the new state.
    auto* next = part<Sprite>({ Ship });
    next->setOpacity(0);
    next->runAction(sequence(delay(0.35f), fadeTo(0.3f, 255)));
}

void The_ship_of_war::goldDropShow()
{
    constexpr int left = 40, width = 560, bottom = 150, height = 110;
    // Picks a place with x from 40 to 599 and y from 150 to 259.
    const Point place { static_cast<float>(left + randomBelow(width)), static_cast<float>(bottom + randomBelow(height)) };
    auto coin = Sprite::createWithSpriteFrameName("big_ship_war_coin.png");
    coin->setScale(0.5f);
    coin->setPosition(shipsPlace());
    coin->runAction(rotateBy(0.5f, 360));
    // Flies in two halves over a point midway and 90 above the ship, so that the path looks like
    // an arc. Both halves together take the 0.5 seconds of the turn.
    coin->runAction(
        sequence(easeSineOut(moveTo(0.25f, { (shipsPlace().x + place.x) / 2, shipsPlace().y + 90 })), easeSineIn(moveTo(0.25f, place))));
    // The coin stays where it has landed until closeWinNode, because show counts the children.
    m_coins->addChild(coin);
}
