#pragma once

#include "engine/base/Log.h"
#include "game/keyframe/Transform.h"

#include <string>

// A track whose keyframes all have the class Item. Subclasses show a keyframe, or a state between two.
template <class Item> class NodeTrans : public Transform {
public:
    void transBegin() override
    {
        if (checkShowNode(getShowNode().get()))
            show(*getShowNode(), at(0));
    }
    void transform(std::int64_t now) override
    {
        if (!getShowNode())
            return;
        const Item& from = at(getCurrentFrame());
        const Item& to = at(getCurrentFrame() + 1);
        showBetween(*getShowNode(), from, to, getTimeRate(now, from.getTime(), to.getTime()));
    }
    void transOver() override
    {
        if (getShowNode() && !getKeyframes().empty())
            show(*getShowNode(), at(getKeyframes().size() - 1));
    }

protected:
    virtual bool checkShowNode(const engine::Node* node) const { return engine::check(node, "m_pSprite should not be NULL!"); }
    virtual void show(engine::Node& node, const Item& keyframe) = 0;
    virtual void showBetween(engine::Node& node, const Item& from, const Item& to, float rate) = 0;

private:
    const Item& at(std::size_t index) { return static_cast<const Item&>(*getKeyframes()[index]); }
};

// Changes the opacity of the node and its direct children.
class AlphaTrans : public engine::Copying<AlphaTrans, NodeTrans<AlphaInfoItem>> {
protected:
    bool checkShowNode(const engine::Node* node) const override;
    void show(engine::Node& node, const AlphaInfoItem& keyframe) override;
    void showBetween(engine::Node& node, const AlphaInfoItem& from, const AlphaInfoItem& to, float rate) override;
};

// Changes the node's position, relative to where the reference node was when the track began. Between two equal
// keyframes, the track leaves the node alone, so that other code can move it; RotateTrans and ScaleTrans do the same.
class PositionTrans : public engine::Copying<PositionTrans, NodeTrans<PositionInfoItem>> {
public:
    void transBegin() override;
    void transOver() override;

protected:
    void show(engine::Node& node, const PositionInfoItem& keyframe) override;
    void showBetween(engine::Node& node, const PositionInfoItem& from, const PositionInfoItem& to, float rate) override;

private:
    void takeBase();
    engine::Point m_base;
    bool m_hasBase = false;
};

class RotateTrans : public engine::Copying<RotateTrans, NodeTrans<RotateInfoItem>> {
protected:
    void show(engine::Node& node, const RotateInfoItem& keyframe) override;
    void showBetween(engine::Node& node, const RotateInfoItem& from, const RotateInfoItem& to, float rate) override;
};

class ScaleTrans : public engine::Copying<ScaleTrans, NodeTrans<ScaleInfoItem>> {
protected:
    void show(engine::Node& node, const ScaleInfoItem& keyframe) override;
    void showBetween(engine::Node& node, const ScaleInfoItem& from, const ScaleInfoItem& to, float rate) override;
};

// Changes the node's z order, but only at keyframes, not gradually.
class ZTrans : public engine::Copying<ZTrans, NodeTrans<ZInfoItem>> {
protected:
    void show(engine::Node& node, const ZInfoItem& keyframe) override;
    void showBetween(engine::Node& node, const ZInfoItem& from, const ZInfoItem& to, float rate) override;
};

// Plays a sound at its first keyframe.
class AudioTrans : public engine::Copying<AudioTrans, Transform> {
public:
    void setSoundEffect(const std::string& name) { m_soundEffect = name; }
    const std::string& getSoundEffect() const { return m_soundEffect; }
    void transBegin() override;

private:
    std::string m_soundEffect;
};

// Doesn't change the node. It only keeps the clip running until its last keyframe.
class DelayTrans : public engine::Copying<DelayTrans, Transform> { };
