#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

class GreatRankingPage;
class GreatTopListPage;

// The screen of the great channel. Its first page shows the points to conquer, once the player has chosen a difficulty there. The
// others show the ranking and the best fights.
class GreatChannelScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void onExit() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    void showPeriod();
    void flushMarks();
    void tick();

    engine::Ref<engine::Node> m_points; // a GreatPointsPage, or a GreatDegreesPage until the player has chosen a degree
    engine::Ref<GreatRankingPage> m_ranking;
    engine::Ref<GreatTopListPage> m_topList;
    bool m_isPlaying = false; // whether m_points is a GreatPointsPage
};
