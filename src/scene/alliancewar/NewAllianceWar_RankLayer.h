#pragma once

#include "scene/PagedScreen.h"

// The rankings of both alliances' fighters, as they stood when the player asked for them
class NewAllianceWar_RankLayer : public PagedScreen {
public:
    static void show();
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
