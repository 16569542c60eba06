#pragma once

#include "scene/alliance/AlliancePages.h"

// Players without an alliance, whom an officer could invite. A tap on a player opens his card, which has the button for
// it.
class CandidateList : public AlliancePages {
public:
    static engine::Ref<CandidateList> create(engine::Size size) { return engine::createNode<CandidateList>(size); }
    using AlliancePages::init;
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
