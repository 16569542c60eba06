#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// The workshop's page with materials and experience props. It shows how many of each the player has, and makes better
// materials out of lesser ones.
class EquipmentMaterialNode : public GameScreen<engine::Node>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<EquipmentMaterialNode> create() { return engine::createNode<EquipmentMaterialNode>(); }
    bool init() override;

    void choiceMaterial() { choose(Materials); }
    void choiceExperienceProp() { choose(ExperienceProps); }

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* material) override;
    engine::Ref<engine::Node> createContentNode(engine::Object* material, BuildScrollView* list) override;

private:
    enum Kind { Materials, ExperienceProps };

    void choose(Kind kind);
    void flush();
    void showStock();
    ListItems makeable() const;

    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildScrollView> m_list;
    Kind m_kind = Materials;
};
