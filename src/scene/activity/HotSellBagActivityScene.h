#pragma once

#include "game/activity/HotSellBagInfo.h"
#include "scene/activity/ActivityPage.h"

// Bags that are cheap for a while. Each has an end of its own, and each player can buy only so many.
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
