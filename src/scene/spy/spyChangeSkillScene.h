#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyOrder.h"

class spySkill;

// A place for a skill of one colour: something new can be learnt there, or something else. It is opened with the spy and
// the colour.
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
