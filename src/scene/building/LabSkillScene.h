#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "ui/BuildScrollView.h"

#include <array>
#include <optional>

class Skill;

// The laboratory, where star stones make each kind of ship stronger for good.
class LabSkillScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    static constexpr int starStone = 2009;

    static engine::Ref<LabSkillScene> create() { return engine::createNode<LabSkillScene>(); }
    void open(engine::Object* parameter) override;
    bool init() override;
    void action(client::ActionEvent& event) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* ship) override;

    // Why the skill can't rise now, for the player to read; empty where it can.
    static std::string lockOf(const Skill& skill);

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void chooseClass(int number);
    void gemValue();
    static void upgradeSkill(int skill);
    void resetSkill(int skill);
    static void buyStar();
    static void showInfo();

    static constexpr int classes = 5;
    engine::Ref<engine::Node> m_root;
    std::array<engine::Ref<BuildScrollView>, classes> m_lists;
    std::optional<float> m_gemValue; // of one level that is taken back, once the server has told it
    int m_toReset = 0; // a skill that waits for it
};
