#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "scene/fleet/FleetSlots.h"

#include <functional>
#include <string>
#include <vector>

// Here the player registers the fleets that fight for him in a war: one formation, or several that are saved together and may use
// the same ships. A formation that he doesn't touch stays as it was saved, also while its ships are at sea.
class FleetSettingGeneralNode : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    using Fleets = std::vector<FleetPreset>; // one for each formation

    // What the page has to know about a war
    struct War {
        struct Formation {
            const char* caption; // key of a text
            const char* info;
        };
        const char* helpTitle; // key of a text
        const char* help; // key of a text that explains the fleets and names the lowest level to enrol
        // First part of the keys of all other texts: "apply_level_limit", "apply_successful", "info", "enrolmentOver", "time1"
        // and "time19" (how long the player can still enrol or change his fleets)
        std::string texts;
        std::vector<Formation> formations;
        std::function<Fleets()> saved;
        std::function<void(const Fleets& fleets)> save;
        std::function<bool()> isEnrolled;
        std::function<int()> timeLeft; // seconds in which fleets can be saved; -1 if they can't
        std::function<int()> lowestLevel;
        std::function<const char*()> whyClosed {}; // key of a text that tells why fleets can't be saved, or ""
        bool isFinal = false; // whether fleets can't be changed after enrolling for this war
    };

    static engine::Ref<FleetSettingGeneralNode> create(War war) { return engine::createNode<FleetSettingGeneralNode>(std::move(war)); }
    using GameScreen::init;
    bool init(War war);

    // Shows the saved fleets, and drops what the player has changed.
    void showSaved();
    void refresh(); // keeps what the player has changed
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
