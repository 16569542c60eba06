#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

// Both alliances of the war side by side below a screen's title, and a banner for the winner. Buttons open the list of each
// alliance's fighters.
class WarSides : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    static engine::Ref<WarSides> create() { return engine::createNode<WarSides>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

private:
    struct Side;

    void show();
    void fill(int tag, const Side& side);
    void askForTeam(int alliance);

    engine::Ref<engine::Node> m_root;
};
