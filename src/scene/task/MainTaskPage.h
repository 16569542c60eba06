#pragma once

#include "scene/task/TaskPage.h"

// A page with the main quest, and below it the other tasks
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
