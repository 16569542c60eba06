#pragma once

#include "game/activity/MilitaryMatchRankList.h"
#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The points race: the fights that count, and the prizes for players and alliances.
class WarfareScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    void change(engine::Object* source, int code) override;

    // There is still something to fight for.
    static bool isFought();
    // The fights are, or else the claims that follow them: what was opened for them closes.
    static bool isOver(bool wasFought);

    // Of a page: what it is about, and the time that is left. It has a button where there is somewhere to go.
    static engine::Ref<engine::Node> createHead(const char* text, engine::MenuItem::Handler ranking = {});

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    static MilitaryMatchRankList::Type rankingOf(Page page);
    void showMarks(); // where something can be claimed
    void watch();

    bool m_isRace = true;
};
