#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"

class spyInfo;

// Another player's port, with the player's spies who are there and what they can do to it. Closes once the last spy has
// left.
class spyInvestigationRootScene : public SlidingScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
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
    engine::Ref<engine::Node> m_skills; // buttons for the skills of the chosen spy
    int m_chosen = 0; // id of the spy whose skills are shown
};
