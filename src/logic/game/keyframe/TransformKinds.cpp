/*
 * Puts the values of keyframes on the shown node. The hooks of NodeTrans choose the keyframes and
 * the rate, then call show() for an exact keyframe or showBetween() for a mixture of two.
 * Positions also need a base point, which has to be taken before anything is shown.
 */
#include "game/keyframe/TransformKinds.h"

#include "game/core/AudioManager.h"

#include <cmath>

using engine::Node;

namespace {

float between(float from, float to, float rate) { return from + (to - from) * rate; }

// Opacities outside 0 to 255 wrap around.
void setOpacity(Node& node, int opacity)
{
    // Tested for each node separately, so one child without colour doesn't keep the others from
    // fading.
    if (node.hasColor())
        node.setOpacity(static_cast<std::uint8_t>(opacity));
}

} // namespace

bool AlphaTrans::checkShowNode(const Node* node) const
{
    engine::check(node && node->hasColor(), "m_pShowNode should not be NULL!");
    // Only a null node stops transBegin. One without colour passes, since show() can still fade
    // its children.
    return node != nullptr;
}

void AlphaTrans::show(Node& node, const AlphaInfoItem& keyframe)
{
    setOpacity(node, keyframe.getAlpha());
    for (const auto& child : node.getChildren())
        setOpacity(*child, keyframe.getAlpha());
}

void AlphaTrans::showBetween(Node& node, const AlphaInfoItem& from, const AlphaInfoItem& to, float rate)
{
    AlphaInfoItem now;
    // From 255 to 0 at rate 0.25, the change of -63.75 is rounded to -64, which gives 191.
    now.setAlpha(from.getAlpha() + static_cast<int>(std::lround((to.getAlpha() - from.getAlpha()) * static_cast<double>(rate))));
    show(node, now);
}

void PositionTrans::takeBase()
{
    // Only the first call sets the base, so the track doesn't follow a reference node that moves
    // later. Without a reference node, the base keeps its initial value.
    if (!m_hasBase && getRefNode())
        m_base = getRefNode()->getPosition();
    m_hasBase = true;
}

void PositionTrans::transBegin()
{
    // Must come first, because NodeTrans::transBegin calls show(), which adds the base.
    takeBase();
    NodeTrans::transBegin();
}

void PositionTrans::transOver()
{
    takeBase(); // in case the clip ends before the track has begun
    NodeTrans::transOver();
}

void PositionTrans::show(Node& node, const PositionInfoItem& keyframe)
{
    node.setPosition(m_base.x + keyframe.getX(), m_base.y + keyframe.getY());
}

void PositionTrans::showBetween(Node& node, const PositionInfoItem& from, const PositionInfoItem& to, float rate)
{
    if (from.getX() == to.getX() && from.getY() == to.getY())
        return;
    // With base 100 and x going from 10 to 30, rate 0.25 gives 115.
    node.setPosition(m_base.x + between(from.getX(), to.getX(), rate), m_base.y + between(from.getY(), to.getY(), rate));
}

void RotateTrans::show(Node& node, const RotateInfoItem& keyframe) { node.setRotation(keyframe.getRotate()); }

void RotateTrans::showBetween(Node& node, const RotateInfoItem& from, const RotateInfoItem& to, float rate)
{
    if (from.getRotate() != to.getRotate())
        node.setRotation(between(from.getRotate(), to.getRotate(), rate));
}

void ScaleTrans::show(Node& node, const ScaleInfoItem& keyframe) { node.setScale(keyframe.getScaleX(), keyframe.getScaleY()); }

void ScaleTrans::showBetween(Node& node, const ScaleInfoItem& from, const ScaleInfoItem& to, float rate)
{
    // A change on one axis is enough to set both.
    if (from.getScaleX() != to.getScaleX() || from.getScaleY() != to.getScaleY())
        node.setScale(between(from.getScaleX(), to.getScaleX(), rate), between(from.getScaleY(), to.getScaleY(), rate));
}

void ZTrans::show(Node& node, const ZInfoItem& keyframe) { node.setZOrder(keyframe.getZ()); }

// Ignores the rate: between z 5 at 0 and z 9 at 1000, the node is given 5 until the second
// keyframe's time comes.
void ZTrans::showBetween(Node& node, const ZInfoItem& from, const ZInfoItem&, float) { show(node, from); }

void AudioTrans::transBegin() { AudioManager::instance()->playEffect(m_soundEffect.c_str()); }
