#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "scene/fleet/FleetSlots.h"

#include <functional>

// Where the player sees a fleet that is saved for fights to come, and makes up another one.
//
//   auto page = FormationPage::create([] { return FleetChoicer::presetOf(player.getChallengeFleetArray()); },
//       [](const FleetPreset& fleets) { make<ArenaHandler>()->saveSetting(fleets); });
//   page->cancelsetting(); // once it has been saved
class FormationPage : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    using Saved = std::function<FleetPreset()>;
    using Save = std::function<void(const FleetPreset& fleets)>;

    static engine::Ref<FormationPage> create(Saved saved, Save save)
    {
        return engine::createNode<FormationPage>(std::move(saved), std::move(save));
    }
    using GameScreen::init;
    bool init(Saved saved, Save save);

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
    engine::Ref<engine::Node> m_root;
    engine::Ref<FleetSlots> m_slots;
    bool m_isEditing = false;
};
