#pragma once

#include "sample/campaign/Chapter.h"
#include "scene/campaign/PointScreen.h"

// A chapter of the campaign, with the chests that its stars open
class CheckPointScene : public PointScreen {
public:
    static engine::Ref<CheckPointScene> create(int chapter) { return engine::createNode<CheckPointScene>(chapter); }
    bool init(int chapter);
    using PointScreen::init;
    static bool isChestReady(Chapter& chapter, int chest);
    static bool isAnyChestReady(Chapter& chapter);

protected:
    std::vector<PointGrid::Point> points() const override;
    void emigrated(int point) override;
    void flushFoot() override;
    int chapter() const override { return m_chapter->getSid(); }

private:
    int stars() const;
    void clickChest(int chest);
    void tellRisenBuff();

    engine::Ref<Chapter> m_chapter;
    int m_buffLevel = 0; // level of the chapter's buff that the player has been told of
};
