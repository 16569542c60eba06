#pragma once

#include "game/core/Openable.h"
#include "scene/campaign/ChapterChart.h"

class ChapterService;

// The campaign's chart. A chapter's stars bring a buff, which waits beside the chapter until the player switches it on.
class StoryScene : public ChapterChart, public Openable {
public:
    static engine::Ref<StoryScene> create() { return engine::createNode<StoryScene>(); }
    // The last chapter with a chest or a buff that the player can take; 0 for none
    static int findReward();
    // Opens at `chapter`, an Integer, to lead the player to a fight; if it is null, at the chapter that he has reached.
    void open(engine::Object* chapter) override;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void change(engine::Object* source, int code) override;

protected:
    float chartWidth() const override { return 3600; }
    std::vector<Place> places() const override;
    int current() const override;
    int rewarded() const override { return findReward(); }
    void openChapter(int chapter) override;
    void flushed() override;

private:
    void addBuff(int place, int sid);
    void createTips(int sid);
    void menuEn(int sid);

    engine::Ref<engine::Node> m_row; // the buffs that the player has switched on
    int m_pendingBuff = 0;
};
