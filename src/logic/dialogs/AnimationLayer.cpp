/*
 * Keeps a count of reasons to block input, and shows the layer while that count is above zero.
 * Start and end events of requests on the global bus raise and lower it, and a timed hold raises
 * it once and lowers it by itself later. Coming up hides the ring at first; the timer reveals it
 * when its delay is over, and moves the layer along when another scene runs. Each increase needs
 * its own decrease, or the layer stays up.
 */
#include "dialogs/AnimationLayer.h"

#include "client/ClientHelpers.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scheduler.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

using namespace engine;

namespace {

constexpr int touchPriority = -999999;
constexpr int tickTimer = 1101;
constexpr int longestHiddenTime = 20000;
constexpr int eventShown = 1043;
constexpr int eventHidden = 1044;
constexpr const char* sheet = "animationLayer.plist";

struct RingPart {
    const char* frame;
    float degrees;
    float seconds;
};
constexpr RingPart ringParts[] = {
    { "Midpoint.png", -360, 1.5f },
    { "Innerring.png", -360, 1.5f },
    { "uter ring.png", 360, 2 },
    { "CircleMiddle.png", 360, 1.8f },
};

// Keeps touches away for a time. It counts the seconds of the frames, as motions do: however long a panel takes to make, no
// touch gets through before the panel has arrived. No scene owns this object, so a change of scenes doesn't end it.
class Holds : public Object {
public:
    Holds() { Director::instance().getScheduler().schedule({ this, &Holds::tick }, 0); }
    void add(float seconds) { m_holds.push_back({ seconds }); }

private:
    struct Hold {
        float left;
        bool hasBegun = false;
    };
    void tick(float seconds)
    {
        // The first tick only marks a hold as begun, since that frame's time passed partly before
        // it. With frames of 0.25 s, a hold of 0.5 s has 0.5, 0.25 and then 0 left, and ends on
        // the third tick.
        for (Hold& hold : m_holds)
            hold.left -= std::exchange(hold.hasBegun, true) ? seconds : 0;
        auto ended = std::erase_if(m_holds, [](const Hold& hold) { return hold.left <= 0; });
        // Gives back the count that increaseCountWithTime() took for each hold. This comes after
        // the loops over the list, because hiding the layer fires an event whose listeners may add
        // a new hold.
        for (; ended > 0; --ended)
            AnimationLayer::instance()->decreaseCount();
    }

    std::vector<Hold> m_holds;
};

} // namespace

AnimationLayer* AnimationLayer::instance()
{
    // Made and set up on the first call. init() must not call instance(), since the static
    // variable is still being initialised then.
    static auto* layer = [] {
        auto* made = new AnimationLayer;
        made->init();
        return made;
    }();
    return layer;
}

bool AnimationLayer::init()
{
    if (!Layer::init())
        return false;
    SpriteFrameCache::instance().addSheet(sheet);
    takeTouches(touchPriority);
    setAnchorPoint(0, 0);
    setAnimationSprite(initAnimationNode());
    Global::globalListenerList->addListener(this);
    client::getTimer()->add(client::TimerEvent(this, tickTimer, nullptr, 20));
    setVisible(false);
    return true;
}

Ref<Node> AnimationLayer::initAnimationNode()
{
    Size size = Director::instance().getVisibleSize();
    auto ring = Node::create();
    ring->setContentSize(size);
    for (const RingPart& part : ringParts) {
        auto sprite = Sprite::createWithSpriteFrameName(part.frame);
        sprite->setPosition(size.width / 2, size.height / 2);
        // The action is kept as the user object, since a change of scenes ends it: onEnter() starts it again.
        sprite->setUserObject(repeatForever(rotateBy(part.seconds, part.degrees)));
        ring->addChild(sprite);
    }
    return ring;
}

void AnimationLayer::resumeSchedulerAndActions(Node* node)
{
    // Only nodes that keep an action as their user object start to move, so a ring from
    // setAnimationSprite() turns again after a change of scenes if its nodes do the same.
    if (auto* action = node->getUserObject<Action>())
        node->runAction(Ref<Action>(action));
    for (const Ref<Node>& child : node->getChildren())
        resumeSchedulerAndActions(child.get());
}

void AnimationLayer::onEnter()
{
    Layer::onEnter();
    resumeSchedulerAndActions(this);
}

int AnimationLayer::increaseCount()
{
    ++m_count;
    // Only the first reason shows the layer. Later ones leave m_shownAt and the ring's delay as
    // they are, so overlapping requests don't put off the ring.
    if (!isVisible())
        setVisible(true);
    return m_count;
}

int AnimationLayer::decreaseCount()
{
    // An end without a start leaves the count at 0 instead of making it negative, which would
    // swallow the next increase.
    if (m_count > 0 && --m_count == 0)
        setVisible(false);
    return m_count;
}

void AnimationLayer::increaseCountWithTime(float seconds)
{
    static auto* holds = new Holds;
    increaseCount();
    holds->add(seconds);
}

void AnimationLayer::setAnimationSprite(const Ref<Node>& ring)
{
    if (m_ring)
        m_ring->removeFromParent();
    m_ring = ring;
    if (ring)
        addChild(ring);
}

void AnimationLayer::setAnimationSpriteVisible(bool visible)
{
    if (m_ring)
        m_ring->setVisible(visible);
}

void AnimationLayer::mySetParent(Node* node)
{
    // Must be set before join(), which compares the scene with it to choose the layer's depth.
    m_mainScene = node;
    join(*node);
}

void AnimationLayer::join(Node& scene)
{
    Ref<Node> self = removeFromParent(false);
    scene.addChild(self, m_mainScene == &scene ? ZOrder::busyRingAtHome : ZOrder::busyRing);
}

void AnimationLayer::clear() { removeFromParent(); }

void AnimationLayer::joinRunningScene()
{
    Scene* scene = Director::instance().getRunningScene();
    // The timer comes here again and again while the layer is visible, so a layer that is already
    // in the right scene is left alone.
    if (scene && getParent() != scene)
        join(*scene);
}

void AnimationLayer::setVisible(bool visible)
{
    m_shownAt = visible ? client::currentTimeMillis() : 0;
    Layer::setVisible(visible);
    if (!Director::instance().getRunningScene())
        return;
    if (!visible) {
        // A ring that is still waiting for its delay becomes visible again along with its hidden
        // parent. Otherwise the next showing would take it for a ring hidden on purpose and start
        // no delay for it.
        if (m_ringDue > 0 && m_ring)
            m_ring->setVisible(true);
        m_ringDue = 0;
        fire(eventHidden, this);
        return;
    }
    joinRunningScene();
    // Shown at 5000 with a delay of 1000, the ring is due at 6000 and appears on the first timer
    // call after that. A ring that was hidden through setAnimationSpriteVisible() gets no due
    // time.
    if (m_ring && m_ring->isVisible() && m_delay != 0 && m_ringDue == 0) {
        m_ring->setVisible(false);
        m_ringDue = m_shownAt + m_delay;
    }
    fire(eventShown, this);
}

bool AnimationLayer::ccTouchBegan(Touch&) { return isVisible(); }

void AnimationLayer::change(Object*, int code)
{
    if (code == DataAccessAtReturnHandle::eventStarted)
        increaseCount();
    else if (code == DataAccessAtReturnHandle::eventEnded)
        decreaseCount();
}

void AnimationLayer::reveal()
{
    m_ringDue = 0;
    m_shownAt = 0;
    setAnimationSpriteVisible(true);
}

void AnimationLayer::onTimer(client::TimerEvent& event)
{
    if (isVisible())
        joinRunningScene(); // requests go on during a change of scenes, so the layer moves to the new scene
    std::int64_t now = event.getCurrentTime();
    // The second condition brings up even a ring without a due time once the layer has been up for
    // more than 20 seconds. reveal() clears both times, so this happens once a showing.
    if ((m_ringDue > 0 && m_ringDue < now) || (m_shownAt > 0 && now - m_shownAt > longestHiddenTime))
        reveal();
}
