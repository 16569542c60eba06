#pragma once

#include "game/activity/WarActivity.h"
#include "scene/PagedScreen.h"

#include <array>

// The points race's rankings of players and of alliances. The player's own row stands above the list.
class WarfareRankScene : public PagedScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<WarfareRankScene> create(const engine::Ref<WarActivity>& race, MilitaryMatchRankList::Type first)
    {
        return engine::createNode<WarfareRankScene>(race, first);
    }
    using PagedScreen::init;
    bool init(const engine::Ref<WarActivity>& race, MilitaryMatchRankList::Type first);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    void watch();
    void fill(Page page);
    static engine::Ref<engine::Node> makeRow(const MilitaryMatchCompetitorInfo& competitor, bool isSelf);

    engine::Ref<WarActivity> m_race; // the points race as the server last told it
    bool m_isRace = true;
    std::array<engine::Ref<engine::Node>, 2> m_contents; // the contents of the two pages; null until the player looks at a page
};
