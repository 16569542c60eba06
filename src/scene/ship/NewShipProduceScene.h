/*
 * Joins three pages that are made by makePage() and refreshed by events through change() and
 * changeO(). The product list calls back through the content producer methods and passes each ship
 * as an Integer with its sid. m_products and m_repairs are null until their pages are made, so
 * code that runs on events tests them first.
 */
#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/fleet/RepairPage.h"

// The yard for stealth ships, with three pages: the ships in the yard, the ships that it can build, and the repair of damaged ships
class NewShipProduceScene : public PagedScreen, public Openable, public ScrollViewContentProducer {
public:
    ~NewShipProduceScene() override;
    void open(engine::Object*) override;
    bool init() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* event) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* sid) override;
    engine::Ref<engine::Node> createContentNode(engine::Object* sid, BuildScrollView* list) override;
    int hasNode(engine::Object* sid, const Cells& cells) override;
    void flashNode(engine::Object* sid, engine::Node* cell) override;

private:
    // These names follow the order of the tab titles given to PagedScreen::init().
    static constexpr Page YardPage = FirstPage;
    static constexpr Page ProducePage = SecondPage;
    static constexpr Page RepairsPage = ThirdPage;

    engine::Ref<engine::Node> makePage(Page page) override;
    engine::Ref<engine::Node> makeYard();
    engine::Ref<engine::Node> makeRepairs();
    void flush();
    void flushShip();

    engine::Ref<engine::Node> m_yard;
    // The nodes of the ships now moored, which flushShip() removes and fills anew.
    std::vector<engine::Ref<engine::Node>> m_ships;
    engine::Ref<BuildScrollView> m_products;
    engine::Ref<RepairPage> m_repairs;
};
