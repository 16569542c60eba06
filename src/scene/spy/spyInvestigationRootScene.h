#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"

class spyInfo;

// Somebody else's port, with the player's spies who are there and what they can do to it. Once the last of them has left, it
// closes.
class spyInvestigationRootScene : public SlidingScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;

private:
    bool init() override;
    void addHead();
    void addEffects();
    void createSpyHeadList();
    void openSpySkillList(int spyId);
    void closeSkillList();
    void spyBack(int spyId);
    void sureSpyBack(int spyId);

    engine::Ref<engine::Node> m_spies;
    engine::Ref<engine::Node> m_skills; // of one of them
    int m_chosen = 0; // whose
};
