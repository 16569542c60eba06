/*
 * Declares the task screen, which owns its three pages and keeps them for as long as it lives,
 * whichever one is visible.
 */
#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "scene/task/AchievementPage.h"
#include "scene/task/DailyTaskPage.h"
#include "scene/task/MainTaskPage.h"

class TaskScene : public SlidingScreen, public Openable {
public:
    // The values serve as indexes into the arrays of pages, tabs and rewards, and loops run from
    // Tasks to Achievements, so order and ends matter.
    enum Page { Tasks, Daily, Achievements };

    static engine::Ref<TaskScene> create() { return engine::createNode<TaskScene>(); }
    // `page` is an Integer. If it is null, a page with a reward opens.
    void open(engine::Object* page) override;
    bool init() override;
    void choicePage(Page page);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();

    engine::Ref<MainTaskPage> m_tasks;
    engine::Ref<DailyTaskPage> m_daily;
    engine::Ref<AchievementPage> m_achievements;
};
