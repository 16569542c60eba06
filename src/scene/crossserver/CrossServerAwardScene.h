#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// What the tournament between servers brings: the rewards, and how its finals have ended.
class CrossServerAwardScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void watchFinal();

    bool m_isFinalOver = false;
};
