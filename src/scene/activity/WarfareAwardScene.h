/*
 * Declares a screen that can be opened with a plain list of prizes or with a ranking that contains
 * them. It asks no server, so the caller must already have the prizes.
 */
#pragma once

#include "game/activity/MilitaryMatchRankList.h"
#include "scene/PagedScreen.h"

// A list of the rewards for the places of a ranking
class WarfareAwardScene : public PagedScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<WarfareAwardScene> create(const std::vector<engine::Ref<MilitaryMatchRewardInfo>>& prizes)
    {
        return engine::createNode<WarfareAwardScene>(prizes);
    }
    static engine::Ref<WarfareAwardScene> create(const MilitaryMatchRankList& list);
    using PagedScreen::init;
    // An init() of its own would hide the inherited ones, which the using line keeps visible.
    bool init(const std::vector<engine::Ref<MilitaryMatchRewardInfo>>& prizes);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
