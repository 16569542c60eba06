#pragma once

#include "game/activity/ProgreesivePromotionsManager.h"
#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// A sea chart with a way from harbour to harbour. Each harbour has a task and a reward, and the player's ship lies at the
// harbour that he has reached.
class ProgreesivePromotionsScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

private:
    void flushProgreesivePiont();
    void showPoint(engine::Node& node, const ProgreesivePoint& point, ProgreesivePromotionsManager::State state);
    void sailTo(const engine::Node& point);

    engine::Ref<engine::Node> m_chart;
    int m_shipAt = 0; // sid of the point where the ship lies; 0 until the chart first shows the ship
};
