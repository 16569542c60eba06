#pragma once

#include "game/keyframe/KeyFrameAni.h"

// An effect: a group of clips that start together. The static data contains it as a template. Play a copy, since each
// can be played only once.
//
//   effect->setRefNode(ship);
//   effect->setParent(battle);
//   effect->init(now);
//   if (effect->run(now) == 0) ... // in each step, until it is over
class MultiAni : public engine::Object {
public:
    MultiAni() = default;
    MultiAni(const MultiAni& other);
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return engine::make<MultiAni>(*this); }

    // Milliseconds after the effect's start during which isBlock returns true. With 0, the flags of the effect and its
    // clips decide.
    void setBlockTime(std::int64_t time) { m_blockTime = time; }
    std::int64_t getBlockTime() const { return m_blockTime; }
    void setDelayTime(int delay) { m_delayTime = delay; }
    int getDelayTime() const { return m_delayTime; }
    void setIsBlock(bool blocks) { m_isBlock = blocks; }
    // Whether the clips get the reference node.
    void setIsRefNode(bool passesOn) { m_isRefNode = passesOn; }
    bool getIsRefNode() const { return m_isRefNode; }
    std::vector<engine::Ref<KeyFrameAni>>& getKeyframeArray() { return m_clips; }

    void setRefNode(const engine::Ref<engine::Node>& node) { m_refNode = node; }
    // The node to which the clips add their sprites.
    void setParent(const engine::Ref<engine::Node>& node) { m_parent = node; }

    void init(std::int64_t now);
    // Returns 0 when all clips have ended.
    int run(std::int64_t now);
    // Whether whatever follows the effect has to wait.
    bool isBlock(std::int64_t now) const;

private:
    std::int64_t m_blockTime = 0;
    int m_delayTime = 0;
    std::vector<engine::Ref<KeyFrameAni>> m_clips;
    bool m_isBlock = false;
    bool m_isRefNode = true;
    engine::Ref<engine::Node> m_refNode;
    engine::Weak<engine::Node> m_parent;
};
