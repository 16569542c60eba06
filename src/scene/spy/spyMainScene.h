/*
 * Declares a paged screen that is also the content producer of its own spy list and a target for
 * opening by name. The list asks hasNode() whether an item already has a cell, and the flash
 * methods then bring a kept cell up to date.
 */
#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/spy/SpyEnergyPage.h"

// The espionage building: a page with the player's spies, and one where he exchanges their full archive for spy gear.
class spyMainScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    engine::Ref<engine::Node> createContentNode(engine::Object* item, BuildScrollView*) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;
    void flashContentNode(engine::Object* item, engine::Node* detail) override;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void flushSpyNode();

    engine::Ref<BuildScrollView> m_list;
    // Null until makePage() has built the second page.
    engine::Ref<SpyEnergyPage> m_energy;
};
