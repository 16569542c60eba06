#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "ui/BuildScrollView.h"

#include <array>
#include <optional>

class Skill;

// The laboratory, where the player pays star stones to make kinds of ships stronger for good.
class LabSkillScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    static engine::Ref<LabSkillScene> create() { return engine::createNode<LabSkillScene>(); }
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void action(client::ActionEvent& event) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* ship) override;

    // The text that tells which level the player or other skills have to reach first; empty if none is missing.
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
    engine::Ref<engine::Node> m_content;
    std::array<engine::Ref<BuildScrollView>, classes> m_lists;
    std::optional<float> m_gemValue; // the price in gems for resetting one level, once the server has told it
    int m_toReset = 0; // the skill that the player wants to reset while the game asks for `m_gemValue`
};
