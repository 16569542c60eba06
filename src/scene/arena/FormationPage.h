#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "scene/fleet/FleetSlots.h"

#include <functional>
#include <memory>

// Options of a FormationPage. The defaults are those of the arena.
struct FormationLook {
    const char* document = "challenge_fleet_setting.ccbi"; // "serverwar_formation.ccbi" fits into a popup
    std::shared_ptr<FleetChoicer> choicer {}; // if set, chooses from other ships than the player's, or with another limit
    const char* saveKey = "challenge_scene_save_setting";
    bool mayBeEmpty = false; // whether the player can save an empty formation, so that no fleet of his fights any more
};

// A page that shows the fleet that the player has saved for later fights, and lets him make up another one.
//
//   auto page = FormationPage::create([] { return FleetChoicer::presetOf(player.getChallengeFleetArray()); },
//       [](const FleetPreset& fleets) { make<ArenaHandler>()->saveSetting(fleets); });
//   page->cancelsetting(); // once the fleet has been saved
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
    // Shows the saved fleet. If there is none, the player can make up his first one.
    void cancelsetting();
    // Shows the saved fleet after a new login. What the player is making up stays until he has saved it.
    void flushSaved();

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
