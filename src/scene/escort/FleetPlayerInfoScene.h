/*
 * Declares a popup about a single convoy, whose record passes from create through createNode to
 * init and stays in m_target for the later methods.
 */
#pragma once

#include "game/escort/ChargeDartRecords.h"
#include "scene/PopupScreen.h"

// Shows a convoy's owner, and what the player gains if he plunders it.
class FleetPlayerInfoScene : public PopupScreen {
public:
    static engine::Ref<FleetPlayerInfoScene> create(const engine::Ref<ChargeDartTargetInfo>& target)
    {
        return engine::createNode<FleetPlayerInfoScene>(target);
    }
    using GameScreen::init;
    bool init(const engine::Ref<ChargeDartTargetInfo>& target);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    bool isOwn() const;
    void showPlunder() const;
    void fitFrame(float height) const;
    void openEmail() const;
    void attackEscort();
    void chooseFleets();

    // Set by init and empty before it. The callback for sending fleets shares it and can outlive
    // the popup.
    engine::Ref<ChargeDartTargetInfo> m_target;
};
