/*
 * Shows one tutorial step at a time over the running scene and reports back through callbacks.
 * show() only stores the step; update() waits out its delay, looks for its target every tenth of a
 * second and calls open() once a look finds the target at the place noted before. open() builds
 * the picture, and a tap leads through finish() to tapped(). A target that stays away makes the
 * step lost, which lost() reports, and found() follows if the target turns up after all. During
 * battles and modal dialogs the display gives way.
 */
#include "game/guide/GuideDisplay.h"

#include "decor/BalancedLines.h"
#include "decor/CCFades.h"
#include "decor/CCScrollMenu.h"
#include "decor/ScrollView.h"
#include "decor/TransMaker.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/OnTop.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "support/ColorSprite.h"
#include "ui/PressedPicture.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace engine;

namespace {

constexpr int touchPriority = -100000;
constexpr int usualDragThreshold = 5;
constexpr int outOfReach = 99999999;
constexpr float fadeTime = 0.3f;
constexpr float lookEvery = 0.1f;
// Seconds until a step counts as lost: the usual ones, and those after a card or a question that has opened in place of the target
constexpr float patience = 4;
constexpr float patienceAfterCard = 0.4f;

constexpr float textWidth = 600;
constexpr float margin = 20;
constexpr float leastDialogHeight = 120;
constexpr float headHeight = 240;
constexpr Point usualTextPlace { 30, 480 };
constexpr float lowTextPlace = 136;

} // namespace

Weak<GuideDisplay> GuideDisplay::onStage;

bool GuideDisplay::init(Callbacks callbacks)
{
    if (!GuideLayer::init())
        return false;
    for (const char* sheet : { "half_style.plist", "guide_recource.plist", "tasks.plist", "common2.plist" })
        SpriteFrameCache::instance().addSheet(sheet);
    m_callbacks = std::move(callbacks);
    setTouchPriority(touchPriority);
    setTouchEnabled(true);
    clear();
    return true;
}

void GuideDisplay::attach()
{
    Scene* scene = Director::instance().getRunningScene();
    if (getParent() == scene)
        return;
    // The reference keeps the display alive between leaving the old scene and joining the new one.
    Ref<Node> self = getParent() ? removeFromParent(false) : Ref<Node>(this);
    scene->addChild(self, ZOrder::dialogs);
}

// No list or map can be dragged while a tutorial shows.
void GuideDisplay::onEnter()
{
    GuideLayer::onEnter();
    scheduleUpdate(); // scheduled in each scene anew, since a scene that is replaced ends the updates
    onStage = this;
    ScrollView::moveOffsetValue = outOfReach;
}

void GuideDisplay::onExit()
{
    ScrollView::moveOffsetValue = usualDragThreshold;
    GuideLayer::onExit();
}

void GuideDisplay::clear()
{
    m_state = Empty;
    m_step = nullptr;
    m_isLost = false;
    stopAllActions();
    if (m_picture)
        std::exchange(m_picture, nullptr)->removeFromParent();
    // Touches stay off until open() has faded in the next picture.
    setIsTouchEnable(false);
}

void GuideDisplay::show(GuideStep& step)
{
    // update() passes m_step itself to show a step anew, and clear() drops m_step, so the step
    // needs a reference of its own first.
    Ref<GuideStep> next(&step);
    clear();
    m_step = next;
    m_state = Delayed;
    m_time = 0;
    m_hasSeenCard = false;
}

bool GuideDisplay::isLeading()
{
    Ref<GuideDisplay> display = onStage.lock();
    return display && display->isRunning() && display->m_state != Empty && !display->m_isLost;
}

// While this is true, touches pass to what lies below, the picture hides and lists can be dragged
// again.
bool GuideDisplay::yields() const { return m_isLost || Global::isFighting || isModalOpen(); }

bool GuideDisplay::ccTouchBegan(Touch& touch)
{
    if (yields())
        return false;
    // If the target has gone, the player's tap isn't meant for what lies there now.
    bool isGone = m_state == Open && !m_step->getTarget().empty() && GuideTarget::find(m_step->getTarget()) != m_target;
    if (isGone)
        setTouchSwallowing(true); // the last touch may have gone through to the target
    return isGone || GuideLayer::ccTouchBegan(touch);
}

void GuideDisplay::update(float seconds)
{
    // A button grows under the finger, which doesn't count as a move of the target.
    const bool isCovered = isModalOpen();
    // While busy, the clock stands still and no look is taken, so a step can't get lost behind a
    // dialog, a battle or an animation.
    const bool isBusy = isHoleTouched() || AnimationLayer::instance()->isVisible() || Global::isFighting || isCovered;
    // Remembers a dialog that came up before the step opened. If the target is missing afterwards,
    // the step counts as lost after 0.4 seconds instead of 4.
    m_hasSeenCard = m_hasSeenCard || (isCovered && m_state != Open);
    m_time += isBusy ? 0 : seconds;
    m_sinceLook += seconds;
    if (m_picture) // hides the step's picture during a battle or a dialog, and while the busy ring shows
        m_picture->setVisible(!yields() && !AnimationLayer::instance()->isRingShown());
    ScrollView::moveOffsetValue = yields() ? usualDragThreshold : outOfReach;
    // The clock runs in seconds and the delay is in milliseconds: a delay of 500 is over when
    // m_time reaches 0.5.
    if (m_state == Delayed && m_time * 1000 >= m_step->getDelayTime()) {
        m_state = Searching;
        m_time = 0;
    }
    if ((m_state != Searching && m_state != Open) || m_sinceLook < lookEvery || isBusy)
        return;
    m_sinceLook = 0;
    const bool isLoggedIn = LoginHandle::instance().isLoaded();
    // Logging in or out starts the wait anew, so that time spent before it doesn't make the step
    // lost.
    if (std::exchange(m_wasLoggedIn, isLoggedIn) != isLoggedIn)
        m_time = 0;
    // Without a target there is nothing to search for, so such a step opens at once and can't get
    // lost.
    if (m_step->getTarget().empty()) {
        if (m_state == Searching)
            open();
        return;
    }
    std::optional<Rect> target = GuideTarget::find(m_step->getTarget());
    // Compared before m_target takes the new place. A target that is still sliding in differs at
    // each look, so the step opens only when it has come to rest.
    const bool liesStill = target == m_target;
    if (target && m_state == Searching) // an open step keeps the place at which it points, even if its target moves
        m_target = *target;
    if (liesStill) {
        if (std::exchange(m_isLost, false))
            m_callbacks.found(); // found() can show another step, which changes m_state
        if (m_state == Searching)
            open();
        m_time = 0;
    } else if (m_state == Open) { // the step points at a place that its target has left: shows it anew
        // m_time goes back to 0 at each look that finds the target in place, so this allows about
        // 0.2 seconds of absence before the step starts over with its delay.
        if (m_time > 2 * lookEvery)
            show(*m_step);
    } else if (m_time > (m_hasSeenCard && !target ? patienceAfterCard : patience)) {
        // Set before the callback, because lost() can show another step, and that clears the mark.
        // If it shows none, the search goes on, and lost() comes again after a further wait.
        m_isLost = true;
        m_time = 0;
        if (isLoggedIn) // else the next login may bring the target
            m_callbacks.lost();
    }
}

void GuideDisplay::open()
{
    m_state = Open;
    m_picture = Node::create();
    addChild(m_picture);
    const GuideStep& step = *m_step;
    bool pointsAtPlace = !step.getTarget().empty() || step.getType() == 1;
    // The click point is the middle of the area: { 300, 200 } with a size of 100 x 60 gives a
    // corner at { 250, 170 }.
    if (step.getTarget().empty())
        m_target = { step.getClickPoint() - Point { step.getClickRect().width / 2, step.getClickRect().height / 2 }, step.getClickRect() };
    constexpr int waiting = 3;
    // Other steps get no listener, so a tap doesn't end them.
    setListener(step.getIsClickNext() && step.getType() != waiting ? Callback<>(this, &GuideDisplay::finish) : Callback<>());
    setFullTouch(!pointsAtPlace);
    setRect(pointsAtPlace ? m_target : Rect {});
    if (pointsAtPlace && step.getShowClick())
        point(m_target);
    if (!step.getText().empty())
        placeDialog(pointsAtPlace ? &m_target : nullptr);
    CCFades::updateChildren(0, m_picture.get());
    // Touches count only after the fade, so a hasty tap can't end a step that has barely appeared.
    m_picture->runAction(sequence(CCFadesIn::create(fadeTime, 0, 255), call([this](Node*) { setIsTouchEnable(true); })));
}

void GuideDisplay::point(const Rect& target)
{
    addSpotlight(target);
    addRipples(target.centre());
    auto rotation = static_cast<float>(m_step->getMarkRotate());
    // A point of zero means that the step names none, and the place is worked out from the target.
    if (!(m_step->getMarkPoint() == Point {}))
        return addMark(m_step->getMarkPoint(), rotation);
    constexpr float gap = 4;
    constexpr float room = 200;
    // The mark usually stands below its target and points up. With too little room there it goes
    // above: a target 80 high with its centre at y 100 has its bottom at 60, so the mark turns by
    // 180 degrees and its tip lies at 100 + 40 + 4 = 144.
    if (rotation == 0 && target.bottom() < room)
        rotation = 180;
    float angle = rotation * std::numbers::pi_v<float> / 180;
    addMark({ target.centre().x - std::sin(angle) * (target.size.width / 2 + gap),
                target.centre().y - std::cos(angle) * (target.size.height / 2 + gap) },
        rotation);
}

void GuideDisplay::addSpotlight(const Rect& target)
{
    const std::string& named = m_step->getClickBorderImg();
    const std::string shape = named.empty() ? "ty_40.png" : named;
    auto shade = ColorSprite::create();
    shade->initWithFile("guideBackGround.png");
    shade->setAnchorPoint(0, 0);
    Ref<SpriteFrame> frame = SpriteFrameCache::instance().get(shape);
    if (frame) {
        Size mask = frame->getSize();
        // The corner is that of the unscaled mask laid on the target's centre. The scales then fit
        // it to the target: a mask 40 wide over a target 120 wide is stretched by 3.
        Point corner = target.centre() - Point { mask.width / 2, mask.height / 2 };
        shade->showMaskAndBlurWithMaskSpriteFileName_MaskPosition_MaskScaleX_MaskScaleY_MaskAlpha(
            shape, corner, target.size.width / mask.width, target.size.height / mask.height, 1, 0);
    }
    CCFades::setIgnore(shade.get(), true);
    m_picture->addChild(shade);
    auto border = NineSlice::createWithSpriteFrameName("guide_click_border.png");
    border->setContentSize(target.size.width + 12, target.size.height + 12);
    border->setPosition(target.centre());
    m_picture->addChild(border, 1);
}

void GuideDisplay::addRipples(Point place)
{
    constexpr float cycle = 1.7f;
    for (int i = 0; i < 3; ++i) {
        // The ripples start 0.3 seconds apart and stay so, as each round lasts 1.7 seconds for all
        // of them. The third waits 0.6, grows for 1 and rests for 0.1. A wait above 0.7 would
        // leave a negative rest.
        float wait = 0.3f * static_cast<float>(i);
        auto ripple = Sprite::createWithSpriteFrameName("guideClickPoint.png");
        ripple->setPosition(m_step->getAniPoint() == Point {} ? place : m_step->getAniPoint());
        ripple->setScale(0);
        ripple->runAction(repeatForever(sequence(delay(wait), scaleTo(1, 1), scaleTo(0, 0), delay(cycle - 1 - wait))));
        // The ripple fades by its own action, which the fade of the whole picture would disturb.
        CCFades::setIgnore(ripple.get(), true);
        ripple->runAction(repeatForever(sequence(delay(wait), fadeOut(1), fadeIn(0), delay(cycle - 1 - wait))));
        m_picture->addChild(ripple, 2);
    }
}

void GuideDisplay::addMark(Point tip, float rotation)
{
    auto mark = Sprite::createWithSpriteFrameName("markSprite.png");
    // The anchor is the middle of the upper edge, so the tip stays on its place however the mark
    // is turned.
    mark->setAnchorPoint(0.5f, 1);
    mark->setPosition(tip);
    mark->setRotation(rotation);
    float angle = rotation * std::numbers::pi_v<float> / 180;
    // The mark swings back from what it points at and returns: { 0, -30 } without rotation, { -30,
    // 0 } at 90 degrees.
    Point away { -30 * std::sin(angle), -30 * std::cos(angle) };
    mark->runAction(repeatForever(sequence(moveBy(0.5f, away), moveBy(0.3f, Point {} - away))));
    m_picture->addChild(mark, 12);
}

// Places the dialogue where the step says, or else at the screen's edge far from the target, so that the target's
// surroundings stay in sight.
void GuideDisplay::placeDialog(const Rect* target)
{
    if (!(m_step->getTextPoint() == Point {}) || !target)
        return addDialog(m_step->getTextPoint() == Point {} ? TransMaker::transPoint(usualTextPlace, 2) : m_step->getTextPoint());
    float height = getContentSize().height;
    // On a screen 960 high, a target below y 384 is low, and the text starts at 960 - 240 - 20 =
    // 700, which leaves room for the head above it. Otherwise it starts at 136, near the lower
    // edge.
    bool isLow = target->centre().y < height * 0.4f;
    addDialog({ usualTextPlace.x, isLow ? height - headHeight - margin : lowTextPlace });
}

void GuideDisplay::addDialog(Point place)
{
    auto text = Label::create(Global::translate(m_step->getText()), "Helvetica", 26, { textWidth - margin, 0 });
    text->setHorizontalAlignment(HorizontalAlignment::Left);
    balanceLines(*text);
    text->setAnchorPoint(0, 1);
    text->setPosition(place);
    m_picture->addChild(text, 11);

    const std::string& frame = m_step->getDialogBorderImg();
    auto border = NineSlice::createWithSpriteFrameName(frame.empty() ? "guide_background_border.png" : frame);
    // The frame is 36 higher than the text, half of it above and half below, but at least 120: a
    // text of 60 gets 120, and one of 100 gets 136.
    Size size { textWidth + 10, std::max(text->getContentSize().height + 36, leastDialogHeight) };
    border->setContentSize(size);
    border->setAnchorPoint(0, 1);
    border->setPosition(place.x - 15, place.y + 18);
    m_picture->addChild(border, 10);
    Point top = border->getPosition();
    if (!m_step->getHeadStyle().empty()) {
        auto head = Sprite::createWithSpriteFrameName(m_step->getHeadStyle());
        head->setAnchorPoint(0, 0);
        head->setPosition(top.x + 6, top.y - 4);
        // Brings heads of different sizes to the same height. The lower bound of 1 prevents a
        // division by zero.
        head->setScale(headHeight / std::max(head->getContentSize().height, 1.f));
        m_picture->addChild(head, 9);
    }
    if (m_step->getNeedPrompt()) {
        auto arrow = Sprite::createWithSpriteFrameName("clickFlag.png");
        arrow->setPosition(size.width - 30, 28);
        arrow->runAction(repeatForever(sequence(moveBy(0.3f, { 0, -7 }), delay(0.1f), moveBy(0.5f, { 0, 7 }))));
        border->addChild(arrow);
    }
    if (!m_hasCorner || !m_callbacks.corner)
        return;
    auto button = MenuItemSprite::create(Sprite::createWithSpriteFrameName("guide_close.png"), pressedPicture("guide_close.png"), nullptr,
        [this](Object*) { m_callbacks.corner(); });
    button->setAnchorPoint(0, 0);
    button->setPosition(top.x + size.width - 3 - button->getContentSize().width, top.y - 1);
    auto menu = CCScrollMenu::create({ button });
    // One less than the display's own priority, so that the button is asked first and the display
    // doesn't swallow its taps.
    menu->setHandlePriority(touchPriority - 1);
    m_picture->addChild(menu, 999);
}

void GuideDisplay::finish()
{
    // Switched off before the callback, so that a second tap can't report the same step twice.
    // Afterwards would be too late, as tapped() may already have moved on to another step.
    setIsTouchEnable(false);
    m_callbacks.tapped();
}
