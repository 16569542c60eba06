#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "scene/task/AchievementPage.h"
#include "scene/task/DailyTaskPage.h"
#include "scene/task/MainTaskPage.h"

// What the player is asked to do, what he gets for it, and what he has achieved.
class TaskScene : public SlidingScreen, public Openable {
public:
    enum Page { Tasks, Daily, Achievements };

    static engine::Ref<TaskScene> create() { return engine::createNode<TaskScene>(); }
    // Gets the page as an Integer, or nothing: then it is the one where a reward waits.
    void open(engine::Object* page) override;
    bool init() override;
    void choicePage(Page page);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();

    engine::Ref<engine::Node> m_root;
    engine::Ref<MainTaskPage> m_tasks;
    engine::Ref<DailyTaskPage> m_daily;
    engine::Ref<AchievementPage> m_achievements;
};
