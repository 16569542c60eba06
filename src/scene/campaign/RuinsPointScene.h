#pragma once

#include "sample/campaign/RuinsChapter.h"
#include "scene/campaign/PointScreen.h"

// A chapter of the ruins. The player attacks its points with three fleets, and can beat each point once in a period.
class RuinsPointScene : public PointScreen {
public:
    static engine::Ref<RuinsPointScene> create(int chapter) { return engine::createNode<RuinsPointScene>(chapter); }
    bool init(int chapter);
    using PointScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    // Shows what is in the chapter's chest, and lets the player open it if it is ready.
    static void clickChest(int chapter);

protected:
    std::vector<PointGrid::Point> points() const override;
    void emigrated(int point) override;
    void flushFoot() override;
    int chapter() const override { return m_chapter->getSid(); }
    bool isOwn(const SweepResult& result) const override;

private:
    engine::Ref<RuinsChapter> m_chapter;
};
