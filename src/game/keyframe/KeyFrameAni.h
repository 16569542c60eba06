#pragma once

#include "game/keyframe/Transform.h"

#include <string>

// A clip: it shows a frame animation or a layout document on a sprite of its own, or else changes the
// reference node, and its tracks move, turn, fade what it shows.
//
// All times are milliseconds. Those of the data count from the group's start.
class KeyFrameAni : public engine::Object {
public:
    KeyFrameAni();
    KeyFrameAni(const KeyFrameAni& other);
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return engine::make<KeyFrameAni>(*this); }

    // The name of a packed animation or a layout document (".ccbi"); empty for the reference node.
    void setAnimationName(const std::string& name) { m_animationName = name; }
    const std::string& getAnimationName() const { return m_animationName; }
    void setPlayCount(int count) { m_playCount = count; }
    int getPlayCount() const { return m_playCount; }
    void setBeginTime(std::int64_t time) { m_beginTime = time; }
    std::int64_t getBeginTime() const { return m_beginTime; }
    // 0: the clip ends with its last track.
    void setEndTime(std::int64_t time) { m_endTime = time; }
    std::int64_t getEndTime() const { return m_endTime; }
    // At the end what is shown leaves its parent.
    void setIsAutoRemove(bool removes) { m_isAutoRemove = removes; }
    void setIsBlock(bool blocks) { m_isBlock = blocks; }
    bool isBlock(std::int64_t /*now*/) const { return m_isBlock; }
    void setIsRepeated(bool repeats) { m_isRepeated = repeats; }
    bool getIsRepeated() const { return m_isRepeated; }
    // The reference node's deck plays this animation, forwards or backwards.
    void setDeckUpName(const std::string& name) { m_deckUpName = name; }
    const std::string& getDeckUpName() const { return m_deckUpName; }
    void setdoDeckAni(bool plays) { m_doDeckAni = plays; }
    bool getdoDeckAni() const { return m_doDeckAni; }
    void setdoDeckAniReverse(bool plays) { m_doDeckAniReverse = plays; }
    std::vector<engine::Ref<Transform>>& getTransformArray() { return m_tracks; }

    void setRefNode(const engine::Ref<engine::Node>& node) { m_refNode = node; }
    void setParent(const engine::Ref<engine::Node>& node) { m_parent = node; }

    void init(std::int64_t start);
    PlayState run(std::int64_t now);

private:
    void begin(std::int64_t now);
    void actionRun(std::int64_t now);
    void finish();
    void frameAnimfinished();
    void showFrameAnimation();
    void showLayout();
    void showReferenceNode();
    void addToParent(int zOrder);

    std::string m_animationName;
    int m_playCount = 0;
    PlayState m_state = Waiting;
    std::int64_t m_beginTime = 0;
    std::int64_t m_endTime = 0;
    bool m_isRepeated = false;
    bool m_doDeckAni = false;
    bool m_doDeckAniReverse = false;
    std::string m_deckUpName;
    engine::Ref<engine::Node> m_refNode;
    engine::Weak<engine::Node> m_parent; // as a rule it owns the effect
    engine::Ref<engine::Node> m_showNode;
    std::vector<engine::Ref<Transform>> m_tracks;
    bool m_isAutoRemove = false;
    bool m_isBlock = false;
};
