#pragma once

#include "sample/campaign/RuinsChapter.h"
#include "scene/campaign/PointScreen.h"

// A chapter of the ruins: three fleets fight for a point, once in each period.
class RuinsPointScene : public PointScreen {
public:
    static engine::Ref<RuinsPointScene> create(int chapter) { return engine::createNode<RuinsPointScene>(chapter); }
    bool init(int chapter);
    using PointScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    // The chapter's chest, for whoever shows it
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
