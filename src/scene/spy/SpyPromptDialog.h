#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyOrder.h"

class spySkill;

// Asks whether a spy is to do something for gems, and tells what goes on already. It is opened with the order.
class SpyPromptDialog : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    // What the player has of the same kind already
    enum Conflict { None, Stronger, Weaker };

    void fill(const spySkill& skill);
    Conflict findConflict() const;
    void openSkill();
    void sureOpenSkill();

    engine::Ref<SpyOrder> m_order;
};
