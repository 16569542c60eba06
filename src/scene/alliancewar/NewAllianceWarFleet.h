#pragma once

#include "scene/crossserver/ServerWarFleet.h"

// The player enrols in the alliances' war by sending copies of some of his ships. It closes once they are taken, or with the
// enrolment.
class NewAllianceWarFleet : public ServerWarFleet {
public:
    static engine::Ref<NewAllianceWarFleet> create() { return engine::createNode<NewAllianceWarFleet>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
};
