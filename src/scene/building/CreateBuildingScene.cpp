// The screen that offers mines for a free site of the island.

#include "classLoad/ClassLoader.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "game/building/BuildHandler.h"
#include "game/building/BuildingSite.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "scene/building/BuildInfo.h"
#include "scene/building/BuildingScene.h"
#include "scene/building/ResourceBorder.h"
#include "ui/BuildScrollView.h"
#include "ui/CellOf.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// The values are the tags by which this screen finds the two nodes in the loaded panel.
enum BoardPart { StartButton, Ground }; // nodes of buildInfoBoard.ccbi
constexpr int captionLabel = 0;

// Gives the list its parts on request: closed rows from createInfoNode, refreshed rows through
// hasNode and flashNode, and the panel of an open row from createContentNode.
class CreateBuildingScene : public BuildingScene, public ScrollViewContentProducer {
public:
    Ref<Node> createInfoNode(Object* item) override
    {
        Ref<Node> cell = BuildInfo::create(*as<Building>(item));
        BuildScrollView::createMenuItem(cell.get());
        constexpr int openMark = 4;
        constexpr int closedMark = 5;
        // Both marks use the same picture. Turning it by -90 or 90 degrees makes them point
        // opposite ways, at the same place near the right edge.
        for (int tag : { openMark, closedMark }) {
            auto mark = Sprite::createWithSpriteFrameName("right_page_1.png");
            mark->setPosition(cell->getContentSize().width - 36, cell->getContentSize().height / 2);
            mark->setScale(0.6f);
            mark->setRotation(tag == openMark ? -90 : 90);
            cell->getChildByPath({ BuildInfo::Marks, tag })->addChild(mark);
        }
        cell->getChildByPath({ BuildInfo::Marks, openMark })->setVisible(false); // each row begins closed, without the mark of an open row
        return cell;
    }
    // Finding the row that already shows an item lets a reset refill it through flashNode instead
    // of building it again.
    int hasNode(Object* item, const Cells& cells) override { return cellOf(item, cells); }
    void flashNode(Object* item, Node* cell) override { BuildInfo::fill(*cell, *as<Building>(item)); }
    Ref<Node> createContentNode(Object* item, BuildScrollView*) override
    {
        Ref<Building> mine(as<Building>(item));
        Ref<Node> panel = LayoutReader::read("buildInfoBoard.ccbi").root;
        auto* start = panel->getChildByPath<MenuItem>({ StartButton, 1, 1 });
        // Captures the sid and the site by value, so the tap depends on neither this scene nor the
        // sample building. The handler for the order is made at the moment of the tap.
        start->setHandler([sid = mine->getSid(), site = getSite()](Object*) { make<BuildHandler>(sid, site)->startBuild(); });
        setLabel(*panel, { StartButton, captionLabel }, Global::translate("startBuild"));
        auto costs = ResourceBorder::create(mine, start, getSite());
        constexpr float belowCosts = 90, aboveCosts = 8;
        costs->setPosition(0, belowCosts);
        panel->addChild(costs);
        // The costs decide the height: with costs 200 high, the panel becomes 90 + 200 + 8 = 298
        // high. The ground is a node of its own and has to be given the same size.
        Size size { panel->getContentSize().width, belowCosts + costs->getContentSize().height + aboveCosts };
        panel->setContentSize(size);
        panel->getChildByTag(Ground)->setContentSize(size);
        return panel;
    }

protected:
    // Uses the list unchecked, so makePage has to have run before.
    void flush() override { m_list->reset(mines(), this); }
    std::vector<const char*> pageNames() const override { return { "resourceBuilding" }; }
    Ref<Node> makePage(Page) override
    {
        auto page = Node::create();
        constexpr float tabs = 46; // height of the tabs, which this screen doesn't have
        // The list takes over the room kept for the tabs: a page 700 high gives a list 746 high.
        m_list = BuildScrollView::create({ pageSize().width, pageSize().height + tabs }, mines(), this, 12);
        m_list->setPosition(listLeft, 10);
        page->addChild(m_list);
        return page;
    }
    bool isOffer() const override { return true; }

private:
    static ListItems mines()
    {
        ListItems all;
        // The mines stand in the list in the order of these sids.
        for (int sid : { 1, 2, 3 })
            all.push_back(Ref<Object>(BuildingFactory::instance()->getSample<Building>(sid)));
        return all;
    }

    Ref<BuildScrollView> m_list;
};

Delegating<CreateBuildingScene> createBuildingScene("CreateBuildingScene");

} // namespace
