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
