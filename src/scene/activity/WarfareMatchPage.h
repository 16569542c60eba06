#pragma once

#include "game/activity/MilitaryMatchInfo.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// The kinds of fights that count in the points race. A tap on one of them shows its rewards for points.
class WarfareMatchPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<WarfareMatchPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    ListItems items() const;
    void flush();
    void toggle(engine::Object* tapped);
    engine::Ref<engine::Node> makeMatch(MilitaryMatchInfo& match) const;
    engine::Ref<engine::Node> makeStep(const MilitaryMatchRewardInfo& step) const;

    engine::Ref<BuildScrollView> m_list;
    int m_open = 0; // type of the match whose rewards are shown; 0: none
};
