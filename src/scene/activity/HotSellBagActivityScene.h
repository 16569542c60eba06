#pragma once

#include "game/activity/HotSellBagInfo.h"
#include "scene/activity/ActivityPage.h"

// Sells cheap bags. Each bag has its own end, and a player can buy only a few of each.
class HotSellBagActivityScene : public ActivityPage, public ScrollViewContentProducer {
public:
    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    void askForBags();
    void show();
    void dropEnded();
    void buy(const HotSellBagInfo& bag);
    void bought(int sid);

    std::vector<engine::Ref<HotSellBagInfo>> m_bags;
};
