#pragma once

#include "scene/main/CountdownNode.h"

// The button for the reward that a player gets for staying in the game: it counts down, then waits to be tapped.
class OnLineRewardsNode : public CountdownNode {
public:
    static constexpr int eventOpen = 1295;

    bool init() override { return ShortcutNode::init("onlineRewards.ccbi"); }
    void link() override { fire(eventOpen, this); }
    bool isConcernedBy(int event) const override;

protected:
    int getEndTime() const override;
    bool isOffered() const override { return true; }
    void end() override;
    void onTimer() override;

private:
    void shake();
};

// The button for the reinforcements that a new player gets from time to time
class ReinforcementsNode : public CountdownNode {
public:
    static constexpr int eventOpen = 1322;

    bool init() override { return ShortcutNode::init("ReinforcementsNode.ccbi"); }
    void link() override { fire(eventOpen, this); }
    bool isConcernedBy(int event) const override;

protected:
    int getEndTime() const override;
    bool isOffered() const override;
    void end() override;
};
