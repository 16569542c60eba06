#pragma once

#include "game/building/BuildingRules.h"
#include "scene/PagedScreen.h"
#include "ui/BuildScrollView.h"

class Building;

// Turns a building into another kind for honour coins. It keeps its level.
class BuildingConvertScene : public PagedScreen, public ScrollViewContentProducer, public BuildingConvertSceneRules {
public:
    // What a building of that type can become
    static std::vector<int> targetsOf(int type);
    static int priceOf(int target);
    // The best shipyard stays one, so that the player can go on building ships.
    static bool canConvert(const Building& building);
    // Unless the building is busy, which a toast says.
    static void openFor(int site);

    static engine::Ref<BuildingConvertScene> create(int site) { return engine::createNode<BuildingConvertScene>(site); }
    using PagedScreen::init;
    bool init(int site);
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    // Why it can't be converted now: a key, null where it can.
    static const char* findObstacle(int site);
    void buildingConvert(int target);

    engine::Ref<BuildScrollView> m_list;
    int m_site = 0;
};
