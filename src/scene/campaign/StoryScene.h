#pragma once

#include "game/core/Openable.h"
#include "scene/campaign/ChapterChart.h"

class ChapterService;

// The campaign's chart. Chapters also give buffs, which wait beside them until the player switches them on.
class StoryScene : public ChapterChart, public Openable {
public:
    static engine::Ref<StoryScene> create() { return engine::createNode<StoryScene>(); }
    // The last chapter with a chest or a buff to take; 0 for none
    static int findReward();
    // For who is led here to fight: gets the chapter, as an Integer; the one that the player has reached without.
    void open(engine::Object* chapter) override;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void change(engine::Object* source, int code) override;

protected:
    std::vector<Place> places() const override;
    int current() const override;
    int rewarded() const override { return findReward(); }
    void openChapter(int chapter) override;
    void flushed() override;

private:
    void addBuff(int place, int sid);
    void createTips(int sid);
    void menuEn(int sid);

    engine::Ref<engine::Node> m_row; // those that work
    int m_pendingBuff = 0;
};
