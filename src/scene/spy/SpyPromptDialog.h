#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyOrder.h"

class spySkill;

// Asks whether a spy is to use a skill for gems, and tells how long that skill is still at work. Opens with the SpyOrder.
class SpyPromptDialog : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    // Whether a stronger or a weaker skill of the same kind is at work already
    enum Conflict { None, Stronger, Weaker };

    void fill(const spySkill& skill);
    Conflict findConflict() const;
    void openSkill();
    void sureOpenSkill();

    engine::Ref<SpyOrder> m_order;
};
