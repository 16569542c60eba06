#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "scene/fleet/FleetSlots.h"

#include <functional>
#include <memory>

// What is different where the fleet isn't the arena's
struct FormationLook {
    const char* document = "challenge_fleet_setting.ccbi"; // "serverwar_formation.ccbi" fits into a popup
    std::shared_ptr<FleetChoicer> choicer {}; // over other ships than the player's, or with another limit
    const char* saveKey = "challenge_scene_save_setting";
    bool mayBeEmpty = false; // so that no fleet fights any more
};

// Where the player sees a fleet that is saved for fights to come, and makes up another one.
//
//   auto page = FormationPage::create([] { return FleetChoicer::presetOf(player.getChallengeFleetArray()); },
//       [](const FleetPreset& fleets) { make<ArenaHandler>()->saveSetting(fleets); });
//   page->cancelsetting(); // once it has been saved
class FormationPage : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    using Saved = std::function<FleetPreset()>;
    using Save = std::function<void(const FleetPreset& fleets)>;

    static engine::Ref<FormationPage> create(Saved saved, Save save, const FormationLook& look = {})
    {
        return engine::createNode<FormationPage>(std::move(saved), std::move(save), look);
    }
    using GameScreen::init;
    bool init(Saved saved, Save save, const FormationLook& look);

    void startsetting();
    // Shows the saved one, or lets the player make up his first.
    void cancelsetting();

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void setEditing(bool isEditing);
    void showLeadership() const;
    void saveSetting();

    Saved m_saved;
    Save m_save;
    FormationLook m_look;
    engine::Ref<engine::Node> m_root;
    engine::Ref<FleetSlots> m_slots;
    bool m_isEditing = false;
};
