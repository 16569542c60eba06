#pragma once

#include "scene/SlidingScreen.h"
#include "ui/BuildScrollView.h"

// The alliances' war round by round: who has met whom, with the report of each fight and the rankings.
class NewAllianceWarPkScene : public SlidingScreen, public ScrollViewContentProducer {
public:
    static void show();
    bool init() override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* fight) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void showCurrent();
    void flushView(const ListItems& fights, int round);
    void flushMenu();
    void turn(int step);
    void showClock();

    engine::Ref<BuildScrollView> m_list;
    int m_round = 0; // the round on the screen; 0 before the war's first round
    int m_latest = 0;
};
