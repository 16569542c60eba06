#pragma once

#include "scene/PagedScreen.h"

// The ships of an alliance: members give them here, and see who has given what.
class AllianceFightShipsScene : public PagedScreen {
public:
    static engine::Ref<AllianceFightShipsScene> create() { return engine::createNode<AllianceFightShipsScene>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
