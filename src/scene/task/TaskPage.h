#pragma once

#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "sample/task/Task.h"
#include "ui/BuildScrollView.h"

// A page of the task screen: a list of headings and tasks, each with a button for what can be done about it now.
class TaskPage : public engine::Node, public ScrollViewContentProducer {
public:
    enum Button { NoButton, Complete = 204, Accept = 207, Jump = 208 }; // nodes of newTaskNode.ccbi

    bool init(engine::Size size);
    using Node::init;
    virtual void flush();
    virtual bool hasReward() const = 0;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;

protected:
    struct State {
        Button button = NoButton;
        std::string progress;
        const char* caption = nullptr; // text key for the button, if its caption isn't the usual one
    };

    virtual ListItems createScrollArray() const = 0;
    virtual State stateOf(const Task& task) const = 0;
    virtual void press(Button button, Task& task) = 0;
    virtual engine::Rect listArea() const { return { {}, getContentSize() }; }

    // Shows the task in a node that has the same tags as a cell of the list.
    void flushTaskNodeItem(const engine::Ref<Task>& task, engine::Node& cell);
    void showTaskInfo(Task& task) const;
    static engine::Ref<engine::Object> heading(const std::string& text);

private:
    void tapped(engine::Object* item);

    engine::Ref<BuildScrollView> m_list;
    engine::Rect m_listArea;
};
