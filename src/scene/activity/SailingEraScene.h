#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "scene/GameScreen.h"

// The sailing era's route through the centuries. Each of its ten points has a task and a treasure.
class SailingEraScene : public GameScreen<>, public engine::SelectorResolver {
public:
    static engine::Ref<SailingEraScene> create() { return engine::createNode<SailingEraScene>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    enum Part { RoutePanel = 1, TaskPanel }; // nodes of sailingera_node.ccbi

    void selectTask(int number);
    void flushMenuItem();
    void flushJumpState();
    void playBoxAction();
    void showAward();
    static const MarivoPromotionsManager& record(); // asked anew each time, since a new login replaces the record
    bool isCurrent() const { return m_selected == record().getCurrentSid(); }
    engine::Node* route() const { return m_root->getChildByTag(RoutePanel); }
    engine::Node* taskPanel() const { return m_root->getChildByTag(TaskPanel); }

    engine::Ref<engine::Node> m_root;
    int m_selected = 1;
};
