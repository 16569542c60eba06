#pragma once

#include "scene/activity/ActivityPage.h"

class Accumulation;

// Who becomes the first one of a new server: by power, by stars or by honour. Each place has its prize once the race is over.
class KingOfNewServerActivityScene : public ActivityPage, public ScrollViewContentProducer {
public:
    // Gets the promotion as an Integer.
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
    int m_endTime = 0; // of the race, by the server's clock
    bool m_hasPrize = false; // that he can take once it is over
    int m_rank = 0; // 0 where he has none
};
