#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "scene/fleet/FleetSlots.h"

#include <functional>
#include <string>
#include <vector>

// Where the player registers the fleets that fight for him in a war: one formation, or several that are saved together and may
// use the same ships. What he doesn't touch stays as it was saved, also while its ships are at sea.
class FleetSettingGeneralNode : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    using Fleets = std::vector<FleetPreset>; // by formation

    // The war tells what holds for it.
    struct War {
        struct Formation {
            const char* caption; // texts' keys
            const char* info;
        };
        const char* helpTitle; // texts' keys
        const char* help; // takes the lowest level
        // The first part of the keys of its other texts: "apply_level_limit", "apply_successful", "info", "enrolmentOver", "time1"
        // and "time19" (how long the player can still enrol or change his fleets)
        std::string texts;
        std::vector<Formation> formations;
        std::function<Fleets()> saved;
        std::function<void(const Fleets& fleets)> save;
        std::function<bool()> isEnrolled;
        std::function<int()> timeLeft; // in which fleets can be saved; -1 for none
        std::function<int()> lowestLevel;
        std::function<const char*()> whyClosed {}; // the key of what follows "enrolmentOver", or ""
        bool isFinal = false; // who has enrolled can't change his fleets
    };

    static engine::Ref<FleetSettingGeneralNode> create(War war) { return engine::createNode<FleetSettingGeneralNode>(std::move(war)); }
    using GameScreen::init;
    bool init(War war);

    // Shows the saved fleets in place of what the player has begun.
    void showSaved();
    void tellSaved(bool isNew) const;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void onEnter() override;
    void change(engine::Object* source, int code) override;

private:
    struct Formation {
        engine::Ref<engine::Node> places;
        engine::Ref<FleetSlots> slots;
        bool isTouched = false;
    };

    void addFormation(std::size_t number);
    void choose(std::size_t number);
    void flush(std::size_t number);
    void refresh();
    Fleets getFleets() const;
    void apply();
    void tick();
    bool isLocked() const { return m_war.isFinal && m_war.isEnrolled(); }
    std::string text(const char* key) const { return Global::translate(m_war.texts + key); }

    War m_war;
    engine::Ref<engine::Node> m_root;
    std::vector<Formation> m_formations;
    std::size_t m_chosen = 0;
};
