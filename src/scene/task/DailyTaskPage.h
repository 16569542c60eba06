#pragma once

#include "client/Timer.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/task/TaskPage.h"

// The orders of the day. The player carries out one at a time, and up to five a day. For gems, he gets other orders or can
// go on after the fifth.
class DailyTaskPage : public TaskPage, public client::TimerListener, public engine::SelectorResolver {
public:
    ~DailyTaskPage() override;
    void onEnter() override;
    void onExit() override;
    void flush() override;
    bool hasReward() const override;
    void onTimer(client::TimerEvent& event) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    ListItems createScrollArray() const override;
    State stateOf(const Task& task) const override;
    void press(Button button, Task& task) override;
    engine::Rect listArea() const override;

private:
    static int getResetsLeft();
    void accept(const Task& task);
    void gemCompleted();
    void dailyTaskCancel();
    void dailyTaskFlush();
    void dailyTaskReset();
    void showCountdown();

    engine::Ref<engine::Node> m_bar; // the buttons below the list
    bool m_wasFlushDue = false; // whether the player could get new orders of the day for free a second ago
};
