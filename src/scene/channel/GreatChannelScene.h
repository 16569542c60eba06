#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

class GreatRankingPage;
class GreatTopListPage;

// The great channel: the points of the player's degree, or the choice of one, and who is ahead.
class GreatChannelScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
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

    engine::Ref<engine::Node> m_points; // or the degrees
    engine::Ref<GreatRankingPage> m_ranking;
    engine::Ref<GreatTopListPage> m_topList;
    bool m_isPlaying = false; // as the first page shows it
};
