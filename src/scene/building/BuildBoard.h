#pragma once

#include "engine/layout/SelectorResolver.h"
#include "engine/scene/Node.h"
#include "sample/building/Building.h"

// The part of a building's screen with the buttons to build, upgrade, hurry, cancel and pull down, and with the costs.
class BuildBoard : public engine::Node, public engine::SelectorResolver {
public:
    // On an empty site, `type` is the building that the player can build.
    static engine::Ref<BuildBoard> create(int site, int type) { return engine::createNode<BuildBoard>(site, type); }
    using Node::init;
    bool init(int site, int type);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void flush();
    void raiseCosts(float distance) { m_raised = distance; } // moves the costs up, from the next `flush` on

    // The building that stands on the player's site; null if the site is empty.
    static engine::Ref<Building> buildingOn(int site);
    // The building that stands on the site; if the site is empty, the template of the building that is meant for it.
    static engine::Ref<Building> buildingFor(int site, int type);

private:
    void show(std::initializer_list<int> controls);
    void upgradeProgressTime();
    void addCosts(const engine::Ref<Building>& building, engine::MenuItem* button);

    void startBuild();
    void upgradeBuild();
    void cancelBuild();
    void accelerateBuild();
    void immediateBuild();
    void removeBuild();
    void helpBuild();

    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::Node> m_costs;
    float m_raised = 0;
    int m_site = 0;
    int m_type = 0;
};
