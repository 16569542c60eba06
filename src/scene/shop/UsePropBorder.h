#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"
#include "scene/shop/PropRow.h"

#include <string>
#include <vector>

// Offers props that bring a resource of which the player has too little. He can use props that he has, or buy some and
// use them at once.
class UsePropBorder : public FormScreen, public PropRow, public Openable {
public:
    static constexpr int tag = 8888;
    static constexpr int eventClosed = 2945; // SliderAdapter::eventPayable happens to have the same number

    // Sids of the props that bring a resource: "money", "metal", "oil", "silicon", "uranium" or "energy"
    static std::vector<int> sidsOf(const std::string& resource);
    // Tells the player the reason. A button leads to the props.
    static void offer(const std::string& reason, const std::string& resource);
    static engine::Ref<UsePropBorder> create(const std::vector<int>& sids) { return engine::createNode<UsePropBorder>(sids); }
    // The parameter is the name of a resource, as for sidsOf.
    void open(engine::Object* resource) override;
    bool init(const std::vector<int>& sids);
    void onExit() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object*, int code, engine::Object* object) override { showRewards(code, object); }

private:
    ListItems items() const;

    std::vector<int> m_sids;
    std::vector<int> m_onlyOwned; // sids of props that aren't offered to players who have none
    engine::Ref<BuildScrollView> m_list;
};
