#pragma once

#include "engine/scene/Node.h"

#include <string>

// One cloud in a CloudLayer. Moves its picture and its shadow, which are children of the parent, not of this node.
class CloudNode : public engine::Node {
public:
    static engine::Ref<CloudNode> create() { return engine::createNode<CloudNode>(); }

    // With an empty shadowFrame, the cloud has no shadow.
    void myInitWithCloudSpriteFrameName_CloudShadowSpriteFrameName_ParentNode(
        const std::string& cloudFrame, const std::string& shadowFrame, engine::Node* parent);
    void mySetTheCloudPosition(engine::Point position);
    engine::Point myGetTheCloudPos() const { return m_position; }
    void setSpeed(engine::Point pointsPerSecond) { m_speed = pointsPerSecond; }
    void setShadowOffset(engine::Point offset) { m_shadowOffset = offset; }
    void beginUpdate() { scheduleUpdate(); }
    void update(float seconds) override;
    // Removes the cloud's picture and shadow.
    void myReleaseTheVars();

private:
    engine::Ref<engine::Node> m_cloud;
    engine::Ref<engine::Node> m_shadow;
    engine::Point m_position;
    engine::Point m_speed;
    engine::Point m_shadowOffset { 0, -50 };
};
