#pragma once

#include "scene/task/TaskPage.h"

// The main quest, and below it the tasks that run beside it.
class MainTaskPage : public TaskPage {
public:
    void flush() override;
    bool hasReward() const override;

protected:
    ListItems createScrollArray() const override;
    State stateOf(const Task& task) const override;
    void press(Button button, Task& task) override;
    engine::Rect listArea() const override;

private:
    void createMainQuestNode();
    void openLink(const Task& task);

    engine::Ref<engine::Node> m_quest;
    engine::Ref<engine::Node> m_emptySign;
};
