/*
 * Combines three roles in one page: it reacts to game events, resolves the names of handlers in
 * its layout, and makes the rows of its list. m_root has to be filled before the private methods
 * run, since they look up their nodes in it.
 */
#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// The alliance's treasure boxes, and what the player has found in them.
class TreasurePage : public GameScreen<>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<TreasurePage> create() { return engine::createNode<TreasurePage>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void showRecords();
    void show() const;
    void flushBoxState() const;

    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildScrollView> m_recordListView;
};
