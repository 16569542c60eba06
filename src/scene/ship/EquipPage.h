#pragma once

#include "decor/FlipTableView.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

#include <array>

struct EquipmentGain;

// The workshop's page with the equipment of the five types of ships, a page for each type, and the bonuses that it gives. From
// here the player puts pieces on, trains them, and lifts them to their next tier.
class EquipPage : public GameScreen<engine::Layer>,
                  public engine::SelectorResolver,
                  public FlipTableViewDataSource,
                  public FlipTableViewDelegate {
public:
    static constexpr int shipTypes = 5;

    static engine::Ref<EquipPage> create() { return engine::createNode<EquipPage>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    engine::Size cellSizeForTable(FlipTableView*) override { return { 540, 345 }; }
    engine::Ref<engine::TableCell> tableCellAtIndex(FlipTableView*, unsigned index) override;
    unsigned numberOfCellsInTableView(FlipTableView*) override { return shipTypes; }
    void scrollOver(engine::Scroller*) override { showBonuses(); }

private:
    int page() const { return m_maps->getCurrentIdx(); }
    int fleetType() const { return 1 << page(); }
    void turn(int by);
    void bindSlots(engine::Node& map, int style);
    void flush();
    static void fillSlot(engine::Node& place, int style, int slot);
    void equip(int style, int slot);
    void showBonuses();
    static void showGainTips(const EquipmentGain& gain);
    void advance();
    void upSteps();

    engine::Ref<engine::Node> m_root;
    engine::Ref<FlipTableView> m_maps;
    std::array<engine::Ref<engine::Node>, shipTypes> m_ships;
};
