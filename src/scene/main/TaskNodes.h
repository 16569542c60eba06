#pragma once

#include "scene/main/CountdownNode.h"

// The button for the tasks, with a bubble while a reward waits.
class QuickTaskNode : public ShortcutNode {
public:
    static constexpr int eventOpen = 1075;

    bool init() override;
    void link() override { fire(eventOpen, this); }
    void show() override;
    bool isConcernedBy(int event) const override;
};

// The button for the daily rewards, which floats over the port while there is something to take
class DailyAwardNode : public ShortcutNode {
public:
    static constexpr int eventOpen = 1129;

    bool init() override { return ShortcutNode::init("dailyAwardShortcutNode.ccbi"); }
    void link() override { fire(eventOpen, this); }
    void show() override;
    bool isConcernedBy(int event) const override;
};

// The button for the daily lottery. It pulses until the day's first free draw, and while dealt boxes wait to be opened.
class DailyLottoNode : public ShortcutNode {
public:
    static constexpr int eventOpen = 1267;
    static constexpr int eventShown = 1290;
    static constexpr int eventHidden = 1291;

    bool init() override { return ShortcutNode::init("dailyLottoShortcutNode.ccbi"); }
    void link() override { fire(eventOpen, this); }
    void show() override;
    bool isConcernedBy(int event) const override;
};

class DailyDiscountNode : public CountdownNode {
public:
    static constexpr int eventOpen = 1279;

    bool init() override { return ShortcutNode::init("dailyDiscountShortcutNode.ccbi"); }
    void link() override { fire(eventOpen, this); }
    bool isConcernedBy(int event) const override;

protected:
    int getEndTime() const override;
};

// The button for the welfare hub, which pulses while the player can take something there.
class SupportCenterNode : public ShortcutNode {
public:
    static constexpr int eventOpen = 1948;

    bool init() override;
    void link() override { fire(eventOpen, this); }
    void show() override;

protected:
    void onTimer() override;

private:
    static bool hasSomething();
};

// The button for the search for officers, with a bubble while a box of chips is free.
class OfficerBoxNode : public ShortcutNode {
public:
    bool init() override;
    void link() override;
    void show() override;
    bool isConcernedBy(int event) const override;
};
