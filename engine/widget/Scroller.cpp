/*
 * Moves a container node inside a view, by fingers or by itself. One finger drags, and lifting it
 * hands the last speed to decelerate(); two fingers pinch. Animated changes run through
 * startGlide() and glide(), and a new glide ends both an earlier one and the slowing down. Each of
 * these moves the container through place(), which also tells the delegate. The limits and the
 * wider inset range depend on the sizes and the scale, so updateInset() has to follow a change of
 * these.
 */
#include "engine/widget/Scroller.h"

#include "engine/action/Actions.h"
#include "engine/draw/Renderer.h"

namespace engine {

namespace {

constexpr float animatedScrollDuration = 0.15f;
constexpr float restingSpeed = 0.5f; // points in a sixtieth of a second
constexpr int beginningTag = 8890; // the tag of the action that starts an animated scroll

// If the content is too small to scroll, low is above high; then low counts.
float clamp(float value, float low, float high) { return std::max(low, std::min(value, high)); }

} // namespace

Point Scroller::Limits::clamp(Point p) const { return { engine::clamp(p.x, low.x, high.x), engine::clamp(p.y, low.y, high.y) }; }

Ref<Scroller> Scroller::create(Size viewSize, const Ref<Node>& container) { return createNode<Scroller>(viewSize, container); }

bool Scroller::init() { return init({ 200, 200 }, nullptr); }

bool Scroller::init(Size viewSize, const Ref<Node>& container)
{
    if (!Layer::init())
        return false;
    takeTouches(defaultTouchPriority);
    setViewSize(viewSize);
    setContainer(container ? container : Ref<Node>(Layer::create()));
    return true;
}

void Scroller::setDirection(ScrollDirection direction)
{
    m_direction = direction;
    updateInset();
}

void Scroller::setContainer(const Ref<Node>& container)
{
    Ref<Node> held = container;
    removeAllChildren();
    addContainer(held);
}

void Scroller::addContainer(const Ref<Node>& container)
{
    m_container = container;
    if (!container)
        return;
    container->setAnchorIgnoredForPosition(false);
    // The position has to be that of the lower left corner, since the content offset and its
    // limits are reckoned from there.
    container->setAnchorPoint(0, 0);
    addChild(container);
    updateInset();
}

void Scroller::setContentSize(Size size)
{
    Layer::setContentSize(size);
    updateInset();
}

void Scroller::setContainerSize(Size size)
{
    if (!m_container)
        return;
    m_container->setContentSize(size);
    updateInset();
}

Point Scroller::getContentOffset() const { return m_container ? m_container->getPosition() : Point {}; }

Point Scroller::getMinContainerOffset() const
{
    if (!m_container)
        return {};
    Size content = m_container->getContentSize();
    Size view = getViewSize();
    return { view.width - content.width * m_container->getScaleX(), view.height - content.height * m_container->getScaleY() };
}

Rect Scroller::getVisibleContent() const
{
    if (!m_container)
        return {};
    return m_container->getNodeToParentTransform().inverted().apply(Rect { {}, getViewSize() });
}

// For a view of 200 x 200, content of 500 x 600 at scale 1 gives low (-300, -400) and high (0, 0).
// Content of 100 x 50 has the minimum offset (100, 150), and both low and high become (0, 150).
Scroller::Limits Scroller::limits() const
{
    Limits limits { getMinContainerOffset(), getMaxContainerOffset() };
    // Content that is smaller than the view stays at the view's upper left corner.
    limits.low.x = std::min(limits.low.x, limits.high.x);
    limits.high.y = std::max(limits.low.y, limits.high.y);
    return limits;
}

void Scroller::setInsetRatio(float ratio)
{
    m_insetRatio = ratio;
    updateInset();
}

void Scroller::updateInset()
{
    // With a view 200 wide, the ratio 0.2 and limits from -300 to 0, x can be dragged from -340 to
    // 40. An axis that doesn't scroll gets no margin.
    Point inset { scrollsOn(ScrollDirection::Horizontal) ? getViewSize().width * m_insetRatio : 0,
        scrollsOn(ScrollDirection::Vertical) ? getViewSize().height * m_insetRatio : 0 };
    Limits limits = this->limits();
    m_minInset = limits.low - inset;
    m_maxInset = limits.high + inset;
}

void Scroller::place(Point offset)
{
    if (!m_container)
        return;
    m_container->setPosition(m_bounceable ? offset : limits().clamp(offset));
    offsetChanged();
    tell(&ScrollViewDelegate::scrollViewDidScroll);
}

void Scroller::setContentOffset(Point offset, bool animated)
{
    if (animated)
        return setContentOffsetInDuration(offset, animatedScrollDuration);
    // A running glide would overwrite this offset in its next step. glide() itself calls place()
    // directly, or it would stop itself.
    stopAnimatedScroll();
    place(offset);
}

void Scroller::setContentOffsetInDuration(Point offset, float seconds) { startGlide({ getContentOffset(), offset, seconds }); }

float Scroller::startMove(Point offset, float speed, float delay)
{
    Point from = getContentOffset();
    Point to = limits().clamp(offset);
    // 300 points at 150 points a second take 2 seconds. A speed of zero gives the duration 0, and
    // the content jumps there in one step.
    float duration = speed > 0 ? (to - from).length() / speed : 0;
    // The delay is a negative elapsed time, and glide() moves nothing until it has counted up to
    // zero.
    startGlide({ from, to, duration, -std::max(delay, 0.f), true });
    return duration;
}

void Scroller::startGlide(Glide glide)
{
    stopAnimatedScroll();
    unschedule(&Scroller::decelerate);
    m_glide = glide;
    // An action starts the glide, so that both begin in the same frame if other actions move the list at the same time.
    runAction(call([this](Node*) { schedule(&Scroller::glide); }))->setTag(beginningTag);
}

void Scroller::stopAnimatedScroll()
{
    m_returns = false;
    // The glide may still be waiting for its action or already be scheduled, so both are stopped.
    stopActionByTag(beginningTag);
    unschedule(&Scroller::glide);
}

void Scroller::glide(float seconds)
{
    if (m_glide.isMove && m_dragging) {
        stopAnimatedScroll();
        relocate();
        return;
    }
    m_glide.elapsed += seconds;
    if (m_glide.elapsed < 0)
        return;
    bool arrived = m_glide.elapsed >= m_glide.duration;
    bool isMove = m_glide.isMove;
    // Stopped before place() tells the delegate, which may start another glide that must go on;
    // isMove is copied beforehand for the same reason.
    if (arrived)
        stopAnimatedScroll();
    // A duration of 0 counts as arrived, so nothing is divided by it. On the way from 0 to -300 in
    // 2 seconds, the offset after half a second is -75.
    place(arrived ? m_glide.to : m_glide.from + (m_glide.to - m_glide.from) * (m_glide.elapsed / m_glide.duration));
    if (arrived && isMove)
        tell(&ScrollViewDelegate::scrollViewDidStopMove);
}

void Scroller::returnToLimits()
{
    Point offset = getContentOffset();
    Point inside = limits().clamp(offset);
    if (!scrollsOn(ScrollDirection::Horizontal))
        inside.x = offset.x;
    if (!scrollsOn(ScrollDirection::Vertical))
        inside.y = offset.y;
    if (inside == offset)
        return;
    setContentOffset(inside, true);
    // Set last, because starting the glide clears it.
    m_returns = true;
}

bool Scroller::glidesAfterDrag() const
{
    constexpr float slow = 2; // points in a sixtieth of a second: what the player aims at is still there when he taps
    constexpr float shortWay = 5;
    const Point offset = getContentOffset();
    if (m_returns)
        return (m_glide.to - offset).length() > shortWay;
    const bool isPastEnd = limits().clamp(offset) != offset; // soon the content turns back
    return isScheduled(&Scroller::decelerate) && m_scrollDistance.length() > (isPastEnd ? 0 : slow);
}

void Scroller::relocate()
{
    // The return starts before the delegate hears of it, so an offset that the delegate sets in
    // scrollOver() replaces it.
    returnToLimits();
    tell(&ScrollViewDelegate::scrollOver);
}

void Scroller::decelerate(float seconds)
{
    if (m_dragging) {
        unschedule(&Scroller::decelerate);
        relocate();
        return;
    }
    // m_scrollDistance is in points per sixtieth of a second. With 10 and a step of 1/30 second,
    // frames is 2: the content moves 20 points, and at the rate 0.95 the distance falls to 10 *
    // 0.95 * 0.95, about 9.03.
    float frames = seconds * 60;
    Point wanted = getContentOffset() + m_scrollDistance * frames;
    Limits bounds = m_bounceable ? Limits { m_minInset, m_maxInset } : limits();
    Point reached = bounds.clamp(wanted);
    // Past the end of its limits the content slows down quickly.
    bool isPastEnd = limits().clamp(reached) != reached;
    m_scrollDistance = m_scrollDistance * std::pow(isPastEnd ? m_decelerationRate / 2 : m_decelerationRate, frames);
    if (reached.x != wanted.x)
        m_scrollDistance.x = 0;
    if (reached.y != wanted.y)
        m_scrollDistance.y = 0;
    bool rests = std::abs(m_scrollDistance.x) < restingSpeed && std::abs(m_scrollDistance.y) < restingSpeed;
    if (rests)
        unschedule(&Scroller::decelerate);
    place(reached);
    if (!rests)
        return;
    relocate();
    tell(&ScrollViewDelegate::scrollViewDidStopMove);
}

float Scroller::getZoomScale() const { return m_container ? m_container->getScale() : 1; }

void Scroller::setZoomScale(float scale)
{
    // std::clamp needs a lower bound that isn't above the upper one, so a maximum below the
    // minimum counts as the minimum.
    scale = std::clamp(scale, m_minScale, std::max(m_minScale, m_maxScale));
    if (!m_container || getZoomScale() == scale)
        return;
    // The content between the fingers stays in its place, or without fingers that in the middle of the view.
    Point centre = m_touches.size() == 2 ? m_touchPoint : Point { getViewSize().width / 2, getViewSize().height / 2 };
    const Transform& toView = m_container->getNodeToParentTransform();
    // Found before the scale changes, so that the offset can be corrected by how far this point
    // shifts. At offset 0 and scale 1, the centre 100 is content point 100; at scale 2 that point
    // would lie at 200, so the offset becomes -100.
    Point content = toView.inverted().apply(centre);
    m_container->setScale(scale);
    updateInset();
    tell(&ScrollViewDelegate::scrollViewDidZoom);
    // The delegate has just been told and may have removed the container.
    if (m_container)
        setContentOffset(getContentOffset() + centre - m_container->getNodeToParentTransform().apply(content));
}

bool Scroller::isTracked(const Touch& touch) const
{
    return std::any_of(m_touches.begin(), m_touches.end(), [&touch](const Ref<Touch>& other) { return other.get() == &touch; });
}

float Scroller::fingerDistance() const
{
    return (m_container->toNode(m_touches[0]->getLocation()) - m_container->toNode(m_touches[1]->getLocation())).length();
}

bool Scroller::ccTouchBegan(Touch& touch)
{
    // Once a drag has begun, no further finger is taken, so a drag never turns into a pinch.
    if (!m_container || !isVisibleWithAncestors() || m_dragStarted)
        return false;
    Point place = toNode(touch.getLocation());
    if (!Rect { {}, getViewSize() }.contains(place))
        return false;
    // A third finger is claimed but not tracked, so its later events do nothing.
    if (m_touches.size() >= 2 || isTracked(touch))
        return true;
    m_touches.emplace_back(&touch);
    if (m_touches.size() == 1) {
        m_touchPoint = place;
        // A startMove() glide or a flick that still runs sees this flag in its next step and
        // stops.
        m_dragging = true;
        m_scrollDistance = {};
        // Zero tells ccTouchEnded() that no second finger has joined.
        m_touchLength = 0;
    } else {
        m_touchPoint = (toNode(m_touches[0]->getLocation()) + place) * 0.5f;
        m_touchLength = fingerDistance();
        m_dragging = false;
    }
    return true;
}

void Scroller::ccTouchMoved(Touch& touch)
{
    if (!m_container || !isVisibleWithAncestors() || !isTracked(touch))
        return;
    if (m_touches.size() == 2)
        pinch();
    else if (m_dragging)
        drag(touch);
}

void Scroller::drag(Touch& touch)
{
    Point place = toNode(touch.getLocation());
    Point step = place - m_touchPoint;
    if (!m_dragStarted) {
        float threshold = getDragThreshold();
        // Until the threshold is reached, m_touchPoint stays where the finger came down, so small
        // steps add up: 3 points and then 3 more to the same side pass a threshold of 5.
        if (std::abs(step.x) < threshold && std::abs(step.y) < threshold)
            return;
        // The first step over the threshold doesn't move the content, which would jump.
        m_dragStarted = true;
        m_touchPoint = place;
        m_lastDrag = std::chrono::steady_clock::now();
        return;
    }
    // Followed even outside the view, so that the content doesn't jump when the finger comes back.
    m_touchPoint = place;
    if (!Rect { {}, getViewSize() }.contains(place))
        return;
    if (!scrollsOn(ScrollDirection::Horizontal))
        step.x = 0;
    if (!scrollsOn(ScrollDirection::Vertical))
        step.y = 0;
    if (step == Point {}) // a finger that moves across the direction of scrolling hasn't stopped its drag
        return;
    Point wanted = getContentOffset() + step;
    Point reached = Limits { m_minInset, m_maxInset }.clamp(wanted);
    // The time since the last step is counted in sixtieths of a second: 0.033 seconds round to 2
    // frames, and a time that rounds to 0 still counts as 1, so nothing is divided by zero.
    const auto now = std::chrono::steady_clock::now();
    // In a long frame the finger moves further, but not faster.
    const float frames = std::round(std::chrono::duration<float>(now - std::exchange(m_lastDrag, now)).count() * 60);
    m_scrollDistance = (step - (reached - wanted)) * (1 / std::max(frames, 1.f));
    setContentOffset(reached);
}

void Scroller::pinch()
{
    if (m_touchLength <= 0)
        return;
    float before = getZoomScale();
    // The distance is measured in the container's space, which scales too. Fingers 100 apart at
    // scale 1 store 100, and at 150 the scale becomes 1.5. When they are 180 apart on the screen,
    // that is 120 in the container, and 1.5 * 120 / 100 gives 1.8.
    setZoomScale(before * fingerDistance() / m_touchLength);
    if (!m_container || m_touches.size() != 2)
        return;
    if (Point inside = Limits { m_minInset, m_maxInset }.clamp(getContentOffset());
        getZoomScale() != before && inside != getContentOffset())
        setContentOffset(inside);
    // At the smallest or largest scale, the distance of the fingers is measured anew, so that the content reacts as
    // soon as they move back.
    if (getZoomScale() == m_minScale || getZoomScale() == m_maxScale)
        m_touchLength = fingerDistance();
}

void Scroller::dropTouch(const Touch& touch)
{
    std::erase_if(m_touches, [&touch](const Ref<Touch>& other) { return other.get() == &touch; });
    if (!m_touches.empty())
        return;
    m_dragging = false;
    m_dragStarted = false;
}

void Scroller::ccTouchEnded(Touch& touch)
{
    if (!isTracked(touch))
        return;
    if (!isVisibleWithAncestors())
        return ccTouchCancelled(touch);
    bool isPinch = m_touches.size() == 2;
    bool isDrag = m_dragStarted;
    dropTouch(touch);
    // The finger of a pinch that stays down no longer moves anything by itself, and when it is
    // lifted, the last branch only brings the content back.
    if (isPinch)
        tell(&ScrollViewDelegate::scrollViewDidStopZoom);
    else if (m_touchLength == 0)
        released(isDrag);
    else
        returnToLimits();
}

void Scroller::released(bool afterDrag)
{
    if (!afterDrag)
        return relocate();
    // If the finger has rested before it was lifted, the content doesn't glide on.
    using namespace std::chrono_literals;
    if (std::chrono::steady_clock::now() - m_lastDrag > 100ms)
        m_scrollDistance = {};
    // Also scheduled without any speed: the first step then finds the content at rest, brings it
    // back into its limits and tells the delegate.
    schedule(&Scroller::decelerate);
}

void Scroller::ccTouchCancelled(Touch& touch)
{
    if (!isTracked(touch))
        return;
    const bool isDrag = m_dragStarted;
    dropTouch(touch);
    if (!m_touches.empty())
        return;
    m_scrollDistance = {}; // a cancelled touch is no flick
    if (isDrag)
        released(true);
    else
        returnToLimits();
}

void Scroller::forgetTouches()
{
    while (!m_touches.empty())
        dropTouch(*Ref<Touch>(m_touches.back()));
}

void Scroller::setTouchEnabled(bool enabled)
{
    Layer::setTouchEnabled(enabled);
    if (!enabled)
        forgetTouches();
}

void Scroller::onExit()
{
    forgetTouches();
    Layer::onExit();
}

void Scroller::setClippingToBounds(bool clips)
{
    m_clips = clips;
    drawnAreaChanged();
}

Rect Scroller::allDrawnBounds() const { return m_clips ? Rect { {}, getViewSize() } : Layer::allDrawnBounds(); }

void Scroller::visit(Renderer& renderer, const Transform& parentToWorld)
{
    if (!isVisible() || !m_clips)
        return Layer::visit(renderer, parentToWorld);
    renderer.pushClip(getNodeToParentTransform().then(parentToWorld).apply(Rect { {}, getViewSize() }));
    Layer::visit(renderer, parentToWorld);
    renderer.popClip();
}

void Scroller::tell(void (ScrollViewDelegate::*event)(Scroller*))
{
    // The delegate may let go of the scroller or of itself while it is called; the two references
    // last until it returns.
    Ref<Scroller> held(this);
    if (Ref<ScrollViewDelegate> delegate = m_delegate.lock())
        (delegate.get()->*event)(this);
}

} // namespace engine
