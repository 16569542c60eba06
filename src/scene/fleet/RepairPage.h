#pragma once

#include "decor/ControlSlider.h"
#include "engine/text/Label.h"
#include "sample/island/DamageShip.h"
#include "ui/BuildScrollView.h"

// The page with damaged ships. The player chooses with sliders how many ships of each kind he pays to repair.
class RepairPage : public engine::Node, public ScrollViewContentProducer {
public:
    enum Yard { Dock, StealthYard };

    // `page` is the node of the screen's layout document that shows the damaged ships.
    static engine::Ref<RepairPage> create(engine::Node* page, Yard yard = Dock);
    bool init(engine::Node* page, Yard yard);
    using Node::init;

    void setShown(bool shown);
    void flush();
    engine::Ref<engine::Node> createInfoNode(engine::Object* ships) override;

private:
    struct Row {
        engine::Ref<DamageShip> ships;
        engine::Ref<ControlSlider> slider;
        engine::Ref<engine::Label> number;
    };

    void chooseAgain(const Row& before);
    void step(const engine::Ref<ControlSlider>& slider, float by);
    void choiceAll();
    bool isAllChosen() const;
    std::vector<engine::Ref<DamageShip>>& damagedShips() const;
    void flushPrice();
    void repair(bool withGems);

    engine::Weak<engine::Node> m_page;
    Yard m_yard = Dock;
    engine::Ref<BuildScrollView> m_list;
    std::vector<Row> m_rows;
    std::vector<engine::Ref<Troop>> m_chosen;
    std::int64_t m_gold = 0;
    std::int64_t m_gems = 0;
};
