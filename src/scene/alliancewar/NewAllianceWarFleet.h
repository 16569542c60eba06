#pragma once

#include "scene/crossserver/ServerWarFleet.h"

// Here the player enrols in the alliances' war with copies of some of his ships. The screen closes once the server has taken
// them, or when the time to enrol is over.
class NewAllianceWarFleet : public ServerWarFleet {
public:
    static engine::Ref<NewAllianceWarFleet> create() { return engine::createNode<NewAllianceWarFleet>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
};
