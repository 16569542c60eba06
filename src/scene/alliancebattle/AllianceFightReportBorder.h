#pragma once

#include "scene/PagedScreen.h"

// Reports of the battle over the islands: those of the player's alliance, and those for everybody
class AllianceFightReportBorder : public PagedScreen {
public:
    static engine::Ref<AllianceFightReportBorder> create() { return engine::createNode<AllianceFightReportBorder>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
