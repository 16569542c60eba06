#pragma once

#include "scene/PagedScreen.h"

// A list of what the player has found so far in the ports of the old sea chart
class ShippingAwardRecordScene : public PagedScreen, public ScrollViewContentProducer {
public:
    bool init() override;
    void action(client::ActionEvent& event) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
