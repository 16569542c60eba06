#pragma once

#include "scene/PopupScreen.h"

// For players who tap the alliance's chat and have no alliance: why to have one, and the ways there.
class AllianceOffer : public PopupScreen {
public:
    static engine::Ref<AllianceOffer> create() { return engine::createNode<AllianceOffer>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void addReasons();
    void joinAlliance();
    void createAlliance();
};
