#pragma once

#include "game/activity/WarActivity.h"
#include "scene/PagedScreen.h"

// Who leads the points race: players, and alliances. The player's own row stands above the list.
class WarfareRankScene : public PagedScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<WarfareRankScene> create(const engine::Ref<WarActivity>& race, MilitaryMatchRankList::Type first)
    {
        return engine::createNode<WarfareRankScene>(race, first);
    }
    using PagedScreen::init;
    bool init(const engine::Ref<WarActivity>& race, MilitaryMatchRankList::Type first);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void watch();
    static engine::Ref<engine::Node> makeRow(const MilitaryMatchCompetitorInfo& competitor, bool isSelf);

    engine::Ref<WarActivity> m_race;
    bool m_isRace = true;
};
