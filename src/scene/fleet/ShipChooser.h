#pragma once

#include "decor/SliderAdapter.h"
#include "sample/island/Troop.h"
#include "ui/BuildScrollView.h"

#include <functional>

// Chooses ships: the kind from a grid, the number with the slider of a panel that the screen adds.
class ShipChooser : public engine::Node, public ScrollViewContentProducer, public SliderAdapterListener {
public:
    struct Offer {
        std::function<std::vector<engine::Ref<Troop>>()> ships; // that there are, by kind
        std::function<int(int sid)> most = {}; // of a kind at once; all of them without it
        std::function<void(int sid)> chosen = {}; // a kind, or there are more or fewer of it
        std::function<void()> sure = {}; // the chosen kind was tapped again
        bool beginsWithAll = false; // or with one ship
    };

    static engine::Ref<ShipChooser> create(engine::Size size, const engine::Ref<SliderAdapter>& amount, Offer offer)
    {
        return engine::createNode<ShipChooser>(size, amount, std::move(offer));
    }
    using Node::init;
    bool init(engine::Size size, const engine::Ref<SliderAdapter>& amount, Offer offer);

    // There are other ships now. What is chosen stays so, as far as it is still there.
    void flush();
    void beginAnew() { focus(m_sid); } // with the first number, after an order
    int getSid() const { return m_sid; } // 0 where there was nothing to choose
    int getCount() const;
    const std::vector<engine::Ref<Troop>>& getShips() const { return m_ships; }

    void sliderValueChange(int value) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* ships) override;
    // A cell that shows so many ships of one kind; null for one that the game doesn't know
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
    int m_sid = 0; // the kind that is counted
};
