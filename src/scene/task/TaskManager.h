#pragma once

#include "scene/GameScreen.h"

class Task;

// The strip on the main screen that names the main quest.
class TaskManager : public GameScreen<engine::Node> {
public:
    static engine::Ref<TaskManager> create();
    // Opens the screen where the task is done, and shows the task's description there.
    static void jumpScene(int taskSid);

    bool init() override;
    void onEnter() override;
    void change(engine::Object* source, int code) override;

private:
    void flushMainQuestNode();
    void clickMainQuestNode();
    static void showTaskInfoNode(const Task& task);

    engine::Ref<engine::Node> m_strip;
    engine::Ref<engine::Node> m_area; // takes the taps on m_strip
    engine::Ref<Task> m_task;
};
