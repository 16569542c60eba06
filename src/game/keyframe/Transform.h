#pragma once

#include "engine/scene/Node.h"
#include "game/keyframe/TransInfoItem.h"

#include <vector>

// How far a track or a clip has come.
enum PlayState { Waiting, Running, Finished };

// A track of keyframes that changes the node a clip shows; the kinds stand in TransformKinds.h. This one
// has no keyframes: it never begins and never ends.
class Transform : public engine::Object {
public:
    using Keyframes = std::vector<engine::Ref<TransInfoItem>>;

    Transform() = default;
    Transform(const Transform& other);
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return engine::make<Transform>(*this); }

    // Milliseconds between the clip's beginning and the track's start.
    void setDelayTime(int delay) { m_delayTime = delay; }
    int getDelayTime() const { return m_delayTime; }
    // In the order of their times.
    Keyframes& getKeyframes() { return m_keyframes; }

    void setRefNode(const engine::Ref<engine::Node>& node) { m_refNode = node; }
    void setShowNode(const engine::Ref<engine::Node>& node);

    // The times of the keyframes count from here on.
    virtual void init(std::int64_t start);
    virtual PlayState run(std::int64_t now);
    // At the first keyframe, between two of them, and at the last one or when the clip ends before.
    virtual void transBegin() { }
    virtual void transform(std::int64_t /*now*/) { }
    virtual void transOver() { }
    // The last keyframe that has been reached, or -1.
    virtual int resetCurrentFrame(std::int64_t now);

protected:
    // The share of the way from t0 to t1, from 0 to 1.
    static float getTimeRate(std::int64_t now, std::int64_t t0, std::int64_t t1);
    bool hasBegun() const { return m_current >= 0; }
    int getCurrentFrame() const { return m_current; }
    const engine::Ref<engine::Node>& getRefNode() const { return m_refNode; }
    const engine::Ref<engine::Node>& getShowNode() const { return m_showNode; }

private:
    int m_delayTime = 0;
    std::int64_t m_startTime = 0;
    engine::Ref<engine::Node> m_refNode;
    engine::Ref<engine::Node> m_showNode;
    Keyframes m_keyframes;
    int m_current = -1;
};
