#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The ladder on which captains of all servers fight: opponents, ranking, and the shop for its tokens.
class ServerWarPer : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
