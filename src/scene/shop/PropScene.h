#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "scene/shop/PropRow.h"

#include <map>

// The player's bag, the market, and offers of which there is only a limited number.
class PropScene : public SlidingScreen, public PropRow, public Openable {
public:
    enum Tab { Bundle, Market, Limited };

    static engine::Ref<PropScene> create() { return engine::createNode<PropScene>(); }
    // The parameter is the Tab to begin with, as an Integer.
    void open(engine::Object* tab) override;
    bool init() override;
    void choose(Tab tab);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object*, int code, engine::Object* object) override { showRewards(code, object); }

private:
    static constexpr int kinds = 4; // lists in the bag, and in the market: all props, and three types of props

    static std::vector<int> ownedProps();
    static std::vector<int> soldProps();
    static ListItems itemsOf(Tab tab, int kind);
    static bool hasLimitedOffers();

    void chooseKind(int kind);
    void showTabs();
    void showList();
    void showFooter();
    void flush();
    void tick();

    engine::Ref<engine::Node> m_empty; // the sign that shows in place of an empty list
    std::map<std::pair<Tab, int>, engine::Ref<BuildScrollView>> m_lists; // lists that the player has already opened, by tab and kind
    Tab m_tab = Bundle;
    int m_kind = 0;
};
