#pragma once

#include "scene/PopupScreen.h"

// Opens when a player without an alliance taps the alliances' chat: tells him why to have one, and leads there.
class AllianceOffer : public PopupScreen {
public:
    static engine::Ref<AllianceOffer> create() { return engine::createNode<AllianceOffer>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void addReasons();
    void joinAlliance();
    void createAlliance();
};
