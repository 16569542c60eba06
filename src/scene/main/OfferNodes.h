#pragma once

#include "scene/main/CountdownNode.h"

// What the server brings for a while.

class CheapGiftPacksNode : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("CheapGiftPacksNode.ccbi"); }
    void link() override { fire(3065, this); }

protected:
    int getEndTime() const override;
    bool isOffered() const override;
    void end() override;
};

// Two shops; it shines until they have been looked at.
class QuartermasterNode : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("QuartermasterNode.ccbi"); }
    void link() override;
    void show() override;

protected:
    int getEndTime() const override { return 0; }
};

class LotteryRecruitNode : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("LotteryRecruitNode.ccbi"); }
    void link() override { fire(2958, this); }

protected:
    int getEndTime() const override;
    bool isOffered() const override { return getSecondsLeft() >= 1; }
    void end() override;
};

class PersonalBossNode : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("personalBossNode.ccbi"); }
    void link() override;

protected:
    int getEndTime() const override;
    bool isOffered() const override { return getSecondsLeft() >= 1; }
};

// All promotions. A light runs round it until the player has looked at them.
class EfficientNode : public ShortcutNode {
public:
    bool init() override;
    void link() override;
    void change(engine::Object* source, int code) override;

private:
    void appear(bool isShown);

    engine::Ref<engine::Node> m_ring;
};
