#pragma once

#include "decor/SliderAdapter.h"
#include "sample/island/Troop.h"
#include "ui/BuildScrollView.h"

#include <functional>

// Lets the player choose a kind of ship from a grid, and their number with a slider that the screen adds.
class ShipChooser : public engine::Node, public ScrollViewContentProducer, public SliderAdapterListener {
public:
    struct Offer {
        std::function<std::vector<engine::Ref<Troop>>()> ships; // the ships on offer, one Troop for each kind
        std::function<int(int sid)> most = {}; // the most ships of a kind that the player can choose; without this, all
        // Called when the player chooses another kind, and when the number of its ships has changed.
        std::function<void(int sid)> chosen = {};
        std::function<void()> sure = {}; // called when the player taps the chosen kind again
        bool beginsWithAll = false; // whether the slider begins with all ships of a kind, not with one
    };

    static engine::Ref<ShipChooser> create(engine::Size size, const engine::Ref<SliderAdapter>& amount, Offer offer)
    {
        return engine::createNode<ShipChooser>(size, amount, std::move(offer));
    }
    using Node::init;
    bool init(engine::Size size, const engine::Ref<SliderAdapter>& amount, Offer offer);

    // Shows the ships that are on offer now, and keeps the player's choice as far as possible.
    void flush();
    void beginAnew() { focus(m_sid); } // sets the slider back to its first number, after the player has given ships away
    int getSid() const { return m_sid; } // the chosen kind, 0 if there are no ships
    int getCount() const;
    const std::vector<engine::Ref<Troop>>& getShips() const { return m_ships; }

    void sliderValueChange(int value) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* ships) override;
    // A cell that shows the number of ships of one kind; null if the data doesn't know the kind.
    static engine::Ref<engine::Node> makeCell(const Troop& ships);

private:
    int countOf(int sid) const;
    int firstKind() const { return m_ships.empty() ? 0 : m_ships.front()->getSid(); }
    void tap(int sid);
    void focus(int sid);
    void mark(bool isChosen);
    void setRange(int value);
    engine::Node* cellOf(int sid) const;

    Offer m_offer;
    engine::Ref<SliderAdapter> m_amount;
    std::vector<engine::Ref<Troop>> m_ships;
    engine::MenuItem::Handler m_tapped;
    engine::Ref<BuildScrollView> m_grid;
    int m_sid = 0;
};
