#pragma once

#include "game/activity/ProgreesivePromotionsManager.h"
#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// A sea chart with harbours on a way, one after the other. Each has a task and a reward; the player's ship lies at the one that
// he has reached.
class ProgreesivePromotionsScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    void change(engine::Object* source, int code) override;

private:
    void flushProgreesivePiont();
    void showPoint(engine::Node& node, const ProgreesivePoint& point, ProgreesivePromotionsManager::State state);
    void sailTo(const engine::Node& point);

    engine::Ref<engine::Node> m_chart;
    int m_shipAt = 0; // a point's sid; 0 before the ship has come
};
