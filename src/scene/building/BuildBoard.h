#pragma once

#include "engine/layout/SelectorResolver.h"
#include "engine/scene/Node.h"
#include "sample/building/Building.h"

// What can be done with a building now, with its costs: begin it, build it up, hurry it, give it up, pull it down.
class BuildBoard : public engine::Node, public engine::SelectorResolver {
public:
    // What stands on the site, or may be built there.
    static engine::Ref<BuildBoard> create(int site, int type) { return engine::createNode<BuildBoard>(site, type); }
    using Node::init;
    bool init(int site, int type);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void flush();
    void raiseCosts(float distance) { m_raised = distance; } // from the next flush on

    // The island's building on the site; null while it is empty.
    static engine::Ref<Building> buildingOn(int site);
    // The same, or the template of what is meant for it.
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
