#pragma once

#include "decor/SliderAdapter.h"
#include "game/fleet/FleetChoicer.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

#include <functional>
#include <memory>

// Chooses ships for one slot: the kind from a grid, the number with a slider.
class ChoiceFleetPanel : public GameScreen<>, public ScrollViewContentProducer, public SliderAdapterListener {
public:
    using Chosen = std::function<void(int sid, int num)>;

    static engine::Ref<ChoiceFleetPanel> create(std::shared_ptr<const FleetChoicer> choicer, Chosen chosen);
    bool init(std::shared_ptr<const FleetChoicer> choicer, Chosen chosen);
    using GameScreen::init;

    void close() { removeFromParent(); }
    void keyBackSingleClicked() override { close(); }

    void change(engine::Object* source, int code) override;
    void sliderValueChange(int value) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* ships) override;

private:
    void ok();
    void tapCell(int sid);
    void focus(int sid);
    engine::Node* cellOf(int sid) const;

    std::shared_ptr<const FleetChoicer> m_choicer;
    Chosen m_chosen;
    engine::Ref<SliderAdapter> m_amount;
    engine::MenuItem::Handler m_tapped;
    engine::Ref<BuildScrollView> m_grid;
    int m_sid = 0; // the kind that is counted
};
