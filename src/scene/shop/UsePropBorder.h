#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"
#include "scene/shop/PropRow.h"

#include <string>
#include <vector>

// Offers what fills a store that lacks something: props to use, or to buy and use at once.
class UsePropBorder : public FormScreen, public PropRow, public Openable {
public:
    static constexpr int tag = 8888;
    static constexpr int eventClosed = 2945; // also SliderAdapter::eventPayable

    // What fills a store: "money", "metal", "oil", "silicon", "uranium" or "energy"
    static std::vector<int> sidsOf(const std::string& resource);
    // Says first that something is lacking.
    static void offer(const std::string& reason, const std::string& resource);
    static engine::Ref<UsePropBorder> create(const std::vector<int>& sids) { return engine::createNode<UsePropBorder>(sids); }
    // Gets the name of a resource.
    void open(engine::Object* resource) override;
    bool init(const std::vector<int>& sids);
    void onExit() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object*, int code, engine::Object* object) override { showRewards(code, object); }

private:
    ListItems items() const;

    std::vector<int> m_sids;
    std::vector<int> m_onlyOwned; // not offered to those who have none
    engine::Ref<BuildScrollView> m_list;
};
