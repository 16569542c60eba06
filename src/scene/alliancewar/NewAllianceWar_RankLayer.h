#pragma once

#include "scene/PagedScreen.h"

// The fighters of both alliances by what they have done in the war, as it stood when the player asked.
class NewAllianceWar_RankLayer : public PagedScreen {
public:
    static void show();
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
