#pragma once

#include "decor/FlipTableView.h"
#include "dialogs/GlassPane.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

struct GreatPointInfo;

// The great channel's page with the points of the chosen difficulty. It shows one point at a time, with its conditions and rewards.
class GreatPointsPage : public GameScreen<engine::Node>,
                        public engine::SelectorResolver,
                        public FlipTableViewDataSource,
                        public FlipTableViewDelegate,
                        public ScrollViewContentProducer {
public:
    static engine::Ref<GreatPointsPage> create() { return engine::createNode<GreatPointsPage>(); }
    bool init() override;
    void onExit() override;
    void change(engine::Object* source, int code) override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Size cellSizeForTable(FlipTableView*) override;
    engine::Ref<engine::TableCell> tableCellAtIndex(FlipTableView* table, unsigned index) override;
    unsigned numberOfCellsInTableView(FlipTableView*) override;
    void scrollOver(engine::Scroller*) override { flushScene(); }
    engine::Ref<engine::Node> createInfoNode(engine::Object* line) override;

private:
    GreatPointInfo* current() const; // the point that the page shows
    void turn(int step);
    void flushScene();
    void goFight() const;

    engine::Ref<engine::Node> m_root;
    engine::Ref<FlipTableView> m_points;
    engine::Ref<BuildScrollView> m_aims;
    engine::Weak<GlassPane> m_chest;
};
