#pragma once

#include "scene/activity/ActivityPage.h"

class Accumulation;

// The page of a new server's ranking by power, stars or honour. When the race is over, the player can take the prize for his
// place.
class KingOfNewServerActivityScene : public ActivityPage, public ScrollViewContentProducer {
public:
    // Opens the page of a ranking. `promotion` is an Integer with the ranking's id.
    void open(engine::Object* promotion) override;
    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    void getActivityData();
    void show();
    void showRank();
    void taken(int, int);
    bool isOver() const;
    bool isOwn(const Accumulation& tier) const;

    int m_promotion = 0;
    std::vector<engine::Ref<Accumulation>> m_tiers;
    int m_endTime = 0; // when the race ends, by the server's clock
    bool m_hasPrize = false; // the race is over, and the player has taken no prize; his place may bring none
    int m_rank = 0; // the player's place in the ranking; 0 if he has none
};
