#pragma once

#include "scene/alliancebattle/FightPages.h"

// Who has given which ships to the alliance, the latest first.
class DonationRecords : public FightPages {
public:
    static engine::Ref<DonationRecords> create(engine::Size size) { return engine::createNode<DonationRecords>(size); }
    using FightPages::init;
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
