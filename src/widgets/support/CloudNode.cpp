/*
 * Moves a cloud's picture and its optional shadow together, by a fixed step on each update. The
 * owner must call myReleaseTheVars() before it drops the node, since the parent keeps the
 * pictures.
 */
#include "support/CloudNode.h"

#include "engine/draw/Sprite.h"

using namespace engine;

namespace {
constexpr int cloudZOrder = 20;
constexpr int shadowZOrder = 10;
constexpr float frameTime = 1.f / 60; // seconds; clouds move by the same distance in each frame, however long that takes
} // namespace

void CloudNode::myInitWithCloudSpriteFrameName_CloudShadowSpriteFrameName_ParentNode(
    const std::string& cloudFrame, const std::string& shadowFrame, Node* parent)
{
    m_cloud = Sprite::createWithSpriteFrameName(cloudFrame);
    parent->addChild(m_cloud, cloudZOrder);
    if (shadowFrame.empty())
        return;
    m_shadow = Sprite::createWithSpriteFrameName(shadowFrame);
    parent->addChild(m_shadow, shadowZOrder);
}

void CloudNode::mySetTheCloudPosition(Point position)
{
    m_position = position;
    if (m_cloud)
        m_cloud->setPosition(position);
    // The offset is read on each move, so a changed one shows from the next move on.
    if (m_shadow)
        m_shadow->setPosition(position + m_shadowOffset);
}

void CloudNode::update(float) { mySetTheCloudPosition(m_position + m_speed * frameTime); }

void CloudNode::myReleaseTheVars()
{
    unscheduleUpdate();
    for (Ref<Node>* sprite : { &m_cloud, &m_shadow })
        if (*sprite)
            std::exchange(*sprite, nullptr)->removeFromParent();
}
