#pragma once

#include "game/alliancewar/allianceWarRankPlayer.h"
#include "ui/BuildScrollView.h"

#include <vector>

// The ranking of one alliance's fighters, with 20 rows at first. The player's own place can stand above it.
class NewAllianceWarRankNode : public engine::Node, public ScrollViewContentProducer {
public:
    using Ranks = std::vector<engine::Ref<allianceWarRankPlayer>>;

    static engine::Ref<NewAllianceWarRankNode> create(engine::Size size, const Ranks& ranks, bool hasOwnPlace)
    {
        return engine::createNode<NewAllianceWarRankNode>(size, ranks, hasOwnPlace);
    }
    using Node::init;
    bool init(engine::Size size, const Ranks& ranks, bool hasOwnPlace);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    ListItems getShowArray() const;
    void showMore();
    engine::Ref<engine::Node> createOwnPlace() const;

    Ranks m_ranks;
    std::size_t m_pages = 1;
    engine::Ref<BuildScrollView> m_list;
};
