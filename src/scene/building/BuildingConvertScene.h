#pragma once

#include "game/building/BuildingRules.h"
#include "scene/PagedScreen.h"
#include "ui/BuildScrollView.h"

class Building;

// The screen on which the player converts a building into another type for honour coins. The building keeps its level.
class BuildingConvertScene : public PagedScreen, public ScrollViewContentProducer, public BuildingConvertSceneRules {
public:
    // The types into which a building of this type can be converted.
    static std::vector<int> targetsOf(int type);
    static int priceOf(int target);
    // The highest shipyard can't be converted, so that the player can go on building ships.
    static bool canConvert(const Building& building);
    // Opens the screen for the building on a site. If the building is busy, only tells the player so.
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
    // The key of the text that says why the building can't be converted now; null if it can.
    static const char* findObstacle(int site);
    void buildingConvert(int target);

    engine::Ref<BuildScrollView> m_list;
    int m_site = 0;
    int m_type = 0; // the building's kind before it is converted
};
