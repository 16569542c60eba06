#pragma once

#include "game/activity/MilitaryMatchRankList.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// The rewards for the places of a ranking of the points race. The player can take the reward for his own place once the race is
// over.
class WarfarePlacePage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<engine::Node> create(MilitaryMatchRankList::Type type, engine::Size size)
    {
        return engine::createNode<WarfarePlacePage>(type, size);
    }
    using GameScreen::init;
    bool init(MilitaryMatchRankList::Type type, engine::Size size);
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    MilitaryMatchRankList* ranking() const; // null until the server has sent the ranking
    void flush();
    void showOwnPrize();
    void openRanking();

    MilitaryMatchRankList::Type m_type = MilitaryMatchRankList::Players;
    engine::Ref<BuildScrollView> m_list;
};
