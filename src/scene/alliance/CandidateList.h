#pragma once

#include "scene/alliance/AlliancePages.h"

// Players without an alliance, whom an officer could invite. Each opens his card, which does it.
class CandidateList : public AlliancePages {
public:
    static engine::Ref<CandidateList> create(engine::Size size) { return engine::createNode<CandidateList>(size); }
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
