#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// Alliances that can be marked as hostile, the wars with them, and the reports of these wars
class AllianceEnemyInfoScene : public PagedScreen, public Openable {
public:
    static engine::Ref<AllianceEnemyInfoScene> create() { return engine::createNode<AllianceEnemyInfoScene>(); }
    bool init() override;
    void open(engine::Object* parameter) override;
    void onEnter() override;
    void onExit() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
