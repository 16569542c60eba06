#pragma once

#include "game/keyframe/KeyFrameAni.h"

// An effect: a group of clips that start together. The static data holds it as a template; every use
// plays a copy, since playing uses it up.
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

    // Milliseconds from the start for which the caller holds back what follows; 0 leaves that to the flags.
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
    // Gets the sprites of the clips.
    void setParent(const engine::Ref<engine::Node>& node) { m_parent = node; }

    void init(std::int64_t now);
    // 0 once all clips are over.
    int run(std::int64_t now);
    // Whether what follows the effect has to wait.
    bool isBlock(std::int64_t now) const;

private:
    std::int64_t m_blockTime = 0;
    int m_delayTime = 0;
    std::vector<engine::Ref<KeyFrameAni>> m_clips;
    bool m_isBlock = false;
    bool m_isRefNode = true;
    engine::Ref<engine::Node> m_refNode;
    engine::Weak<engine::Node> m_parent; // as a rule it owns the effect
};
