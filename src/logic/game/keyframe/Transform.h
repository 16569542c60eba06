#pragma once

#include "engine/scene/Node.h"
#include "game/keyframe/TransInfoItem.h"

#include <vector>

enum PlayState { Waiting, Running, Finished };

// A track of keyframes, which changes the node that its clip shows. TransformKinds.h has the kinds of tracks. The base
// class itself has no keyframes: it never begins and never ends.
class Transform : public engine::Object {
public:
    using Keyframes = std::vector<engine::Ref<TransInfoItem>>;

    Transform() = default;
    Transform(const Transform& other);
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return engine::make<Transform>(*this); }

    // Milliseconds from the clip's start to the track's start.
    void setDelayTime(int delay) { m_delayTime = delay; }
    int getDelayTime() const { return m_delayTime; }
    // The keyframes must be sorted by time.
    Keyframes& getKeyframes() { return m_keyframes; }

    void setRefNode(const engine::Ref<engine::Node>& node) { m_refNode = node; }
    void setShowNode(const engine::Ref<engine::Node>& node);

    // Changes the keyframes' times from those of the data to times of the caller's clock.
    virtual void init(std::int64_t start);
    virtual PlayState run(std::int64_t now);
    // transBegin is called at the first keyframe, transform between two keyframes, and transOver at the last one, or
    // earlier if the clip ends.
    virtual void transBegin() { }
    virtual void transform(std::int64_t /*now*/) { }
    virtual void transOver() { }
    // Returns the index of the last keyframe whose time has come, or -1 before the first one.
    virtual int resetCurrentFrame(std::int64_t now);

protected:
    // How much of the time from t0 to t1 has passed, from 0 to 1.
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
