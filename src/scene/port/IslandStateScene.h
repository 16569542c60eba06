#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/port/AutoBuilding.h"
#include "ui/BuildScrollView.h"

// The island's state on three pages: its resources with props that bring more, the services (effects that props bring for
// some time), and its buildings.
class IslandStateScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    static engine::Ref<IslandStateScene> create() { return engine::createNode<IslandStateScene>(); }
    static std::vector<int> offeredServices(); // the services that the second page lists
    // The Integer `page` tells which page to show first; without it, the first page comes.
    void open(engine::Object* page) override;
    bool init() override;

    void choiceResource() { choose(FirstPage); }
    void choiceState() { choose(SecondPage); }
    void choiceBuilding() { choose(ThirdPage); }

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    engine::Ref<engine::Node> createContentNode(engine::Object* item, BuildScrollView* list) override;
    int hasNode(engine::Object* item, const Cells& cells) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    static void addProtectedAmount(engine::Node& page);
    void resetBuildScrollView();
    void showWhetherAllIsBuilt();

    std::vector<std::vector<int>> m_offers; // props that bring a resource, for each resource from metal on
    engine::Ref<BuildScrollView> m_buildings;
    ListItems m_rows; // the rows of `m_buildings`
    engine::Ref<engine::Node> m_allBuiltSign;
    engine::Ref<AutoBuilding> m_autoBuilding;
};
