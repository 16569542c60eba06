/*
 * Plays one clip of an effect: it waits for its begin time, shows something, moves it with its
 * tracks and cleans up. init() must come once before the first run(), which is then called again
 * and again with the current time and takes the clip from Waiting through Running to Finished. The
 * name of the animation decides whether a layout, a frame animation or the reference node itself
 * is shown.
 */
#include "game/keyframe/KeyFrameAni.h"

#include "animatePacker/AnimatePacker.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"

using engine::ActionRef;
using engine::Sprite;

namespace {
constexpr int deckTag = 70;
constexpr int zOrderAtTheBottom = 1000; // z order of an effect at the bottom of the screen: effects further down are drawn in front

AnimatePacker& packer() { return *Singleton<AnimatePacker>::getInstance(); }
} // namespace

KeyFrameAni::KeyFrameAni()
    : m_showNode(Sprite::create())
{
}

KeyFrameAni::KeyFrameAni(const KeyFrameAni& other)
    : Object(other)
    , m_animationName(other.m_animationName)
    , m_beginTime(other.m_beginTime)
    , m_endTime(other.m_endTime)
    , m_isRepeated(other.m_isRepeated)
    , m_doDeckAni(other.m_doDeckAni)
    , m_doDeckAniReverse(other.m_doDeckAniReverse)
    , m_deckUpName(other.m_deckUpName)
    , m_showNode(Sprite::create())
    , m_isAutoRemove(other.m_isAutoRemove)
    , m_isBlock(other.m_isBlock)
{
    // Tracks keep nodes and progress of their own, so each copy needs its own tracks, as it needs
    // its own sprite.
    for (const auto& track : other.m_tracks)
        m_tracks.emplace_back(engine::as<Transform>(track->copy()));
}

void KeyFrameAni::init(std::int64_t start)
{
    // Adds to the stored times, so a second call would shift the clip again.
    m_beginTime += start;
    if (m_endTime != 0)
        m_endTime += start;
}

PlayState KeyFrameAni::run(std::int64_t now)
{
    if (m_state == Finished)
        return Finished;
    // A call that begins the clip doesn't test the end time. With times 100 and 200 and a first
    // call at 300, the clip begins now and ends at the next call.
    if (m_state == Waiting && now >= m_beginTime) {
        m_state = Running;
        begin(now);
    } else if (m_endTime != 0 && now > m_endTime) {
        finish();
    }
    if (m_state == Running)
        actionRun(now);
    return m_state;
}

void KeyFrameAni::begin(std::int64_t now)
{
    // This choice comes before the tracks are set up, since showReferenceNode() replaces the node
    // that they are to move.
    if (m_animationName.empty())
        showReferenceNode();
    else if (m_animationName.find(".ccbi") != std::string::npos)
        showLayout();
    else
        showFrameAnimation();
    for (const auto& track : m_tracks) {
        track->setRefNode(m_refNode);
        track->setShowNode(m_showNode);
        track->init(now);
    }
}

void KeyFrameAni::showFrameAnimation()
{
    ActionRef animation = packer().getSequence(m_animationName);
    if (!animation)
        engine::logWarning("seq为NULL!!! %s", m_animationName.c_str());
    else if (m_isRepeated)
        m_showNode->runAction(engine::repeatForever(animation));
    else
        m_showNode->runAction(engine::sequence(animation, engine::call(this, &KeyFrameAni::frameAnimfinished)));
    // A reference node at height 300 gives 700, one at 100 gives 900 and so lies in front.
    addToParent(m_refNode ? zOrderAtTheBottom - static_cast<int>(m_refNode->getPositionY()) : 0);
}

void KeyFrameAni::showLayout()
{
    engine::Layout layout = engine::LayoutReader::read(m_animationName);
    m_showNode->addChild(layout.root);
    layout.animations->start("aniTimeLine");
    addToParent(0);
}

void KeyFrameAni::addToParent(int zOrder)
{
    if (auto parent = m_parent.lock())
        parent->addChild(m_showNode, zOrder);
    // The clip has added a sprite of its own, so finish() must take it away again.
    m_isAutoRemove = true;
}

void KeyFrameAni::showReferenceNode()
{
    // The tracks now move the reference node itself, which stays on the screen afterwards unless
    // isAutoRemove is set.
    m_showNode = m_refNode;
    auto* deck = m_refNode ? m_refNode->getChildByTag<Sprite>(deckTag) : nullptr;
    if (!deck)
        return;
    ActionRef animation = packer().getAnimate(m_deckUpName);
    if (animation && m_doDeckAni)
        deck->runAction(animation);
    if (animation && m_doDeckAniReverse)
        deck->runAction(animation->reverse());
}

void KeyFrameAni::actionRun(std::int64_t now)
{
    // Runs backwards, so erasing a track shifts just those that have already had their turn.
    for (std::size_t i = m_tracks.size(); i-- > 0;)
        if (m_tracks[i]->run(now) == Finished)
            m_tracks.erase(m_tracks.begin() + static_cast<std::ptrdiff_t>(i));
    // Without an end time the tracks decide. If there are none either, the clip finishes in the
    // same run() that began it.
    if (m_endTime == 0 && m_tracks.empty())
        finish();
}

void KeyFrameAni::finish()
{
    m_state = Finished;
    // Reaches the tracks that the end time cuts short; those that finished by themselves have
    // already been erased.
    for (std::size_t i = m_tracks.size(); i-- > 0;)
        m_tracks[i]->transOver();
    m_tracks.clear();
    if (auto parent = m_parent.lock(); parent && m_isAutoRemove)
        parent->removeChild(m_showNode.get());
}

void KeyFrameAni::frameAnimfinished()
{
    // Hides the last frame while tracks or the end time keep the clip running; finish() removes
    // the sprite later.
    if (m_isAutoRemove && m_showNode)
        m_showNode->setVisible(false);
}
