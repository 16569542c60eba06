#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyOrder.h"

class spySkill;

// Lets a spy learn a skill of one colour, or exchange the skill of that colour for another. Opens with a SpyOrder, which
// holds the spy and the colour.
class spyChangeSkillScene : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    spySkill* getHeldSkill() const;
    void flushNode();
    void changeSkill();
    void sureChangeSkill();
    void showSkillInfo();
    void pause();
    void resume();

    engine::Ref<SpyOrder> m_place;
};
