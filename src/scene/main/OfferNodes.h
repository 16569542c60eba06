#pragma once

#include "scene/main/CountdownNode.h"

class CheapGiftPacksNode : public CountdownNode {
public:
    static constexpr int eventOpen = 3065;

    bool init() override { return ShortcutNode::init("CheapGiftPacksNode.ccbi"); }
    void link() override { fire(eventOpen, this); }

protected:
    int getEndTime() const override;
    bool isOffered() const override;
    void end() override;
};

// The button for the quartermaster's two shops. It shines until the player has looked at them.
class QuartermasterNode : public ShortcutNode {
public:
    bool init() override { return ShortcutNode::init("QuartermasterNode.ccbi"); }
    void link() override;
    void show() override;
};

class LotteryRecruitNode : public CountdownNode {
public:
    static constexpr int eventOpen = 2958;

    bool init() override { return ShortcutNode::init("LotteryRecruitNode.ccbi"); }
    void link() override { fire(eventOpen, this); }

protected:
    int getEndTime() const override;
    void end() override;
};

class PersonalBossNode : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("personalBossNode.ccbi"); }
    void link() override;

protected:
    int getEndTime() const override;
};

// The button for a package that VIP players can buy on some days. It glows until the player has looked at the package.
class VipActivityNode : public ShortcutNode {
public:
    static constexpr int eventOpen = 2730;

    bool init() override;
    void link() override { fire(eventOpen, this); }
    void show() override;
    void change(engine::Object* source, int code) override;

protected:
    void onTimer() override;

private:
    engine::Ref<engine::Node> m_glow;
};

// The button for all promotions. A light runs round it until the player has looked at them.
class EfficientNode : public ShortcutNode {
public:
    static constexpr int eventShown = 1192;
    static constexpr int eventHidden = 1193;

    bool init() override;
    void link() override;
    void show() override;
    void change(engine::Object* source, int code) override;

private:
    void appear(bool isShown);
    void watch(); // drops promotions that are over, and marks the button while a reward waits

    engine::Ref<engine::Node> m_ring;
};
