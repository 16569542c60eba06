#pragma once

#include "game/keyframe/Transform.h"

#include <string>

// One clip of an effect. It shows a frame animation or a layout document on its own sprite, or changes the reference
// node instead. Its tracks move, turn, scale and fade that node.
//
// All times are in milliseconds. In the data, a clip's begin and end count from the start of the effect; init() adds the
// moment of that start.
class KeyFrameAni : public engine::Object {
public:
    KeyFrameAni();
    KeyFrameAni(const KeyFrameAni& other);
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return engine::make<KeyFrameAni>(*this); }

    // Name of a frame animation or a layout document (".ccbi"). If it is empty, the clip changes the reference node.
    void setAnimationName(const std::string& name) { m_animationName = name; }
    const std::string& getAnimationName() const { return m_animationName; }
    void setBeginTime(std::int64_t time) { m_beginTime = time; }
    std::int64_t getBeginTime() const { return m_beginTime; }
    // With 0, the clip ends when its last track has ended.
    void setEndTime(std::int64_t time) { m_endTime = time; }
    std::int64_t getEndTime() const { return m_endTime; }
    // Whether the reference node is removed from its parent at the end of the clip. The clip's own sprite always is.
    void setIsAutoRemove(bool removes) { m_isAutoRemove = removes; }
    void setIsBlock(bool blocks) { m_isBlock = blocks; }
    bool isBlock(std::int64_t /*now*/) const { return m_isBlock; }
    void setIsRepeated(bool repeats) { m_isRepeated = repeats; }
    bool getIsRepeated() const { return m_isRepeated; }
    // The animation that the deck of the reference node, a ship, plays forwards or backwards.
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
    PlayState m_state = Waiting;
    std::int64_t m_beginTime = 0;
    std::int64_t m_endTime = 0;
    bool m_isRepeated = false;
    bool m_doDeckAni = false;
    bool m_doDeckAniReverse = false;
    std::string m_deckUpName;
    engine::Ref<engine::Node> m_refNode;
    engine::Weak<engine::Node> m_parent;
    engine::Ref<engine::Node> m_showNode;
    std::vector<engine::Ref<Transform>> m_tracks;
    bool m_isAutoRemove = false;
    bool m_isBlock = false;
};
