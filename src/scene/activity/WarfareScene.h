#pragma once

#include "game/activity/MilitaryMatchRankList.h"
#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The screen of the points race: a page for the fights that count, and two for the prizes of players and alliances
class WarfareScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void change(engine::Object* source, int code) override;

    // Whether fights still bring points for the race
    static bool isFought();
    // Whether a screen of the points race has to close. If it was opened during the fights, that is when the fights end; otherwise when the
    // time to claim rewards ends.
    static bool isOver(bool wasFought);

    // Creates the head of a page, with a text and the time that is left. It has a button if `ranking` is given.
    static engine::Ref<engine::Node> createHead(const char* text, engine::MenuItem::Handler ranking = {});

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    static MilitaryMatchRankList::Type rankingOf(Page page);
    void askForPrizes();
    void showMarks(); // marks the pages on which the player can claim something
    void watch();

    bool m_isRace = true;
};
