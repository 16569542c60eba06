/*
 * Makes the rows for a ranking of alliances, while AlliancePages does the asking, the paging and
 * the refreshing.
 */
#pragma once

#include "scene/alliance/AlliancePages.h"

// All alliances, the strongest first.
class AllianceRanking : public AlliancePages {
public:
    static engine::Ref<AllianceRanking> create(engine::Size size) { return engine::createNode<AllianceRanking>(size); }
    using AlliancePages::init;
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
