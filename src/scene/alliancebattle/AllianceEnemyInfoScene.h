#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// Hostile alliances: who could be one, the wars with them, and what those have brought.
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
