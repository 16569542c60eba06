#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "scene/crossserver/ServerWarFleet.h"
#include "ui/BuildScrollView.h"

struct CrossServerIntegrateChallenger;

// Where the player stands on the ladder, and whom he can fight there.
class LadderOpponents : public GameScreen<engine::Node>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static engine::Ref<LadderOpponents> create() { return engine::createNode<LadderOpponents>(); }
    bool init() override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

private:
    void flush();
    void flushborad();
    void flushCount();
    void flushAndBuyChangeIsEnable();
    void fightTarget(int opponent);
    void setAmry();
    static void buy();
    static void flushMenu();
    void rest();

    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildScrollView> m_list;
    engine::Weak<ServerWarFleet> m_fleet; // the open popup with the player's fleet
    bool m_isResting = false; // whether the button for other opponents is off for a moment
};
