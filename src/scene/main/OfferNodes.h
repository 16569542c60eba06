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
class QuartermasterNode : public ShortcutNode {
public:
    bool init() override { return ShortcutNode::init("QuartermasterNode.ccbi"); }
    void link() override;
    void show() override;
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

// A package that VIP players can buy for some days. It glows until the player has looked at it.
class VipActivityNode : public ShortcutNode {
public:
    bool init() override;
    void link() override { fire(2730, this); }
    void show() override;
    void change(engine::Object* source, int code) override;

private:
    engine::Ref<engine::Node> m_glow;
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
