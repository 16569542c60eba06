#pragma once

#include "scene/alliancebattle/FightPages.h"

// Which members have given most ships to their alliance.
class DonationRanking : public FightPages {
public:
    static engine::Ref<DonationRanking> create(engine::Size size) { return engine::createNode<DonationRanking>(size); }
    using FightPages::init;
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
