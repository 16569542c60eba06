#pragma once

#include "engine/layout/SelectorResolver.h"
#include "sample/island/AttackEvent.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// Lists other players' fleets that protect the player's home. Only the fleet that he chooses fights, all others stand
// by.
class CoverBorder : public GameScreen<>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<CoverBorder> create() { return engine::createNode<CoverBorder>(); }
    bool init() override;
    void onEnter() override;
    void close();
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* event) override;

private:
    void flush();
    void closeIfEmpty();
    void tick();

    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildScrollView> m_list;
};
